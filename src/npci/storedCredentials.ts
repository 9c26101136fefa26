import { EVENT_TYPE } from '@/platform/analytics/eventNames';
import { limitWait } from '@/platform/async';
import { errorText, parseOr } from '@/platform/json';
import {
  EncryptedStorageManager,
  KEYCHAIN_SERVICES,
  secureStore,
} from '@/platform/storage/secureStore';
import { currentState, dispatch } from '@/platform/storeRef';
import {
  deleteCLChallengeStore,
  deleteCLTokenStore,
  updateCLStore,
  type NPCIKeyRecord,
  type NPCITokenRecord,
} from './CLContextSlice';
import { triggerUPILifecycleEvent } from './npciEvents';

const { NPCI_KEY_SERVICE, NPCI_TOKEN_SERVICE, SESSION_INFO_SERVICE } = KEYCHAIN_SERVICES;
const storedToken = guardedRecord<NPCITokenRecord>(NPCI_TOKEN_SERVICE);
const storedKey = guardedRecord<NPCIKeyRecord>(NPCI_KEY_SERVICE);

/** Keeps a token that the library has accepted; its challenge is answered with it. */
export async function storeNPCIToken(token: string, expiry: number): Promise<void> {
  const npciTokenStore = { token, expiry };
  await storedToken.write(npciTokenStore);
  dispatch(deleteCLChallengeStore());
  dispatch(updateCLStore({ npciTokenStore }));
}

export const retrieveNPCIToken = () => storedToken.read();

/** The held token is gone when this returns; its stored copy goes in the background. */
export function deleteNPCIToken(): void {
  dispatch(deleteCLTokenStore());
  void removeStoredToken();
}

async function removeStoredToken(): Promise<void> {
  const { RN_KEYCHAIN_DELETE_SUCCESS, RN_KEYCHAIN_DELETE_FAILURE } = EVENT_TYPE;
  const keychainServiceName = NPCI_TOKEN_SERVICE;
  try {
    const isConfirmed = await storedToken.remove();
    triggerUPILifecycleEvent(
      isConfirmed ? RN_KEYCHAIN_DELETE_SUCCESS : RN_KEYCHAIN_DELETE_FAILURE,
      { keychainServiceName },
    );
  } catch (error) {
    triggerUPILifecycleEvent(RN_KEYCHAIN_DELETE_FAILURE, {
      keychainServiceName,
      keychainError: errorText(error),
    });
  }
}

export async function storeNPCIKey(key: string, expiry: number): Promise<void> {
  const npciKeyStore = { key, expiry };
  await storedKey.write(npciKeyStore);
  dispatch(updateCLStore({ npciKeyStore }));
}

export const retrieveNPCIKey = () => storedKey.read();

/** Goes into each request for a credential; expired too, of which the library judges itself. */
export async function heldCredentials() {
  const { npciKeyStore, npciTokenStore } = currentState()?.CLStore.clStore ?? {};
  const [key, token] = await Promise.all([
    npciKeyStore ?? retrieveNPCIKey(),
    npciTokenStore ?? retrieveNPCIToken(),
  ]);
  return { npciKey: key?.key, token: token?.token };
}

/** Removes the stored key alone: the one in use stays until the next replaces it. */
export async function deleteNPCIKey(): Promise<void> {
  const isConfirmed = await storedKey.remove().catch(() => false);
  if (!isConfirmed) {
    triggerUPILifecycleEvent(EVENT_TYPE.RN_KEYCHAIN_DELETE_FAILURE, {
      keychainServiceName: NPCI_KEY_SERVICE,
    });
  }
}

const MOST_PASSES = 6;

/**
 * Logout: empties the credential store except for the session, and what the encrypted store holds
 * in its place. The next user must not be handed this one's token. Answers whether all is gone.
 */
export async function deleteKeychainStoreHard(): Promise<boolean> {
  const standIns = [NPCI_TOKEN_SERVICE, NPCI_KEY_SERVICE].map(removeStandIn);
  let isEmpty = false;
  try {
    const services = await limitWait(secureStore.services());
    isEmpty = await removeAll(services.filter((service) => service !== SESSION_INFO_SERVICE));
  } catch {
    triggerUPILifecycleEvent(EVENT_TYPE.RN_KEYCHAIN_DELETE_FAILURE, {
      keychainServiceName: 'KEYCHAIN_CLEANUP',
    });
  }
  await Promise.all(standIns);
  return isEmpty;
}

async function removeAll(services: string[]): Promise<boolean> {
  let left = services;
  for (let pass = 1; pass <= MOST_PASSES && left.length > 0; pass += 1) {
    const removed = await Promise.all(
      left.map((service) => limitWait(secureStore.delete(service)).catch(() => false)),
    );
    left = left.filter((_, position) => !removed[position]);
  }
  return left.length === 0;
}

/**
 * A record in the credential store under the name of its service. While that store fails, the
 * encrypted one stands in, so that a broken phone store never stops a payment. One that stays silent
 * counts as failing: calls and their answers wait here.
 */
function guardedRecord<Value>(keychainServiceName: string) {
  return {
    async write(value: Value): Promise<void> {
      const text = JSON.stringify(value);
      try {
        await limitWait(secureStore.set(keychainServiceName, keychainServiceName, text));
        // An older record there would be taken for this one when a reading fails.
        void removeStandIn(keychainServiceName);
      } catch {
        const espWriteStatus = await limitWait(
          EncryptedStorageManager.setItem(keychainServiceName, text),
        ).catch(() => false);
        triggerUPILifecycleEvent(EVENT_TYPE.RN_KEYCHAIN_WRITE_FAILURE, {
          keychainServiceName,
          espWriteStatus,
        });
      }
    },

    /** An entry that is merely missing does not count as a failure. */
    async read(): Promise<Value | null> {
      try {
        const entry = await limitWait(secureStore.get(keychainServiceName));
        return entry && (JSON.parse(entry.secret) as Value);
      } catch {
        const text = await limitWait(EncryptedStorageManager.getItem(keychainServiceName)).catch(
          () => null,
        );
        triggerUPILifecycleEvent(EVENT_TYPE.RN_KEYCHAIN_READ_FAILURE, {
          keychainServiceName,
          espReadStatus: Boolean(text),
        });
        return parseOr<Value | null>(text, null);
      }
    },

    /**
     * Answers whether the credential store confirmed. The stand-in goes at once and in any case: a
     * later failure of the credential store would bring its record back.
     */
    async remove(): Promise<boolean> {
      const standIn = removeStandIn(keychainServiceName);
      const isConfirmed = await limitWait(secureStore.delete(keychainServiceName));
      await standIn;
      return isConfirmed;
    },
  };
}

/** The credential store alone can list its records: the stand-in's are removed by name. */
async function removeStandIn(keychainServiceName: string): Promise<void> {
  await limitWait(EncryptedStorageManager.removeItem(keychainServiceName)).catch(() => false);
}
