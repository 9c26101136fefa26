import { DeviceInfoManager } from '@/platform/device/DeviceInfoManager';
import { androidPermissionsMapping } from '@/platform/permissions/getPermissionMapping';
import { PermissionsUtil } from '@/platform/permissions/PermissionsUtil';
import { isAndroid } from '@/platform/system/platform';

/** From this version on, numbers have a permission of their own. */
const ANDROID_8 = 26;

/** Android: whether the app may read the SIM cards, which UPI is bound to. */
export async function hasPhonePermissions(): Promise<boolean> {
  if (!isAndroid) {
    return false;
  }
  const { READ_PHONE_STATE, READ_PHONE_NUMBERS } = androidPermissionsMapping;
  const version = await DeviceInfoManager.fetchAndroidSDKVersion().catch(() => ANDROID_8);
  const needed = version >= ANDROID_8 ? [READ_PHONE_STATE, READ_PHONE_NUMBERS] : [READ_PHONE_STATE];
  const granted = await PermissionsUtil().checkMultiplePermissionStatus(needed, 'granted');
  return granted.length === needed.length;
}
