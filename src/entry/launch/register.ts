import { BIOMETRIC_REINIT_EVENT } from '@/native/contracts/appState';
import { onNativeEvent } from '@/native/nativeModule';
import { services } from '@/platform/services/services';
import { dispatch } from '@/platform/storeRef';
import { registerActionCase } from '@/serverPages/actions/actionCases';
import { authenticateThunk, lockAgain, reauthenticate } from './gate';

services.register('authenticateUser', () => void dispatch(authenticateThunk()));
registerActionCase('CLIENT_REAUTHENTICATE', reauthenticate);

// Heard as long as the process lives, also while it draws no screen.
onNativeEvent('ActivityStateModule', BIOMETRIC_REINIT_EVENT, lockAgain);
