import { nativeModule } from '@/native/nativeModule';
import { isAndroid } from '@/platform/system/platform';

/** Secrets by service name, in the platform's credential store. */
export const secureStore = nativeModule('SecureStorage');

/** Names in secure storage, used as service names, as user names or as keys inside a record. */
export const KEYCHAIN_SERVICES = {
  NPCI_KEY_SERVICE: 'upi_key',
  UPI_CL_CHALLENGE_TYPE_SERVICE: 'cl_challenge_type',
  UPI_CL_CHALLENGE_SERVICE: 'cl_challenge',
  NPCI_TOKEN_SERVICE: 'upi_token',
  SESSION_INFO_USERNAME: 'appSessionInfo',
  /** The only service that a logout doesn't delete. */
  SESSION_INFO_SERVICE: 'appSessionService',
  /** A new app PIN, until the user has confirmed it by typing it again. */
  MPINTemporaryStore: 'KvMpinTemp',
  MPINPermanentStore: 'KvMpinPerm',
  FCM_SERVICE: 'FCM_SERVICE',
  /** The user name of the push-token record. Its secret is JSON with the two keys below. */
  FCM_SERVICE_KEY: 'FCM_SERVICE_KEY',
  FCM_REGISTRATION_TOKEN: 'FCM_REGISTRATION_TOKEN_NEW',
  FCM_SYNCED_WITH_BACKEND: 'FCM_SYNCED_WITH_BACKEND_NEW_3',
  /** Holds the user whose messages the backend sends to the push token. */
  FCM_USER_SERVICE: 'FCM_USER',
  UPI_LITE_ACCOUNT_REFERENCE: 'upi_lite_account_reference',
  UPI_LITE_MOBILE_NUMBER: 'upi_lite_mobile_number',
  UPI_LITE_STATE: 'upi_lite_state',
} as const;

export type KEYCHAIN_SERVICES = (typeof KEYCHAIN_SERVICES)[keyof typeof KEYCHAIN_SERVICES];

/** Whether the session is kept in secure storage instead of the key-value store. */
export const SessionInKeychain: boolean = false;

const encryptedStorage = nativeModule('EncryptedStorage');

/** The fallback for when the credential store fails. It exists only on Android. */
export const EncryptedStorageManager = {
  setItem: async (key: string, text: string): Promise<boolean> =>
    isAndroid && (await encryptedStorage.setItem(key, text)),
  getItem: async (key: string): Promise<string | null> =>
    isAndroid ? await encryptedStorage.getItem(key) : null,
  removeItem: async (key: string): Promise<boolean> =>
    isAndroid && (await encryptedStorage.removeItem(key)),
  clear: async (): Promise<boolean> => isAndroid && (await encryptedStorage.clear()),
};
