/*
 * Makes the logout functions available under fixed names and adds to what emptyMemory forgets. All
 * of this happens while the module loads, so emptyMemory skips these listeners if it runs before
 * the import.
 */
import { PageCacheMap } from '@/pages/cache/PageCacheMap';
import { services } from '@/platform/services/services';
import { dispatch } from '@/platform/store/storeRef';
import {
  removeActionTimeoutOrErrorState,
  removePageTimeoutOrErrorState,
} from '@/platform/ui/UiContextSlice';
import { setInitialProperties } from './analyticsIdentity';
import { deregisterRoutineCleanup } from './deregisterRoutineCleanup';
import { logoutRoutineCleanup } from './logoutRoutineCleanup';
import { prepareForUser } from './prepareForUser';
import { whenUserLeaves } from './whenUserLeaves';

services.register('logoutRoutineCleanup', logoutRoutineCleanup);
services.register('prepareForUser', prepareForUser);
services.register('deregisterRoutineCleanup', deregisterRoutineCleanup);
services.register('setInitialProperties', setInitialProperties);

// Listeners run in the order they were added, and one that throws keeps the later ones from
// running.
whenUserLeaves(() => PageCacheMap.resetCacheMap());
whenUserLeaves(() => {
  dispatch(removePageTimeoutOrErrorState());
  dispatch(removeActionTimeoutOrErrorState());
});
