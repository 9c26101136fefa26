import type { PermissionResult } from '@/native/contracts/Permissions';
import { nativeModule } from '@/native/nativeModule';
import { AsyncStorageKey } from '@/platform/storage/AsyncStorageKey';
import { AsyncStorageUtil } from '@/platform/storage/AsyncStorageUtil';
import type { DevicePermissionType } from './DevicePermissionType';
import { getPermissionMapping } from './getPermissionMapping';

const permissions = nativeModule('Permissions');

const isRefusal = (result: PermissionResult | undefined) =>
  result === 'denied' || result === 'blocked';

/** Asks the phone about its runtime permissions; a failure gives the neutral answer. */
export function PermissionsUtil() {
  return {
    checkMultiplePermissionStatus,
    requestMultiplePermissions,
    checkPermissionDenied,
    checkPermissionStatus,
  };
}

/** Those of the platform names that now have the given result, in the order of the answers. */
async function checkMultiplePermissionStatus(
  names: string[],
  wanted: PermissionResult,
): Promise<string[]> {
  const matching: string[] = [];
  try {
    await Promise.all(
      names.map(async (name) => {
        if ((await permissions.check(name)) === wanted) {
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

/** Asks the user for all names at once, and counts each refusal. */
async function requestMultiplePermissions(
  names: string[],
): Promise<Record<string, PermissionResult> | undefined> {
  const { addPermissionsToAsyncStore, updateExistingPermissionsCountAsyncStore } =
    AsyncStorageUtil();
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
    return name ? await permissions.check(name) : 'unavailable';
  } catch (error) {
    console.warn('Error Checking Permissions:', error);
    return 'unavailable';
  }
}
