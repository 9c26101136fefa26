import { nativeModule } from '@/native/nativeModule';
import { isIOS } from '@/platform/system/platform';

/** Whether the phone has its own buttons below the screen. */
export async function hasHardwareButtons(): Promise<boolean> {
  return !isIOS && (await nativeModule('DeviceModule').hasHardwareButtons());
}
