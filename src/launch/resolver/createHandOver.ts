import type { AppEntryMeta } from '@/session/AuthSlice';
import { isPaymentIntent } from '../entry/getAppEntryRequestContext';
import { handleResolveAppEntry } from '../entry/handleResolveAppEntry';
import { isAppLocked } from '../gate/authenticateThunk';
import { isHandOverDue } from './launchRules';
import { isUPIActive, type LaunchView } from './LaunchView';
import { isOtherUser } from './reactToSession';

/**
 * Begins what an entry asks for. A payment would close the page that asks for the app PIN: it waits
 * until the user has unlocked the app, unless something newer is asked for meanwhile.
 */
export function createHandOver() {
  let waiting: AppEntryMeta | undefined;

  return (now: LaunchView, before?: LaunchView): void => {
    if (isOtherUser(now.session, before?.session)) {
      waiting = undefined;
    }
    if (isHandOverDue(now, before)) {
      waiting = now.entry;
    }
    const isPayment = isUPIActive(now) && isPaymentIntent(waiting?.requestContext);
    if (waiting && !(isPayment && isAppLocked())) {
      const entry = waiting;
      waiting = undefined;
      handleResolveAppEntry(entry, isUPIActive(now));
    }
  };
}
