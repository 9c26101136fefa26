import { BIOMETRIC_REINIT_EVENT } from '@/native/contracts/appState';
import { onNativeEvent } from '@/native/nativeModule';
import { dispatch } from '@/platform/storeRef';
import { upcalls } from '@/platform/upcalls/upcalls';
import { registerActionCase } from '@/serverPages/actions/actionCases';
import { authenticateThunk, expireUserCheck, reauthenticate } from './gate';

upcalls.register('authenticateUser', () => void dispatch(authenticateThunk()));
registerActionCase('CLIENT_REAUTHENTICATE', reauthenticate);

// This listener stays for as long as the process lives, because the event can also come while the
// app draws no screen.
onNativeEvent('ActivityStateModule', BIOMETRIC_REINIT_EVENT, expireUserCheck);
