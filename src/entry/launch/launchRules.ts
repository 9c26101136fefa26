import { checkIfUpswingQrString } from '@/money/scan/upiUri';
import type { BackHandlerContextType } from '@/navigation/backKey';
import { pathOf } from '@/navigation/routeDescriptor';
import { Routes } from '@/navigation/Routes';
import type { LandingPageContext, Session } from '@/network/wire/session';
import type { AppEntryMeta, AuthenticationState } from '@/session/AuthSlice';
import { isPaymentIntent } from './entry';
import type { PageAccess } from './paymentPages';

/** The parts of the app's state that decide how a launch or a later entry continues. */
export interface LaunchSnapshot {
  session?: Session;
  entry?: AppEntryMeta;
  landing?: LandingPageContext;
  authentication?: AuthenticationState;
  isOnline: boolean;
  /** Whether the page that asks for the app PIN is open, or may open in a moment. */
  isLocked?: boolean;
  /** How the app treats the page on top while the check of the user is postponed. */
  access?: PageAccess;
}

export const isUPIActive = ({ session }: Pick<LaunchSnapshot, 'session'>): boolean =>
  session?.isLoggedIn === true && session.isUPISessionActive === true;

/**
 * Whether somebody else has signed in after the server had ended the session of the last user. The
 * login then opens the next page by itself.
 */
export const isOtherUser = (session?: Session, before?: Session): boolean =>
  Boolean(session?.accountId && before?.accountId) && session?.accountId !== before?.accountId;

/** Whether the entry asks for a payment that the app can begin without the server. */
export const startsPayment = (
  snapshot: Pick<LaunchSnapshot, 'session'>,
  entry?: AppEntryMeta,
): boolean => isUPIActive(snapshot) && isPaymentIntent(entry?.requestContext);

/**
 * Returns the entry that still has to begin, if there is one. A new entry replaces the one that is
 * waiting. If another user has signed in, the waiting entry is dropped.
 */
export function entryToBegin(
  waiting: AppEntryMeta | undefined,
  now: LaunchSnapshot,
  before?: LaunchSnapshot,
): AppEntryMeta | undefined {
  if (mustBegin(now, before)) {
    return now.entry;
  }
  return isOtherUser(now.session, before?.session) ? undefined : waiting;
}

/**
 * Whether the current entry has to begin now. A launch reports its entry twice: first as soon as
 * the address is known, and again when everything about the entry is known. A payment that began
 * with the first report must not begin again. If the user's UPI has been activated or has ended,
 * the entry begins again, because only users with active UPI can pay without the server.
 */
function mustBegin(now: LaunchSnapshot, before?: LaunchSnapshot): boolean {
  const { entry } = now;
  if (!entry?.requestContext) {
    return false;
  }
  const hasUserChanged = before !== undefined && isUPIActive(now) !== isUPIActive(before);
  const hasBegun = isPaymentIntent(entry.requestContext) && isSecondReport(entry, before?.entry);
  return hasUserChanged || (entry !== before?.entry && !hasBegun);
}

function isSecondReport(entry: AppEntryMeta, first?: AppEntryMeta): boolean {
  return (
    Boolean(entry.resolveComplete) &&
    first !== undefined &&
    !first.resolveComplete &&
    first.requestContext?.entryRequestURL === entry.requestContext?.entryRequestURL
  );
}

/**
 * Whether the entry may begin now. A payment would close the page that asks for the app PIN, so it
 * waits until the user has unlocked the app.
 */
export const mayBegin = (
  entry: AppEntryMeta,
  snapshot: LaunchSnapshot,
  isLocked: boolean,
): boolean => !isLocked || !startsPayment(snapshot, entry);

/**
 * Whether the user has to unlock the app now. Usually, this is the case as soon as the app has
 * started. If it was opened for a payment, the user first has to leave the pages of payments.
 */
export function isCheckDue(snapshot: LaunchSnapshot): boolean {
  const { session, entry, authentication, access } = snapshot;
  const isPageWaitingForCheck = landingNeedsCheck(snapshot);
  if (hasPostponedCheck(snapshot)) {
    return (isPageWaitingForCheck && access !== 'KEPT') || access === 'HIDDEN';
  }
  return (
    session?.isLoggedIn === true &&
    authentication === undefined &&
    (entry?.isFirstTimeEntry === true || isPageWaitingForCheck) &&
    !startsPayment(snapshot, entry)
  );
}

/**
 * Whether the landing page has to wait until the user has been checked. The server asks for a check
 * only if UPI is active, but an app PIN also has to protect users without UPI who have one. The
 * login page and error pages need no check, because they show no data of the user.
 */
function landingNeedsCheck({ session, landing }: LaunchSnapshot): boolean {
  const { route, action, invokeBiometric } = landing ?? {};
  const isPublicPage = route === Routes.ErrorScreen || pathOf(action?.url ?? '') === '/login';
  const isPersonalPage = session?.isLoggedIn === true && Boolean(action?.type) && !isPublicPage;
  return invokeBiometric === true || isPersonalPage;
}

/** Whether the app was opened for a payment, and the user still has to be checked. */
export const hasPostponedCheck = (
  snapshot: Pick<LaunchSnapshot, 'session' | 'authentication'>,
): boolean => snapshot.session?.isLoggedIn === true && snapshot.authentication === 'POSTPONED';

/**
 * Decides what the back key asks on the last open page. If another app has requested a payment, the
 * user can cancel it there.
 */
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

/**
 * The partner's cards don't count as another app. Their payments open over the pages of this app.
 */
function isFromOtherApp(entry?: AppEntryMeta): boolean {
  const { appEntryRequestType, entryRequestURL = '' } = entry?.requestContext ?? {};
  return appEntryRequestType === 'INTENT_PAY' && !checkIfUpswingQrString(entryRequestURL);
}

/** The next step by which the app finds out where an entry leads. */
export type NextStep =
  | 'ASK_SERVER'
  | 'SHOW_OFFLINE_PAGE'
  | 'ASK_FOR_PERMISSIONS'
  | 'CONTINUE_PAYMENT'
  | 'NOTHING';

export function findNextStep(snapshot: LaunchSnapshot, isIOS: boolean): NextStep {
  const { entry, isOnline } = snapshot;
  if (entry?.allowUserStateCall) {
    // The user has granted the missing permissions only after the payment had begun. An answer of
    // the server would now close the payment.
    return startsPayment(snapshot, entry)
      ? 'CONTINUE_PAYMENT'
      : isOnline
        ? 'ASK_SERVER'
        : 'SHOW_OFFLINE_PAGE';
  }
  return entry && !entry.permissionsState && isOnline && !isIOS ? 'ASK_FOR_PERMISSIONS' : 'NOTHING';
}

/** A locked app shows no error page, because it would cover the page that asks for the app PIN. */
export const mayTakeStep = (step: NextStep, isLocked: boolean): boolean =>
  !isLocked || (step !== 'SHOW_OFFLINE_PAGE' && step !== 'ASK_FOR_PERMISSIONS');

/** Whether the landing page can open now. Offline, it doesn't wait until the session is known. */
export function mayOpenLandingPage(snapshot: LaunchSnapshot): boolean {
  const { session, landing, authentication, isOnline } = snapshot;
  const isUserKnown = session?.isLoggedIn !== undefined && session.isUPISessionActive !== undefined;
  const isUnlocked = ![undefined, 'ROUTED_TO_MPIN', 'POSTPONED'].includes(authentication);
  return (
    (isUserKnown || !isOnline) &&
    Boolean(landing?.action?.type) &&
    (isUnlocked || !landingNeedsCheck(snapshot))
  );
}
