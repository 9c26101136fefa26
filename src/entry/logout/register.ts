/*
 * Connects this folder's routines to the rest of the app when the module is imported: the
 * clean-ups and the analytics identity go into the upcalls registry by name, and two listeners
 * clear what a leaving user has left in memory.
 */
import { dispatch } from '@/platform/storeRef';
import {
  removeActionTimeoutOrErrorState,
  removePageTimeoutOrErrorState,
} from '@/platform/ui/UiContextSlice';
import { upcalls } from '@/platform/upcalls/upcalls';
import { PageCacheMap } from '@/serverPages/pages/cache/pageCache';
import { whenUserLeaves } from '@/session/userLeaves';
import { setInitialProperties } from './analyticsIdentity';
import { deregisterRoutineCleanup } from './deregisterRoutineCleanup';
import { logoutRoutineCleanup, prepareForUser } from './logoutRoutineCleanup';

upcalls.register('logoutRoutineCleanup', logoutRoutineCleanup);
upcalls.register('prepareForUser', prepareForUser);
upcalls.register('deregisterRoutineCleanup', deregisterRoutineCleanup);
upcalls.register('setInitialProperties', setInitialProperties);

whenUserLeaves(() => PageCacheMap.resetCacheMap());
// Both kinds of state are removed together, since either could describe something that the former
// user did.
whenUserLeaves(() => {
  dispatch(removePageTimeoutOrErrorState());
  dispatch(removeActionTimeoutOrErrorState());
});
