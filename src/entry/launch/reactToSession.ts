/*
 * Compares two successive sessions and acts on the change between them. An activation of UPI only
 * switches the payment alias on. A logout or an end of UPI is reported, switches the alias off and
 * clears what the store keeps for the user.
 */
import { nativeModule } from '@/native/nativeModule';
import type { Session } from '@/network/wire/session';
import { deleteCLStore } from '@/npci/CLContextSlice';
import { reportEvent } from '@/platform/analytics/EventManager';
import { EVENT_TYPE } from '@/platform/analytics/eventNames';
import { unawaited } from '@/platform/async';
import { now } from '@/platform/chance';
import { dispatch } from '@/platform/storeRef';
import { isAndroid } from '@/platform/system/platform';
import { deleteEntryMeta, updateAppLaunchState } from '@/session/AuthSlice';
import { isOtherUser } from './launchRules';

/**
 * Does what has to follow when the user has logged out, or when their UPI has been activated or
 * ended.
 */
export function reactToSession(
  session: Session | undefined,
  before: Session | undefined,
  askServer: () => void,
): void {
  // Both comparisons are strict, so a session that was undefined before, as at a first load,
  // counts as no change.
  const hasLoggedOut = before?.isLoggedIn === true && session?.isLoggedIn === false;
  const hasUPIEnded = before?.isUPISessionActive === true && session?.isUPISessionActive === false;
  if (!hasLoggedOut && !hasUPIEnded) {
    if (before?.isUPISessionActive === false && session?.isUPISessionActive === true) {
      setUpiAlias(true);
    }
    return;
  }
  // This skips the reports as well as the clearing, but it comes too late to affect an activation,
  // which is handled above.
  if (session?.upiSessionPolicy === 'IGNORE') {
    return;
  }
  if (hasUPIEnded) {
    report('DEACTIVATE_UPI_SESSION', { upiSessionToggleTimestamp: now() });
  }
  if (hasLoggedOut) {
    report('USER_LOG_OUT', { userLoginToggleTimestamp: now() });
  }
  setUpiAlias(false);
  unawaited(() => nativeModule('ActivityStateModule').disableBiometricReinit());
  dispatch(updateAppLaunchState('CLEAN'));
  // The server is asked again only if the session still belongs to the same user.
  if (!isOtherUser(session, before)) {
    askServer();
  }
  dispatch(deleteEntryMeta());
  dispatch(deleteCLStore());
}

/** On Android, sets whether other apps may offer this app for payments. */
function setUpiAlias(isEnabled: boolean): void {
  if (isAndroid) {
    unawaited(() => nativeModule('AuthModule').setUpiAlias(isEnabled));
  }
}

/**
 * If both end at once, this runs twice, and only the logout goes to ALL.
 */
function report(
  eventName: 'DEACTIVATE_UPI_SESSION' | 'USER_LOG_OUT',
  params: Record<string, unknown>,
): void {
  reportEvent(
    'UPI_LIFECYCLE_EVENT',
    EVENT_TYPE[eventName],
    eventName === 'USER_LOG_OUT' ? ['ALL'] : ['Vurorov', 'Relic'],
    params,
  );
}
