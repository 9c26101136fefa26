import { nativeModule } from '@/native/nativeModule';
import { isAndroid } from '@/platform/system/platform';

const encryptedStorage = nativeModule('EncryptedStorage');

/** Stands in for the credential store when that fails; only Android has it. */
export const EncryptedStorageManager = {
  setItem: async (key: string, text: string): Promise<boolean> =>
    isAndroid && (await encryptedStorage.setItem(key, text)),
  getItem: async (key: string): Promise<string | null> =>
    isAndroid ? await encryptedStorage.getItem(key) : null,
  removeItem: async (key: string): Promise<boolean> =>
    isAndroid && (await encryptedStorage.removeItem(key)),
  clear: async (): Promise<boolean> => isAndroid && (await encryptedStorage.clear()),
};
