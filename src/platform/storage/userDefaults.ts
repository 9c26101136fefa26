import { nativeModule } from '@/native/nativeModule';
import { limitWait } from '@/platform/async';
import { isIOS } from '@/platform/system/platform';

/** These only exist on iOS. */
export const userDefaults = nativeModule('UserDefaultsModule');

/**
 * On iOS, copies a value to the user defaults, where native code reads it. The app itself reads the
 * key-value store, so a failed copy is no failure for the caller.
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
    // The next write tries again.
  }
}
