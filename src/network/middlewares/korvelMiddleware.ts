import { isPlainObject, type Middleware } from '@reduxjs/toolkit';
import { getBottomTabInitialUrls } from '@/navigation/bottomTabConfig';
import { currentRouteName } from '@/navigation/navigationService';
import { followSession } from '@/network/client/caller';
import { processUserSms } from '@/network/processUserSms';
import type { ActionResponse, ResponseEnvelope } from '@/network/wire/answer';
import type { Session, UserStateRequest, UserStateResponse } from '@/network/wire/session';
import { nativeAnalyticsManager } from '@/platform/analytics/analyticsServices';
import { setUserAttributes } from '@/platform/analytics/engagement';
import { EventManager } from '@/platform/analytics/EventManager';
import { createTurns, limitWait, unawaited } from '@/platform/async';
import { dispatch } from '@/platform/storeRef';
import { makeUpcall } from '@/platform/upcalls/makeUpcall';
import { updateLandingPageContext } from '@/session/AuthSlice';
import { getSession, isEntryOutdated, replaceSession, updateSession } from '@/session/session';
import { retrieveSession } from '@/session/sessionStorage';
import { apiResult, isOutdated, type ApiResult } from './apiResult';
import { landingOfUserState } from './landingOfUserState';

/**
 * Updates the session from every answer, and stores where the app opens after a user-state call.
 */
export const korvelMiddleware: Middleware = () => (next) => (action) => {
  const result = apiResult(action);
  return result?.status === 'fulfilled' && !isOutdated(result)
    ? updateAndPassOn(result, () => next(action))
    : next(action);
};

async function updateAndPassOn(result: ApiResult, passOn: () => unknown): Promise<unknown> {
  try {
    await inTurn(() => updateSessionFrom(result));
    const { SESSION, RESPONSE } = (result.payload ?? {}) as ResponseEnvelope<UserStateResponse>;
    // Another user may sign in during each `await`.
    if (result.endpointName === 'getUserState' && SESSION && !isOutdated(result)) {
      await Promise.all([reportAttributes(SESSION), refreshWallet(SESSION)]);
      if (!isOutdated(result)) {
        storeLandingPage(SESSION, RESPONSE, result.originalArgs as UserStateRequest | undefined);
      }
    }
  } catch (error) {
    logFailure(error);
  }
  return passOn();
}

function logFailure(error: unknown): void {
  console.error('errorType at Korvel Middleware: ', error);
}

/**
 * Answers take turns, because two at once would change the same old session, and older tokens could
 * replace newer ones.
 */
const inTurn = createTurns();

async function updateSessionFrom(result: ApiResult): Promise<void> {
  if (isOutdated(result)) {
    return;
  }
  const { SESSION: answered, RESPONSE } = (result.payload ??
    {}) as ResponseEnvelope<ActionResponse>;
  const isLogin = answered?.isLoggedIn && RESPONSE?.actionResponseContext?.type === 'LOGIN_V2';
  // The session before a login may be that of another user.
  const SESSION =
    answered && !isLogin ? keepNewer(answered, result.caller?.session, getSession()) : answered;
  const isCompleteSession =
    isLogin || ['NO-OP', 'ACK'].includes(result.response?.headers.get('X-K-Action') ?? '');
  if (!isCompleteSession) {
    await mergeIntoSession(SESSION);
    return;
  }
  await replaceSession(SESSION);
  if (result.caller) {
    followSession(result.caller);
  }
}

async function mergeIntoSession(answered: Session | undefined): Promise<void> {
  if (answered?.upiSessionPolicy === 'IGNORE') {
    return;
  }
  const current = getSession();
  const held = current ?? (await retrieveSession());
  const merged = held && mergeSession(held, answered);
  if (merged && merged !== current) {
    await dispatch(updateSession(merged));
  }
}

function storeLandingPage(
  session: Session,
  response: UserStateResponse | undefined,
  request: UserStateRequest | undefined,
): void {
  if (session.accountId) {
    EventManager.setInitialData(session.accountId);
  }
  const { redirectAction, appEntryResponseContext } = response ?? {};
  if (redirectAction && !isEntryOutdated(request?.appEntryRequestContext)) {
    const landing = landingOfUserState(redirectAction, {
      entryType: request?.appEntryRequestContext?.appEntryRequestType,
      invokeBiometric: appEntryResponseContext?.invokeBiometric,
      isUPISessionActive: session.isUPISessionActive,
      upiTabUrl: getBottomTabInitialUrls().get('UPI'),
      currentRoute: currentRouteName(),
    });
    void dispatch(updateLandingPageContext(landing));
  }
}

// The app must open even if one of the next two functions fails or gets no reply.

async function reportAttributes({ tracking }: Session): Promise<void> {
  if (tracking) {
    const known = Object.entries(tracking).filter(([, value]) => value !== null);
    const attributes = Object.fromEntries(known);
    setUserAttributes(attributes);
    await limitWait(nativeAnalyticsManager.setUserProperties(attributes)).catch(logFailure);
  }
}

async function refreshWallet({ isLoggedIn }: Session): Promise<void> {
  if (isLoggedIn) {
    unawaited(processUserSms);
    await limitWait(Promise.resolve(makeUpcall('updateUPILiteDetails'))).catch(logFailure);
  }
}

/**
 * Returns the session from an answer, but keeps what the app has changed in its own session since
 * the call began, because the answer may be older. For example, a late answer from before the
 * activation of UPI would otherwise end it.
 */
function keepNewer(answered: Session, atCall?: Session, held?: Session): Session {
  const newer = mergedFields.filter(
    (field) => atCall && held && field in answered && held[field] !== atCall[field],
  );
  return { ...answered, ...Object.fromEntries(newer.map((field) => [field, held?.[field]])) };
}

const mergedFields = ['isUPISessionActive', 'firstName', 'lastName', 'email'] as const;

/**
 * Copies the user's name, email and UPI flag from an ordinary answer to the current session. A text
 * that the answer lacks is removed. The flag keeps its value in this case, because the app can't
 * open without it. If nothing has changed, the same object is returned.
 */
export function mergeSession(held: Session, answered: Session | undefined): Session {
  if (!answered || !isPlainObject(answered) || answered.upiSessionPolicy === 'IGNORE') {
    return held;
  }
  const changed = mergedFields.filter(
    (field) =>
      answered[field] !== held[field] &&
      (field !== 'isUPISessionActive' || typeof answered[field] === 'boolean'),
  );
  return changed.length > 0
    ? { ...held, ...Object.fromEntries(changed.map((field) => [field, answered[field]])) }
    : held;
}
