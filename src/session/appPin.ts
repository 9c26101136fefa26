import { KEYCHAIN_SERVICES } from '@/platform/constants/KEYCHAIN_SERVICES';
import { secureStore } from '@/platform/storage/secureStore';

const { MPINPermanentStore } = KEYCHAIN_SERVICES;

/**
 * Whether the user has set an app PIN. A store that can't be read is no proof that there is none:
 * who holds the phone must not be offered to set a new one then.
 */
export async function findAppPin(): Promise<'present' | 'none' | 'unreadable'> {
  try {
    const entry = await secureStore.get(MPINPermanentStore);
    return entry?.username === MPINPermanentStore ? 'present' : 'none';
  } catch {
    return 'unreadable';
  }
}
