import { CLChallengeType } from '@/native/contracts/npciLibrary';
import { updateCLStore, type CLChallenge, type CLStore } from '@/npci/CLContextSlice';
import { triggerUPILifecycleEvent } from '@/npci/npciEvents';
import { RiloUpiHandler } from '@/npci/RiloUpiHandler';
import { retrieveNPCIKey, retrieveNPCIToken } from '@/npci/storedCredentials';
import { EVENT_TYPE } from '@/platform/analytics/eventNames';
import { now } from '@/platform/chance';
import { currentState, dispatch } from '@/platform/storeRef';
import { getSession } from '@/session/session';
import {
  X_NPCI_CHALLENGE_TYPE,
  X_NPCI_GENERATE_KEY,
  X_NPCI_TOKEN_CHALLENGE,
  X_NPCI_TOKEN_PRESENT,
} from './headerNames';

/**
 * The app's standing with the NPCI library: a challenge when it needs a new token, a mark when it
 * needs a new key. The user-state call, which tells whether there is a UPI session, asks for neither.
 */
export async function setCLRequestHeaders(endpoint: string): Promise<Record<string, string>> {
  const isUPISessionActive = Boolean(getSession()?.isUPISessionActive);
  const held = heldStore() ?? (isUPISessionActive ? await loadStore() : undefined);
  const tokenPresent = held?.npciTokenStore && { [X_NPCI_TOKEN_PRESENT]: 'true' };
  if (endpoint === 'getUserState') {
    return { ...tokenPresent };
  }
  const challenge = await findChallenge(held, isUPISessionActive);
  return {
    ...(challenge && {
      [X_NPCI_CHALLENGE_TYPE]: challenge.challengeType,
      [X_NPCI_TOKEN_CHALLENGE]: challenge.challenge,
    }),
    ...tokenPresent,
    ...(needsKey(held, isUPISessionActive, endpoint) && { [X_NPCI_GENERATE_KEY]: 'true' }),
  };
}

function heldStore(): CLStore | undefined {
  return currentState()?.CLStore.clStore;
}

let loading: Promise<CLStore> | undefined;

/** Takes up the token and the key that earlier launches stored; the first calls share one reading. */
function loadStore(): Promise<CLStore> {
  loading ??= readStore().finally(() => {
    loading = undefined;
  });
  return loading;
}

/** Ends once no call is taking them up. */
export async function whenStoreLoaded(): Promise<void> {
  await loading;
}

async function readStore(): Promise<CLStore> {
  const [key, token] = await Promise.all([retrieveNPCIKey(), retrieveNPCIToken()]);
  const npciKeyStore = key ?? undefined;
  const npciTokenStore = token?.expiry ? token : undefined;
  // What an answer has brought meanwhile is newer.
  const store = { npciKeyStore, npciTokenStore, ...heldStore() };
  dispatch(updateCLStore(store));
  return store;
}

async function findChallenge(
  held: CLStore | undefined,
  isUPISessionActive: boolean,
): Promise<CLChallenge | undefined> {
  if (held?.challenge) {
    return held.challenge;
  }
  if (held?.npciTokenStore && held.npciTokenStore.expiry < now()) {
    const challenge = await askForChallenge(CLChallengeType.CHALLENGE_ROTATE);
    triggerUPILifecycleEvent(EVENT_TYPE.UPI_TOKEN_EXPIRED_ROTATE_INIT, { msg: 'ROTATE UPI Token' });
    return challenge;
  }
  return isUPISessionActive && !held?.npciTokenStore
    ? askForChallenge(CLChallengeType.CHALLENGE_INITIAL)
    : undefined;
}

/** Another call may have got a challenge meanwhile; a new one would end it. */
async function askForChallenge(type: CLChallengeType): Promise<CLChallenge | undefined> {
  return heldStore()?.challenge ?? RiloUpiHandler.getChallengeFromCL(type);
}

function needsKey(
  held: CLStore | undefined,
  isUPISessionActive: boolean,
  apiEndpoint: string,
): boolean {
  const key = held?.npciKeyStore;
  const currentTimestamp = now();
  const isNeeded = key ? key.expiry < currentTimestamp : isUPISessionActive;
  if (isNeeded) {
    triggerUPILifecycleEvent(EVENT_TYPE.UPI_KEY_EXPIRED_ROTATE_INIT, {
      params: {
        msg: 'ROTATE UPI Key',
        clStoreNPCIKeyExpiryTimestamp: key?.expiry,
        currentTimestamp,
        isUPISessionActive,
        apiEndpoint,
      },
    });
  }
  return isNeeded;
}
