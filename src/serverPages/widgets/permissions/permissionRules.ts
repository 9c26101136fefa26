import type { PermissionResult } from '@/native/contracts/permissions';
import type { PermissionsListData } from '@/network/wire/showcase';
import { listOf, ownEntry, textOf } from '@/platform/json';
import {
  androidPermissionsMapping,
  DevicePermissionType,
  getPermissionMapping,
} from '@/platform/permissions/PermissionsUtil';
import { isAndroid } from '@/platform/system/platform';

type CardItem = NonNullable<PermissionsListData['renderableComponents']>[number];

export interface ListedPermission {
  type: DevicePermissionType;
  /** What the running system calls it. */
  name: string;
  item: CardItem;
}

/** What the system says of permissions, by their names. */
export type PermissionResults = Readonly<Partial<Record<string, PermissionResult>>>;

/** The permissions of a list that this phone knows. Of two cards for one, the later counts. */
export function listPermissions(
  items: PermissionsListData['renderableComponents'],
  androidVersion: number,
): ListedPermission[] {
  const listed = listOf(items).flatMap((item): ListedPermission[] => {
    const type = ownEntry(DevicePermissionType, textOf(item.value?.permissionType));
    const name = type && getPermissionMapping(type);
    return name && isKnown(name, androidVersion) ? [{ type, name, item }] : [];
  });
  return [...new Map(listed.map((permission) => [permission.name, permission])).values()];
}

const { READ_CONTACTS, READ_MEDIA_IMAGES, READ_PHONE_NUMBERS, READ_PHONE_STATE, SEND_SMS } =
  androidPermissionsMapping;
const READ_SMS = 'android.permission.READ_SMS';
export const POST_NOTIFICATIONS = 'android.permission.POST_NOTIFICATIONS';

/** An older Android refuses these without asking anybody, whatever the app may do there. */
const firstVersions: Partial<Record<string, number>> = {
  [READ_PHONE_NUMBERS]: 26,
  [androidPermissionsMapping.BACKGROUND_LOCATION]: 29,
  [READ_MEDIA_IMAGES]: 33,
  [POST_NOTIFICATIONS]: 33,
};

const isKnown = (name: string, androidVersion: number) =>
  androidVersion >= (firstVersions[name] ?? 0);

/** On Android the app asks for what it needs later in the same breath. */
export function namesToRequest(missing: readonly string[], androidVersion: number): string[] {
  const others = ['android.permission.RECEIVE_SMS', POST_NOTIFICATIONS, READ_SMS, READ_CONTACTS];
  const asked = isAndroid ? others.filter((name) => isKnown(name, androidVersion)) : [];
  return [...new Set([...missing, ...asked])];
}

export interface Verdict {
  /** What the next tap asks for. */
  missing: string[];
  next: 'GO_ON' | 'SETTINGS' | 'STAY';
}

/** When the list shows. It is passed over only if there is nothing at all to ask for. */
export function judgeList(
  permissions: readonly ListedPermission[],
  results: PermissionResults,
  usedUp: readonly string[],
): Verdict {
  const notGranted = permissions.filter(({ name }) => results[name] !== 'granted');
  const missing = notGranted.filter(({ item }) => item.value?.mandatory).map(({ name }) => name);
  return { missing, next: nextStep(usedUp, notGranted.length === 0) };
}

/**
 * When the user has answered. What the system no longer asks for holds nobody back until the app has
 * counted enough refusals, which `usedUp` names.
 */
export function judgeAnswer(
  asked: readonly string[],
  results: PermissionResults,
  usedUp: readonly string[],
): Verdict {
  const missing = asked.filter((name) => usedUp.includes(name) || results[name] === 'denied');
  return { missing, next: nextStep(usedUp, missing.length === 0) };
}

function nextStep(usedUp: readonly string[], isComplete: boolean): Verdict['next'] {
  if (usedUp.length > 0) {
    return 'SETTINGS';
  }
  return isComplete ? 'GO_ON' : 'STAY';
}

/** What the app reports of the user's answer, in this order. */
export function reportedAnswers(
  asked: readonly string[],
  answer: PermissionResults,
): { ck: string; cv: 'Allow' | 'Deny' }[] {
  const isAnswered = (name: string) => asked.includes(name) && answer[name] !== undefined;
  const isGranted = (name = '') => answer[name] === 'granted';
  const hasContacts = isGranted(getPermissionMapping('READ_CONTACTS'));
  const hasPhone = isGranted(READ_PHONE_STATE) || isGranted(READ_PHONE_NUMBERS);
  return [
    { ck: 'smsPermissionClicked', isTold: isAnswered(SEND_SMS), isAllowed: isGranted(READ_SMS) },
    { ck: 'phonePermissionClicked', isTold: isAnswered(READ_PHONE_STATE), isAllowed: hasPhone },
    { ck: 'contactPermissionClicked', isTold: hasContacts, isAllowed: true },
  ]
    .filter(({ isTold }) => isTold)
    .map(({ ck, isAllowed }) => ({ ck, cv: isAllowed ? 'Allow' : 'Deny' }));
}
