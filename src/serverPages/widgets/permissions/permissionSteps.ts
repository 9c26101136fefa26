import type { PermissionsListData } from '@/network/wire/showcase';
import { grantPushPermissions } from '@/platform/analytics/engagement';
import { reportEvent } from '@/platform/analytics/EventManager';
import { WIDGET_NAME } from '@/platform/analytics/eventNames';
import { limitWait } from '@/platform/async';
import { newId } from '@/platform/chance';
import { DeviceInfoManager } from '@/platform/device/DeviceInfoManager';
import { PermissionsUtil } from '@/platform/permissions/PermissionsUtil';
import { AsyncStorageKey } from '@/platform/storage/AsyncStorageKey';
import {
  addPermissionsToAsyncStore,
  fetchBlockedPermissions,
} from '@/platform/storage/permissionDenials';
import {
  judgeAnswer,
  judgeList,
  listPermissions,
  namesToRequest,
  POST_NOTIFICATIONS,
  reportedAnswers,
  type ListedPermission,
  type PermissionResults,
  type Verdict,
} from './permissionRules';

const { checkPermissionStatus, requestMultiplePermissions } = PermissionsUtil();

/** The permissions of a list and their current state on the phone. */
export interface PermissionList extends Verdict {
  androidVersion: number;
  permissions: ListedPermission[];
  results: PermissionResults;
}

/** Looks up what is granted already, without asking the user. */
export async function checkList(
  items: PermissionsListData['renderableComponents'],
): Promise<PermissionList> {
  // If the version is unknown, the app asks for all permissions, as on a new phone.
  const androidVersion = await DeviceInfoManager.fetchAndroidSDKVersion().catch(() => Infinity);
  const permissions = listPermissions(items, androidVersion);
  const mandatory = permissions.filter(({ item }) => item.value?.mandatory);
  const [results, usedUp] = await Promise.all([
    readResults(permissions),
    readUsedUp(mandatory.map(({ name }) => name)),
  ]);
  const verdict = judgeList(permissions, results, usedUp);
  await addPermissionsToAsyncStore(verdict.missing, AsyncStorageKey.PERMISSIONS);
  return { androidVersion, permissions, results, ...verdict };
}

/** Lets the system ask the user for the missing permissions, and reports the answer. */
export async function askForMissing({
  androidVersion,
  permissions,
  missing,
}: PermissionList): Promise<Verdict & Pick<PermissionList, 'results'>> {
  const answer = await requestMultiplePermissions(namesToRequest(missing, androidVersion));
  if (answer) {
    reportAnswer(missing, answer);
  }
  const [results, usedUp] = await Promise.all([readResults(permissions), readUsedUp(missing)]);
  return { results, ...judgeAnswer(missing, results, usedUp) };
}

/**
 * Checks the permissions. The answer to a request can't be used for this, because it says "blocked"
 * where a check says "denied".
 */
async function readResults(permissions: readonly ListedPermission[]): Promise<PermissionResults> {
  const results = permissions.map(
    async ({ name, type }) => [name, await checkPermissionStatus(type)] as const,
  );
  return Object.fromEntries(await Promise.all(results));
}

const readUsedUp = (names: string[]) =>
  limitWait(fetchBlockedPermissions(AsyncStorageKey.PERMISSIONS, names)).catch(() => []);

function reportAnswer(asked: readonly string[], answer: PermissionResults): void {
  if (answer[POST_NOTIFICATIONS]) {
    grantPushPermissions(answer[POST_NOTIFICATIONS] === 'granted');
  }
  for (const { ck, cv } of reportedAnswers(asked, answer)) {
    const eventName = `${ck}_functional`;
    reportEvent('Functional_Event', eventName, ['Vurorov', 'Relic'], {
      en: eventName,
      iid: newId(),
      pid: newId(),
      wn: WIDGET_NAME.BOTTOMSHEET_WIDGET,
      pn: 'UPIPermission',
      ck,
      cv,
    });
  }
}
