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
 * Headers that request credentials for the NPCI library: a challenge if the app needs a new token,
 * and a flag if it needs a new key. The user-state call requests neither, since only its answer
 * tells whether there is a UPI session.
 */
export async function setCLRequestHeaders(endpoint: string): Promise<Record<string, string>> {
  const isUPISessionActive = Boolean(getSession()?.isUPISessionActive);
  const clStore = currentCLStore() ?? (isUPISessionActive ? await loadStore() : undefined);
  const tokenPresent = clStore?.npciTokenStore && { [X_NPCI_TOKEN_PRESENT]: 'true' };
  if (endpoint === 'getUserState') {
    return { ...tokenPresent };
  }
  const challenge = await findChallenge(clStore, isUPISessionActive);
  return {
    ...(challenge && {
      [X_NPCI_CHALLENGE_TYPE]: challenge.challengeType,
      [X_NPCI_TOKEN_CHALLENGE]: challenge.challenge,
    }),
    ...tokenPresent,
    ...(needsKey(clStore, isUPISessionActive, endpoint) && { [X_NPCI_GENERATE_KEY]: 'true' }),
  };
}

function currentCLStore(): CLStore | undefined {
  return currentState()?.CLStore.clStore;
}

let loading: Promise<CLStore> | undefined;

/**
 * Loads the token and the key that earlier launches stored. Calls at the same time share one load.
 */
function loadStore(): Promise<CLStore> {
  loading ??= readStore().finally(() => {
    loading = undefined;
  });
  return loading;
}

/** Waits until the stored token and key are in the state. If no call has loaded them, this does. */
export async function whenStoreLoaded(): Promise<void> {
  if (loading || !currentCLStore()) {
    await loadStore();
  }
}

async function readStore(): Promise<CLStore> {
  const [key, token] = await Promise.all([retrieveNPCIKey(), retrieveNPCIToken()]);
  const npciKeyStore = key ?? undefined;
  const npciTokenStore = token?.expiry ? token : undefined;
  // Values in the state come from an answer that has arrived meanwhile, and are newer.
  const store = { npciKeyStore, npciTokenStore, ...currentCLStore() };
  dispatch(updateCLStore(store));
  return store;
}

async function findChallenge(
  clStore: CLStore | undefined,
  isUPISessionActive: boolean,
): Promise<CLChallenge | undefined> {
  if (clStore?.challenge) {
    return clStore.challenge;
  }
  if (clStore?.npciTokenStore && clStore.npciTokenStore.expiry < now()) {
    const challenge = await askForChallenge(CLChallengeType.CHALLENGE_ROTATE);
    triggerUPILifecycleEvent(EVENT_TYPE.UPI_TOKEN_EXPIRED_ROTATE_INIT, { msg: 'ROTATE UPI Token' });
    return challenge;
  }
  return isUPISessionActive && !clStore?.npciTokenStore
    ? askForChallenge(CLChallengeType.CHALLENGE_INITIAL)
    : undefined;
}

/** Uses a challenge that another call has got meanwhile, because a new one would invalidate it. */
async function askForChallenge(type: CLChallengeType): Promise<CLChallenge | undefined> {
  return currentCLStore()?.challenge ?? RiloUpiHandler.getChallengeFromCL(type);
}

function needsKey(
  clStore: CLStore | undefined,
  isUPISessionActive: boolean,
  apiEndpoint: string,
): boolean {
  const key = clStore?.npciKeyStore;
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
