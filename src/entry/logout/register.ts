import { services } from '@/platform/services/services';
import { dispatch } from '@/platform/storeRef';
import {
  removeActionTimeoutOrErrorState,
  removePageTimeoutOrErrorState,
} from '@/platform/ui/UiContextSlice';
import { PageCacheMap } from '@/serverPages/pages/cache/pageCache';
import { whenUserLeaves } from '@/session/userLeaves';
import { setInitialProperties } from './analyticsIdentity';
import { deregisterRoutineCleanup } from './deregisterRoutineCleanup';
import { logoutRoutineCleanup, prepareForUser } from './logoutRoutineCleanup';

services.register('logoutRoutineCleanup', logoutRoutineCleanup);
services.register('prepareForUser', prepareForUser);
services.register('deregisterRoutineCleanup', deregisterRoutineCleanup);
services.register('setInitialProperties', setInitialProperties);

whenUserLeaves(() => PageCacheMap.resetCacheMap());
whenUserLeaves(() => {
  dispatch(removePageTimeoutOrErrorState());
  dispatch(removeActionTimeoutOrErrorState());
});
