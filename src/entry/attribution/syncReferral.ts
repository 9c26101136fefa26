import { extractUtmDataFromBranchParams } from '@/entry/launch/entry';
import { reportLaunch } from '@/entry/launch/launchReports';
import type { Attributes } from '@/native/contracts/outsideServices';
import { nativeModule } from '@/native/nativeModule';
import type { AppEntryRequestContext } from '@/network/wire/session';
import { reportEvent } from '@/platform/analytics/EventManager';
import { type CLIENT_EVENT_TYPE, EVENT_TYPE } from '@/platform/analytics/eventNames';
import { limitWait, unawaited } from '@/platform/async';
import { errorText } from '@/platform/json';
import { AsyncStorageKey } from '@/platform/storage/AsyncStorageKey';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import { postUserState } from '@/serverPages/actions/askForUserState';
import { watchForReset } from '@/session/session';

const { INSTALL_SYCNED_PARAMS, INSTALL_DESYNCED_PARAMS } = AsyncStorageKey;

/**
 * How long the referral service may take to answer, in milliseconds. After an install, it has to
 * ask its own server first.
 */
const SERVICE_TIMEOUT_MS = 30_000;

/** The stored data about the link by which the app was installed, as JSON texts. */
interface StoredReferral {
  /** Set if the server knows the link. */
  synced: string | null;
  /** Set if the server may not know the link yet. */
  desynced: string | null;
}

/**
 * Tells the server by which link the app was installed. Each start continues where the last one has
 * stopped, and asks the referral service until it has returned the data of the install.
 */
export async function syncReferral(): Promise<void> {
  // A logout empties the store. If that happens now, this start stops, and the next one begins
  // again.
  const hasUserLeft = watchForReset();
  let stored: StoredReferral = { synced: null, desynced: null };
  try {
    stored = await readStored();
    if (hasUserLeft()) {
      return;
    }
    if (stored.synced || stored.desynced) {
      continueSync(stored);
      return;
    }
    const record = await limitWait(
      nativeModule('BranchSdk').getFirstReferringParams(),
      SERVICE_TIMEOUT_MS,
    );
    if (!hasUserLeft()) {
      beginSync(record);
    }
  } catch (error) {
    report(
      'BRANCH_REFERRAL_INIT_FAILED',
      { err: errorText(error), desyncedData: stored.desynced, syncedData: stored.synced },
      'BRANCH_EVENT',
    );
  }
}

async function readStored(): Promise<StoredReferral> {
  const [synced, desynced] = await Promise.all([
    keyValueStore.get(INSTALL_SYCNED_PARAMS),
    keyValueStore.get(INSTALL_DESYNCED_PARAMS),
  ]);
  return { synced, desynced };
}

function continueSync({ synced, desynced }: StoredReferral): void {
  if (synced) {
    report('USER_STATE_ALREADY_SYNCED_WITH_BRANCH', { installParams: synced });
    if (desynced) {
      unawaited(() => keyValueStore.remove(INSTALL_DESYNCED_PARAMS));
    }
  } else if (desynced) {
    report('USER_STATE_SYNC_NOT_DONE_WITH_INSTALL_PARAMS', { installParams: desynced });
    sendReferral(JSON.parse(desynced) as Attributes);
  }
}

function beginSync(record: Attributes | null): void {
  if (!record || Object.keys(record).length === 0) {
    report('GET_BRANCH_REFERRAL_EMPTY_PARAMS');
    return;
  }
  const campaign = extractUtmDataFromBranchParams(record);
  reportLaunch('CAMPAIGN_INFO', campaign, ['Vurorov', 'Relic', 'MoEngage']);
  unawaited(() => keyValueStore.set(INSTALL_DESYNCED_PARAMS, JSON.stringify(record)));
  sendReferral(record);
  report('GET_BRANCH_REFERRAL_PARAMS_SUCCESS', { installParams: record });
}

function sendReferral(record: Attributes): void {
  const text = JSON.stringify(record);
  const entry = referralEntry(record);
  if (!entry) {
    report('NO_LPA_USER_STATE_NOT_CALLED', { branchParams: text });
    return;
  }
  report('USER_STATE_SYNC_STARTED_WITH_INSTALL_PARAMS', { installParams: text });
  unawaited(async () => {
    const { data } = await postUserState(entry);
    if (!data) {
      return;
    }
    // This is stored even if somebody has signed in or out in the meantime, because the link
    // belongs to the install and not to the user. In the opposite order, the app would send the
    // link again if it was killed between the two lines.
    await keyValueStore.set(INSTALL_SYCNED_PARAMS, text);
    await keyValueStore.remove(INSTALL_DESYNCED_PARAMS);
    report('USER_STATE_SYNC_DONE_WITH_INSTALL_PARAMS', { installParams: text });
  });
}

/** Returns what the server gets, or `undefined` if nobody has clicked a link before the install. */
function referralEntry(record: Attributes): AppEntryRequestContext | undefined {
  const link = record['~referring_link'];
  return record['+clicked_branch_link'] && typeof link === 'string' && link
    ? { appEntryRequestType: 'BRANCH_DEEPLINK_NO_LPA', entryRequestURL: link }
    : undefined;
}

function report(
  eventName: keyof typeof EVENT_TYPE,
  params?: Attributes,
  eventType: CLIENT_EVENT_TYPE = 'USER_SESSION_EVENT',
): void {
  reportEvent(eventType, EVENT_TYPE[eventName], ['Vurorov', 'Relic'], params);
}
