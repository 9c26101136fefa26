import { EVENT_TYPE } from '@/platform/analytics/vocabulary/EVENT_TYPE';
import { limitWait } from '@/platform/async/limitWait';
import { parseOr } from '@/platform/json/parseOr';
import { EncryptedStorageManager } from '@/platform/storage/EncryptedStorageManager';
import { secureStore } from '@/platform/storage/secureStore';
import { triggerUPILifecycleEvent } from './triggerUPILifecycleEvent';

/**
 * A record in the credential store under the name of its service. While that store fails, the
 * encrypted one stands in, so that a broken phone store never stops a payment. One that stays silent
 * counts as failing: calls and their answers wait here.
 */
export function guardedRecord<Value>(keychainServiceName: string) {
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
export async function removeStandIn(keychainServiceName: string): Promise<void> {
  await limitWait(EncryptedStorageManager.removeItem(keychainServiceName)).catch(() => false);
}
