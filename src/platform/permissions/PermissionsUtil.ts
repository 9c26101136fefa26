import type { PermissionResult } from '@/native/contracts/permissions';
import { nativeModule } from '@/native/nativeModule';
import { limitWait } from '@/platform/async';
import { AsyncStorageKey } from '@/platform/storage/AsyncStorageKey';
import {
  addPermissionsToAsyncStore,
  updateExistingPermissionsCountAsyncStore,
} from '@/platform/storage/permissionDenials';
import { isIOS } from '@/platform/system/platform';
import { sameText } from '@/platform/text/sameText';

const permissions = nativeModule('Permissions');

const isRefusal = (result: PermissionResult | undefined) =>
  result === 'denied' || result === 'blocked';

/**
 * Checks and requests the phone's runtime permissions. These functions never throw. If the phone
 * fails to answer, a permission counts neither as granted nor as denied.
 */
export function PermissionsUtil() {
  return {
    checkMultiplePermissionStatus,
    requestMultiplePermissions,
    checkPermissionDenied,
    checkPermissionStatus,
  };
}

/** Returns the permissions that have the wanted result, in the order in which the phone answers. */
async function checkMultiplePermissionStatus(
  names: string[],
  wanted: PermissionResult,
): Promise<string[]> {
  const matching: string[] = [];
  try {
    await Promise.all(
      names.map(async (name) => {
        if ((await limitWait(permissions.check(name))) === wanted) {
          matching.push(name);
        }
      }),
    );
    return matching;
  } catch (error) {
    console.warn('Failed to check permissions:', error);
    return [];
  }
}

/** Asks the user for all these permissions at once, and counts each refusal. */
async function requestMultiplePermissions(
  names: string[],
): Promise<Record<string, PermissionResult> | undefined> {
  try {
    await addPermissionsToAsyncStore(names, AsyncStorageKey.PERMISSIONS);
    const results = await permissions.requestMultiple(names);
    const refused = Object.keys(results).filter((name) => isRefusal(results[name]));
    await updateExistingPermissionsCountAsyncStore(AsyncStorageKey.PERMISSIONS, refused);
    return results;
  } catch (error) {
    console.warn('Failed to request permissions:', error);
    return undefined;
  }
}

async function checkPermissionDenied(type: DevicePermissionType): Promise<boolean> {
  return isRefusal(await checkPermissionStatus(type));
}

async function checkPermissionStatus(type: DevicePermissionType): Promise<PermissionResult> {
  const name = getPermissionMapping(type);
  try {
    return name ? await limitWait(permissions.check(name)) : 'unavailable';
  } catch (error) {
    console.warn('Error Checking Permissions:', error);
    return 'unavailable';
  }
}

/** The app's own names for the permissions, which are the same on every platform. */
export const DevicePermissionType = sameText(
  'READ_PHONE_STATE',
  'READ_PHONE_NUMBERS',
  'SEND_SMS',
  'READ_CONTACTS',
  'CAMERA',
  'READ_MEDIA_IMAGES',
  'COARSE_LOCATION',
  'FINE_LOCATION',
  'BACKGROUND_LOCATION',
  'READ_EXTERNAL_STORAGE',
  'READ_WRITE_EXTERNAL_STORAGE',
);
export type DevicePermissionType = keyof typeof DevicePermissionType;

/** Android's names for the permissions. */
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

export const iOSPermissionMapping: Partial<Record<DevicePermissionType, string>> = {
  READ_CONTACTS: 'ios.permission.CONTACTS',
  CAMERA: 'ios.permission.CAMERA',
  READ_MEDIA_IMAGES: 'ios.permission.PHOTO_LIBRARY',
  READ_EXTERNAL_STORAGE: 'ios.permission.MEDIA_LIBRARY',
};

/** The running platform's name for a permission, or `undefined` if it has no such permission. */
export function getPermissionMapping(type: DevicePermissionType): string | undefined {
  return (isIOS ? iOSPermissionMapping : androidPermissionsMapping)[type];
}
