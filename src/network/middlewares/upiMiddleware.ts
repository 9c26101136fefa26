import type { Middleware } from '@reduxjs/toolkit';
import { CLChallengeType } from '@/native/contracts/npciLibrary';
import {
  X_NPCI_KEY,
  X_NPCI_KEY_EXPIRY,
  X_NPCI_KEY_GENERATION_ERRORED,
  X_NPCI_MOBILE_NUMBER,
  X_NPCI_TOKEN,
  X_NPCI_TOKEN_CHALLENGE,
  X_NPCI_TOKEN_EXPIRY,
  X_NPCI_TOKEN_GENERATION_ERRORED,
} from '@/network/headers/headerNames';
import { triggerUPILifecycleEvent } from '@/npci/npciEvents';
import { RiloUpiHandler } from '@/npci/RiloUpiHandler';
import { storeNPCIKey, storeNPCIToken } from '@/npci/storedCredentials';
import { EVENT_TYPE } from '@/platform/analytics/eventNames';
import { createTurns, limitWait } from '@/platform/async';
import { currentState } from '@/platform/storeRef';
import { getSession } from '@/session/session';
import { apiResult, isOutdated, type ApiResult } from './apiResult';

/**
 * Stores the NPCI token and key that any answer may have in its headers. The answer is passed on
 * afterwards, or after a few seconds, because it may start the next step of a payment, which needs
 * them.
 */
export const upiMiddleware: Middleware = () => (next) => (action) => {
  const result = apiResult(action);
  const hasCredentials =
    result?.status === 'fulfilled' &&
    !isOutdated(result) &&
    [X_NPCI_TOKEN_GENERATION_ERRORED, X_NPCI_TOKEN, X_NPCI_KEY_GENERATION_ERRORED, X_NPCI_KEY].some(
      (name) => result.response?.headers.get(name),
    );
  return hasCredentials ? storeAndPassOn(result, () => next(action)) : next(action);
};

async function storeAndPassOn(call: ApiResult, passOn: () => unknown): Promise<unknown> {
  const accountId = getSession()?.accountId;
  const answer: Answer = {
    header: (name) => call.response?.headers.get(name) ?? '',
    challenge: call.request?.headers.get(X_NPCI_TOKEN_CHALLENGE),
    isSameUser: () => getSession()?.accountId === accountId,
  };
  for (const step of [() => inTurn(() => registerToken(answer)), () => storeKey(answer)]) {
    try {
      await limitWait(step());
    } catch {
      // The next call requests what is still missing.
    }
  }
  return passOn();
}

/**
 * Tokens are registered one at a time: calls that shared a challenge bring a token each, and the
 * library may accept only the first one.
 */
const inTurn = createTurns();

interface Answer {
  header: (name: string) => string;
  challenge: string | null | undefined;
  /**
   * Whether the user is still signed in. Otherwise their credentials must not be stored for the
   * next one.
   */
  isSameUser: () => boolean;
}

async function registerToken({ header, challenge, isSameUser }: Answer): Promise<void> {
  if (!isSameUser()) {
    return;
  }
  const keyGenerationErrorCode = header(X_NPCI_TOKEN_GENERATION_ERRORED);
  if (keyGenerationErrorCode) {
    report('NPCI_TOKEN_GENERATION_ERRORED', { keyGenerationErrorCode });
    await replaceChallenge(challenge);
    return;
  }
  const token = header(X_NPCI_TOKEN);
  if (!token) {
    return;
  }
  const expiry = Number(header(X_NPCI_TOKEN_EXPIRY));
  const mobileNumber = header(X_NPCI_MOBILE_NUMBER);
  const found = {
    npciTokenExpiryFromHeader: expiry > 0,
    npciMobileNumberFromHeader: Boolean(mobileNumber),
  };
  report('UPI_TOKEN_IN_HEADERS', found);
  if (!expiry || !mobileNumber) {
    return;
  }
  report('REGISTER_APP_INIT', found);
  const isAccepted = await RiloUpiHandler.registerApp(mobileNumber, token);
  if (!isSameUser()) {
    return;
  }
  if (isAccepted) {
    report('REGISTER_APP_SUCCESS', { msg: 'CL Initialization Success' });
    await storeNPCIToken(token, expiry);
  } else {
    report('REGISTER_APP_FAILED', { msg: 'Register App Failed', ...currentCLStore()?.challenge });
    await replaceChallenge(challenge);
  }
}

/**
 * Several calls may have been sent with the refused challenge. Only the first refusal replaces it,
 * so that the others don't invalidate the new one.
 */
async function replaceChallenge(refused: string | null | undefined): Promise<void> {
  if (!refused || refused === currentCLStore()?.challenge?.challenge) {
    await RiloUpiHandler.getChallengeFromCL(CLChallengeType.CHALLENGE_INITIAL);
  }
}

async function storeKey({ header, isSameUser }: Answer): Promise<void> {
  const key = header(X_NPCI_KEY);
  const expiry = Number(header(X_NPCI_KEY_EXPIRY));
  if (key && expiry && isSameUser()) {
    const heldKey = currentCLStore()?.npciKeyStore?.key;
    report('REGISTER_UPI_KEY', {
      msg: 'Store Updated NPCI Key',
      npciKeyExisted: Boolean(heldKey),
      isUPIKeySameAsBefore: heldKey === key,
    });
    await storeNPCIKey(key, expiry);
  }
  if (header(X_NPCI_KEY_GENERATION_ERRORED)) {
    report('NPCI_KEY_GENERATION_ERRORED');
  }
}

const currentCLStore = () => currentState()?.CLStore.clStore;

type EventName = keyof typeof EVENT_TYPE;

function report(eventName: EventName, params?: Record<string, unknown>): void {
  triggerUPILifecycleEvent(EVENT_TYPE[eventName], { msg: eventName, ...params });
}
