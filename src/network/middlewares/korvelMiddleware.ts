import { isPlainObject, type Middleware } from '@reduxjs/toolkit';
import { getBottomTabInitialUrls } from '@/navigation/bottomTabConfig';
import { currentRouteName } from '@/navigation/navigationService';
import { endLogin } from '@/network/client/logins';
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

/** Keeps the session in step with every answer, and lands the app where the user state says. */
export const korvelMiddleware: Middleware = () => (next) => (action) => {
  const result = apiResult(action);
  return result?.status === 'fulfilled' && !isOutdated(result)
    ? takeUpAndPassOn(result, () => next(action))
    : next(action);
};

async function takeUpAndPassOn(result: ApiResult, passOn: () => unknown): Promise<unknown> {
  try {
    await inTurn(() => takeUpSession(result));
    const { SESSION, RESPONSE } = (result.payload ?? {}) as ResponseEnvelope<UserStateResponse>;
    // Somebody else may sign in during each of the waits.
    if (result.endpointName === 'getUserState' && SESSION && !isOutdated(result)) {
      await Promise.all([reportAttributes(SESSION), refreshWallet(SESSION)]);
      if (!isOutdated(result)) {
        land(SESSION, RESPONSE, result.originalArgs as UserStateRequest | undefined);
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

/** Two answers at once would start from the same session, and the older tokens could win. */
const inTurn = createTurns();

async function takeUpSession(result: ApiResult): Promise<void> {
  if (isOutdated(result)) {
    return;
  }
  const { SESSION, RESPONSE } = (result.payload ?? {}) as ResponseEnvelope<ActionResponse>;
  const isLogin = SESSION?.isLoggedIn && RESPONSE?.actionResponseContext?.type === 'LOGIN_V2';
  const isWhole =
    isLogin || ['NO-OP', 'ACK'].includes(result.response?.headers.get('X-K-Action') ?? '');
  if (isWhole && SESSION?.isLoggedIn) {
    endLogin(result.request?.headers.get('x-request-id') ?? '');
  }
  await (isWhole ? replaceSession(SESSION) : changeSession(SESSION));
}

async function changeSession(answered: Session | undefined): Promise<void> {
  if (answered?.upiSessionPolicy === 'IGNORE') {
    return;
  }
  const inForce = getSession();
  const held = inForce ?? (await retrieveSession());
  const merged = held && mergeSession(held, answered);
  if (merged && merged !== inForce) {
    await dispatch(updateSession(merged));
  }
}

function land(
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

// Neither may keep the app from opening, whether it fails or never answers.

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

const mergedFields = ['isUPISessionActive', 'firstName', 'lastName', 'email'] as const;

/**
 * The held session with what an ordinary answer says of the user; tokens and all else stay. A text
 * that the answer leaves out is unset; the flag isn't, since no launch lands without it. Gives the
 * held session itself when nothing changed.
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
