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
  /** The name that this phone's system has for the permission. */
  name: string;
  item: CardItem;
}

/** The system's answers by the names of the permissions. */
export type PermissionResults = Readonly<Partial<Record<string, PermissionResult>>>;

/**
 * The permissions of a list that this phone knows. If two cards name the same one, the last counts.
 */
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

/**
 * The first Android version that knows each permission. Older versions refuse it without asking the
 * user, even if they allow the app to do the same thing without it.
 */
const firstVersions: Partial<Record<string, number>> = {
  [READ_PHONE_NUMBERS]: 26,
  [androidPermissionsMapping.BACKGROUND_LOCATION]: 29,
  [READ_MEDIA_IMAGES]: 33,
  [POST_NOTIFICATIONS]: 33,
};

const isKnown = (name: string, androidVersion: number) =>
  androidVersion >= (firstVersions[name] ?? 0);

/** On Android, the same request also asks for permissions that the app needs later. */
export function namesToRequest(missing: readonly string[], androidVersion: number): string[] {
  const others = ['android.permission.RECEIVE_SMS', POST_NOTIFICATIONS, READ_SMS, READ_CONTACTS];
  const asked = isAndroid ? others.filter((name) => isKnown(name, androidVersion)) : [];
  return [...new Set([...missing, ...asked])];
}

export interface Verdict {
  /** The permissions that the next tap asks for. */
  missing: string[];
  next: 'GO_ON' | 'SETTINGS' | 'STAY';
}

/**
 * Decides what follows when the list opens. It is only skipped if everything is granted already.
 */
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
 * Decides what follows when the user has answered. `usedUp` names the permissions that the app has
 * counted as refused too often. A permission that the system no longer asks for doesn't hold the
 * user back until it is in `usedUp`.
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

/** The events that the app reports for the user's answer, in this order. */
export function reportedAnswers(
  asked: readonly string[],
  answer: PermissionResults,
): { ck: string; cv: 'Allow' | 'Deny' }[] {
  const isAnswered = (name: string) => asked.includes(name) && answer[name] !== undefined;
  const isGranted = (name = '') => answer[name] === 'granted';
  const hasContacts = isGranted(getPermissionMapping('READ_CONTACTS'));
  const hasPhone = isGranted(READ_PHONE_STATE) || isGranted(READ_PHONE_NUMBERS);
  return [
    {
      ck: 'smsPermissionClicked',
      isReported: isAnswered(SEND_SMS),
      isAllowed: isGranted(READ_SMS),
    },
    { ck: 'phonePermissionClicked', isReported: isAnswered(READ_PHONE_STATE), isAllowed: hasPhone },
    { ck: 'contactPermissionClicked', isReported: hasContacts, isAllowed: true },
  ]
    .filter(({ isReported }) => isReported)
    .map(({ ck, isAllowed }) => ({ ck, cv: isAllowed ? 'Allow' : 'Deny' }));
}
