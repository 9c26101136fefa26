import { EVENT_TYPE } from '@/platform/analytics/vocabulary/EVENT_TYPE';
import { limitWait } from '@/platform/async/limitWait';
import { KEYCHAIN_SERVICES } from '@/platform/constants/KEYCHAIN_SERVICES';
import { secureStore } from '@/platform/storage/secureStore';
import { removeStandIn } from './guardedRecord';
import { triggerUPILifecycleEvent } from './triggerUPILifecycleEvent';

const { NPCI_KEY_SERVICE, NPCI_TOKEN_SERVICE, SESSION_INFO_SERVICE } = KEYCHAIN_SERVICES;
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
