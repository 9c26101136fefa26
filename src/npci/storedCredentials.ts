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
const storedToken = recordWithFallback<NPCITokenRecord>(NPCI_TOKEN_SERVICE);
const storedKey = recordWithFallback<NPCIKeyRecord>(NPCI_KEY_SERVICE);

/** Stores a token that the library has accepted. Its challenge isn't needed any more. */
export async function storeNPCIToken(token: string, expiry: number): Promise<void> {
  const npciTokenStore = { token, expiry };
  await storedToken.write(npciTokenStore);
  dispatch(deleteCLChallengeStore());
  dispatch(updateCLStore({ npciTokenStore }));
}

export const retrieveNPCIToken = () => storedToken.read();

/** Removes the token from the state at once, and its stored copy in the background. */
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

/**
 * Returns the key and the token, which each request for a credential has to contain. It returns
 * them even if they have expired, because the library checks that itself.
 */
export async function getNPCIKeyAndToken() {
  const { npciKeyStore, npciTokenStore } = currentState()?.CLStore.clStore ?? {};
  const [key, token] = await Promise.all([
    npciKeyStore ?? retrieveNPCIKey(),
    npciTokenStore ?? retrieveNPCIToken(),
  ]);
  return { npciKey: key?.key, token: token?.token };
}

/** Deletes only the stored key. The key in the state stays in use until a new one replaces it. */
export async function deleteNPCIKey(): Promise<void> {
  const isConfirmed = await storedKey.remove().catch(() => false);
  if (!isConfirmed) {
    triggerUPILifecycleEvent(EVENT_TYPE.RN_KEYCHAIN_DELETE_FAILURE, {
      keychainServiceName: NPCI_KEY_SERVICE,
    });
  }
}

const MAX_PASSES = 6;

/**
 * Deletes all secrets except the session when the user logs out, so that the next user can't get
 * this user's token. The fallback copies in the encrypted storage are deleted too. Returns whether
 * the credential store has deleted everything.
 */
export async function deleteKeychainStoreHard(): Promise<boolean> {
  const fallbackRemovals = [NPCI_TOKEN_SERVICE, NPCI_KEY_SERVICE].map(removeFallbackCopy);
  let isEmpty = false;
  try {
    const services = await limitWait(secureStore.services());
    isEmpty = await removeAll(services.filter((service) => service !== SESSION_INFO_SERVICE));
  } catch {
    triggerUPILifecycleEvent(EVENT_TYPE.RN_KEYCHAIN_DELETE_FAILURE, {
      keychainServiceName: 'KEYCHAIN_CLEANUP',
    });
  }
  await Promise.all(fallbackRemovals);
  return isEmpty;
}

async function removeAll(services: string[]): Promise<boolean> {
  let left = services;
  for (let pass = 1; pass <= MAX_PASSES && left.length > 0; pass += 1) {
    const removed = await Promise.all(
      left.map((service) => limitWait(secureStore.delete(service)).catch(() => false)),
    );
    left = left.filter((_, position) => !removed[position]);
  }
  return left.length === 0;
}

/**
 * Keeps a record in the credential store, under the name of its service. If that store fails, the
 * encrypted storage is used instead, so that a broken credential store never stops a payment. The
 * store also counts as failed if it doesn't answer, because calls to the server wait for it.
 */
function recordWithFallback<Value>(keychainServiceName: string) {
  return {
    async write(value: Value): Promise<void> {
      const text = JSON.stringify(value);
      try {
        await limitWait(secureStore.set(keychainServiceName, keychainServiceName, text));
        // If a later read of the credential store fails, it must not find an older copy.
        void removeFallbackCopy(keychainServiceName);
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

    /** The fallback is only read if the credential store fails, and not if it just has no entry. */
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
     * Returns whether the credential store has confirmed the deletion. The fallback copy is deleted
     * in any case. Otherwise it would be used again if the credential store fails later.
     */
    async remove(): Promise<boolean> {
      const fallbackRemoval = removeFallbackCopy(keychainServiceName);
      const isConfirmed = await limitWait(secureStore.delete(keychainServiceName));
      await fallbackRemoval;
      return isConfirmed;
    },
  };
}

/** The encrypted storage can't list its records, so they are deleted by name. */
async function removeFallbackCopy(keychainServiceName: string): Promise<void> {
  await limitWait(EncryptedStorageManager.removeItem(keychainServiceName)).catch(() => false);
}
