import { nativeModule } from '@/native/nativeModule';
import { limitWait } from '@/platform/async';
import { isIOS } from '@/platform/system/platform';

/** iOS only. */
export const userDefaults = nativeModule('UserDefaultsModule');

/**
 * Copies a value to where native code on iOS reads it; nothing on other systems. The app itself
 * reads the key-value store, so a failed copy fails nobody.
 */
export async function mirrorToUserDefaults(key: string, value: string | boolean): Promise<void> {
  if (!isIOS) {
    return;
  }
  try {
    await limitWait(
      typeof value === 'string'
        ? userDefaults.setString(value, key)
        : userDefaults.setBool(value, key),
    );
  } catch {
    // The next write copies again.
  }
}
