import type { Middleware } from '@reduxjs/toolkit';
import { getBottomTabInitialUrls } from '@/navigation/bottomTabConfig';
import { currentRouteName } from '@/navigation/navigationService';
import { processUserSms } from '@/network/sms/processUserSms';
import type { ResponseEnvelope } from '@/network/wire/ResponseEnvelope';
import type { Session } from '@/network/wire/Session';
import type { UserStateRequest } from '@/network/wire/UserStateRequest';
import type { UserStateResponse } from '@/network/wire/UserStateResponse';
import { EventManager } from '@/platform/analytics/EventManager';
import { nativeAnalyticsManager } from '@/platform/analytics/nativeAnalyticsManager';
import { createTurns } from '@/platform/async/createTurns';
import { limitWait } from '@/platform/async/limitWait';
import { unawaited } from '@/platform/async/unawaited';
import { callService } from '@/platform/services/callService';
import { startService } from '@/platform/services/startService';
import { dispatch } from '@/platform/store/storeRef';
import { getSession } from '@/session/getSession';
import { replaceSession } from '@/session/replaceSession';
import { retrieveSession } from '@/session/sessionStorage';
import { updateLandingPageContext } from '@/session/updateLandingPageContext';
import { updateSession } from '@/session/updateSession';
import { apiResult, type ApiResult } from './apiResult';
import { isOutdated } from './isOutdated';
import { landingOfUserState } from './landingOfUserState';
import { mergeSession } from './mergeSession';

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
  const { SESSION } = (result.payload ?? {}) as ResponseEnvelope;
  const isWhole = ['NO-OP', 'ACK'].includes(result.response?.headers.get('X-K-Action') ?? '');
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
  if (redirectAction) {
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
    startService('setUserAttributes', attributes);
    await limitWait(nativeAnalyticsManager.setUserProperties(attributes)).catch(logFailure);
  }
}

async function refreshWallet({ isLoggedIn }: Session): Promise<void> {
  if (isLoggedIn) {
    unawaited(processUserSms);
    await limitWait(Promise.resolve(callService('updateUPILiteDetails'))).catch(logFailure);
  }
}
