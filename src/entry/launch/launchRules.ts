import { checkIfUpswingQrString } from '@/money/scan/upiUri';
import type { BackHandlerContextType } from '@/navigation/backKey';
import { pathOf } from '@/navigation/routeDescriptor';
import { Routes } from '@/navigation/Routes';
import type { LandingPageContext, Session } from '@/network/wire/session';
import type { AppEntryMeta, AuthenticationState } from '@/session/AuthSlice';
import { isPaymentIntent } from './entry';
import type { PageAccess } from './paymentPages';

/** What the launch, and each later entry, goes by. */
export interface LaunchView {
  session?: Session;
  entry?: AppEntryMeta;
  landing?: LandingPageContext;
  authentication?: AuthenticationState;
  isOnline: boolean;
  /** The page that asks for the app PIN is open, or may be the next one. */
  isLocked?: boolean;
  /** How the page on top may be shown while the user's check is postponed. */
  access?: PageAccess;
}

export const isUPIActive = ({ session }: Pick<LaunchView, 'session'>): boolean =>
  session?.isLoggedIn === true && session.isUPISessionActive === true;

/** Somebody has signed in after the server ended another's session: the login leads on by itself. */
export const isOtherUser = (session?: Session, before?: Session): boolean =>
  Boolean(session?.accountId && before?.accountId) && session?.accountId !== before?.accountId;

/** Whether the app starts by itself what the entry asks for: a payment of a user who can pay. */
export const isPaying = (view: Pick<LaunchView, 'session'>, entry?: AppEntryMeta): boolean =>
  isUPIActive(view) && isPaymentIntent(entry?.requestContext);

/** The entry that is still to begin: the newest, unless it was asked for by another user. */
export function entryToBegin(
  waiting: AppEntryMeta | undefined,
  now: LaunchView,
  before?: LaunchView,
): AppEntryMeta | undefined {
  if (isBeginningDue(now, before)) {
    return now.entry;
  }
  return isOtherUser(now.session, before?.session) ? undefined : waiting;
}

/**
 * A launch tells of its entry twice, first by the address alone; a payment that has begun by then
 * must not begin anew.
 */
function isBeginningDue(now: LaunchView, before?: LaunchView): boolean {
  const { entry } = now;
  if (!entry?.requestContext) {
    return false;
  }
  const hasUserChanged = before !== undefined && isUPIActive(now) !== isUPIActive(before);
  const hasBegun = isPaymentIntent(entry.requestContext) && isSecondWord(entry, before?.entry);
  return hasUserChanged || (entry !== before?.entry && !hasBegun);
}

function isSecondWord(entry: AppEntryMeta, first?: AppEntryMeta): boolean {
  return (
    Boolean(entry.resolveComplete) &&
    first !== undefined &&
    !first.resolveComplete &&
    first.requestContext?.entryRequestURL === entry.requestContext?.entryRequestURL
  );
}

/** A payment would close the page that asks for the app PIN: it waits for the unlocking. */
export const mayBegin = (entry: AppEntryMeta, view: LaunchView, isLocked: boolean): boolean =>
  !isLocked || !isPaying(view, entry);

/**
 * Whether the user is to unlock the app now: at its start or, where that was for a payment, as soon
 * as they leave the pages of payments.
 */
export function isCheckDue(view: LaunchView): boolean {
  const { session, entry, authentication, access } = view;
  const isPageWaiting = isForCheckedUser(view);
  if (hasPostponedCheck(view)) {
    return (isPageWaiting && access !== 'KEPT') || access === 'HIDDEN';
  }
  return (
    session?.isLoggedIn === true &&
    authentication === undefined &&
    (entry?.isFirstTimeEntry === true || isPageWaiting) &&
    !isPaying(view, entry)
  );
}

/**
 * Whether the landing page has to wait until the user has been checked. The server asks for the check
 * only where UPI is active, but an app PIN guards everybody who has one. The login page and errors
 * show nothing of the user.
 */
function isForCheckedUser({ session, landing }: LaunchView): boolean {
  const { route, action, invokeBiometric } = landing ?? {};
  const isOpenToAll = route === Routes.ErrorScreen || pathOf(action?.url ?? '') === '/login';
  const isOfUser = session?.isLoggedIn === true && Boolean(action?.type) && !isOpenToAll;
  return invokeBiometric === true || isOfUser;
}

/** Whether the app was opened for a payment, and its user is still to be checked. */
export const hasPostponedCheck = (view: Pick<LaunchView, 'session' | 'authentication'>): boolean =>
  view.session?.isLoggedIn === true && view.authentication === 'POSTPONED';

/** What the back key asks on the last page. A payment for another app can be called off there. */
export function nextBackContext(
  current: BackHandlerContextType,
  entry?: AppEntryMeta,
  entryBefore?: AppEntryMeta,
): BackHandlerContextType {
  if (isFromOtherApp(entryBefore)) {
    return current;
  }
  return isFromOtherApp(entry) ? 'IntentPay' : 'RegularAppFlow';
}

/** The partner's cards ask inside this one, over pages that stay. */
function isFromOtherApp(entry?: AppEntryMeta): boolean {
  const { appEntryRequestType, entryRequestURL = '' } = entry?.requestContext ?? {};
  return appEntryRequestType === 'INTENT_PAY' && !checkIfUpswingQrString(entryRequestURL);
}

/** What has to happen before the app can say where the entry leads. */
export type WayOn =
  | 'ASK_SERVER'
  | 'TELL_OFFLINE'
  | 'ASK_FOR_PERMISSIONS'
  | 'GO_ON_PAYING'
  | 'NOTHING';

export function findWayOn(view: LaunchView, isIOS: boolean): WayOn {
  const { entry, isOnline } = view;
  if (entry?.allowUserStateCall) {
    // The permissions came late: the payment has begun, and an answer would close it.
    return isPaying(view, entry) ? 'GO_ON_PAYING' : isOnline ? 'ASK_SERVER' : 'TELL_OFFLINE';
  }
  return entry && !entry.permissionsState && isOnline && !isIOS ? 'ASK_FOR_PERMISSIONS' : 'NOTHING';
}

/** An error page would lie over the one that asks for the app PIN. */
export const mayFollow = (way: WayOn, isLocked: boolean): boolean =>
  !isLocked || (way !== 'TELL_OFFLINE' && way !== 'ASK_FOR_PERMISSIONS');

/** Whether the landing page can open. Offline nobody waits for the session. */
export function mayLand(view: LaunchView): boolean {
  const { session, landing, authentication, isOnline } = view;
  const isUserKnown = session?.isLoggedIn !== undefined && session.isUPISessionActive !== undefined;
  const isUnlocked = ![undefined, 'ROUTED_TO_MPIN', 'POSTPONED'].includes(authentication);
  return (
    (isUserKnown || !isOnline) &&
    Boolean(landing?.action?.type) &&
    (isUnlocked || !isForCheckedUser(view))
  );
}
