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
 * Takes the NPCI token and key out of any answer's headers. The answer goes on only then, or after a
 * few seconds: it may start the next step of a payment, which needs them.
 */
export const upiMiddleware: Middleware = () => (next) => (action) => {
  const result = apiResult(action);
  const hasNews =
    result?.status === 'fulfilled' &&
    !isOutdated(result) &&
    [X_NPCI_TOKEN_GENERATION_ERRORED, X_NPCI_TOKEN, X_NPCI_KEY_GENERATION_ERRORED, X_NPCI_KEY].some(
      (name) => result.response?.headers.get(name),
    );
  return hasNews ? takeAndPassOn(result, () => next(action)) : next(action);
};

async function takeAndPassOn(call: ApiResult, passOn: () => unknown): Promise<unknown> {
  const accountId = getSession()?.accountId;
  const answer: Answer = {
    header: (name) => call.response?.headers.get(name) ?? '',
    challenge: call.request?.headers.get(X_NPCI_TOKEN_CHALLENGE),
    isOfUser: () => getSession()?.accountId === accountId,
  };
  for (const take of [() => inTurn(() => takeToken(answer)), () => takeKey(answer)]) {
    try {
      await limitWait(take());
    } catch {
      // What is still missing is asked for by the next call.
    }
  }
  return passOn();
}

/** Calls that shared a challenge bring a token each; the library may take only the first. */
const inTurn = createTurns();

interface Answer {
  header: (name: string) => string;
  challenge: string | null | undefined;
  /** The user may leave while the phone is waited for: the next one must not get their secrets. */
  isOfUser: () => boolean;
}

async function takeToken({ header, challenge, isOfUser }: Answer): Promise<void> {
  if (!isOfUser()) {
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
  if (!isOfUser()) {
    return;
  }
  if (isAccepted) {
    report('REGISTER_APP_SUCCESS', { msg: 'CL Initialization Success' });
    await storeNPCIToken(token, expiry);
  } else {
    report('REGISTER_APP_FAILED', { msg: 'Register App Failed', ...heldStore()?.challenge });
    await replaceChallenge(challenge);
  }
}

/**
 * Several calls may have carried the refused challenge. The first refusal replaces it; the others
 * must not end the new one.
 */
async function replaceChallenge(refused: string | null | undefined): Promise<void> {
  if (!refused || refused === heldStore()?.challenge?.challenge) {
    await RiloUpiHandler.getChallengeFromCL(CLChallengeType.CHALLENGE_INITIAL);
  }
}

async function takeKey({ header, isOfUser }: Answer): Promise<void> {
  const key = header(X_NPCI_KEY);
  const expiry = Number(header(X_NPCI_KEY_EXPIRY));
  if (key && expiry && isOfUser()) {
    const heldKey = heldStore()?.npciKeyStore?.key;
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

const heldStore = () => currentState()?.CLStore.clStore;

type EventName = keyof typeof EVENT_TYPE;

function report(eventName: EventName, params?: Record<string, unknown>): void {
  triggerUPILifecycleEvent(EVENT_TYPE[eventName], { msg: eventName, ...params });
}
