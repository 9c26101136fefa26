/*
 * Translates the app's permission types into the strings that the running platform uses, by a
 * lookup in one of two tables. The Android table has to cover each type or it won't compile, while
 * the iOS table may leave some out.
 */
import { isIOS } from '@/platform/system/platform';
import type { DevicePermissionType } from './DevicePermissionType';

/** The platform's own names of the permissions. */
export const androidPermissionsMapping: Record<DevicePermissionType, string> = {
  READ_PHONE_STATE: 'android.permission.READ_PHONE_STATE',
  READ_PHONE_NUMBERS: 'android.permission.READ_PHONE_NUMBERS',
  SEND_SMS: 'android.permission.SEND_SMS',
  READ_CONTACTS: 'android.permission.READ_CONTACTS',
  CAMERA: 'android.permission.CAMERA',
  READ_MEDIA_IMAGES: 'android.permission.READ_MEDIA_IMAGES',
  COARSE_LOCATION: 'android.permission.ACCESS_COARSE_LOCATION',
  FINE_LOCATION: 'android.permission.ACCESS_FINE_LOCATION',
  BACKGROUND_LOCATION: 'android.permission.ACCESS_BACKGROUND_LOCATION',
  READ_EXTERNAL_STORAGE: 'android.permission.READ_EXTERNAL_STORAGE',
  READ_WRITE_EXTERNAL_STORAGE: 'android.permission.WRITE_EXTERNAL_STORAGE',
};

/**
 * A type without an entry here, such as SEND_SMS, gives undefined on iOS, and the compiler doesn't
 * point out the gap when a new type is added.
 */
export const iOSPermissionMapping: Partial<Record<DevicePermissionType, string>> = {
  READ_CONTACTS: 'ios.permission.CONTACTS',
  CAMERA: 'ios.permission.CAMERA',
  READ_MEDIA_IMAGES: 'ios.permission.PHOTO_LIBRARY',
  READ_EXTERNAL_STORAGE: 'ios.permission.MEDIA_LIBRARY',
};

/** Nothing where the running platform has no such permission. */
export function getPermissionMapping(type: DevicePermissionType): string | undefined {
  return (isIOS ? iOSPermissionMapping : androidPermissionsMapping)[type];
}
