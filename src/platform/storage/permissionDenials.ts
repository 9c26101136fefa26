import { nativeModule } from '@/native/nativeModule';
import { keyValueStore } from './keyValueStore';

/** How many more times the user can deny a permission until the app stops asking for it. */
interface PermissionDenials {
  permissionType: string;
  permissionDenialCount: number;
}

const DENIALS_UNTIL_BLOCKED = 2;

const permissions = nativeModule('Permissions');

async function readDenials(key: string): Promise<PermissionDenials[] | undefined> {
  const text = await keyValueStore.get(key);
  return text ? (JSON.parse(text) as PermissionDenials[]) : undefined;
}

/** Prepares to count the denials of these permissions. Call it before the system asks for them. */
export async function addPermissionsToAsyncStore(names: string[], key: string): Promise<void> {
  try {
    const known = (await readDenials(key)) ?? [];
    const added = names
      .filter((name) => !known.some(({ permissionType }) => permissionType === name))
      .map((permissionType) => ({ permissionType, permissionDenialCount: DENIALS_UNTIL_BLOCKED }));
    await keyValueStore.set(key, JSON.stringify([...known, ...added]));
  } catch {
    // If a denial isn't counted, the user is only asked once more.
  }
}

/** Lowers the count of each denied permission by one. */
export async function updateExistingPermissionsCountAsyncStore(
  key: string,
  deniedNames: string[],
): Promise<void> {
  try {
    const known = await readDenials(key);
    if (!known) {
      return;
    }
    const counted = known.map(({ permissionType, permissionDenialCount }) => ({
      permissionType,
      permissionDenialCount: deniedNames.includes(permissionType)
        ? Math.max(0, permissionDenialCount - 1)
        : permissionDenialCount,
    }));
    await keyValueStore.set(key, JSON.stringify(counted));
  } catch {
    // If the count isn't lowered, the user is only asked once more.
  }
}

/** Returns the given permissions that were denied too often and are still not granted. */
export async function fetchBlockedPermissions(key: string, names: string[]): Promise<string[]> {
  try {
    const known = await readDenials(key);
    if (!known) {
      await keyValueStore.set(key, '[]');
      return [];
    }
    const usedUp = new Set(
      known
        .filter((entry) => entry.permissionDenialCount === 0)
        .map((entry) => entry.permissionType),
    );
    const answers = await Promise.all(names.map((name) => permissions.check(name)));
    return names.filter((name, index) => usedUp.has(name) && answers[index] !== 'granted');
  } catch {
    return [];
  }
}
