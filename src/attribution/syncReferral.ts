import { postUserState } from '@/actions/askForUserState';
import { extractUtmDataFromBranchParams } from '@/launch/entry';
import { reportLaunch } from '@/launch/launchReports';
import type { Attributes } from '@/native/contracts/outsideServices';
import { nativeModule } from '@/native/nativeModule';
import { EventManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE, EVENT_TYPE } from '@/platform/analytics/eventNames';
import { limitWait, unawaited } from '@/platform/async';
import { errorText } from '@/platform/json';
import { AsyncStorageKey } from '@/platform/storage/AsyncStorageKey';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import { watchForReset } from '@/session/session';
import { isKnown, nextStep, referralEntry, type StoredReferral } from './installReferral';

const { INSTALL_SYCNED_PARAMS, INSTALL_DESYNCED_PARAMS } = AsyncStorageKey;

/** In milliseconds. The service asks its own server after an install. */
const SERVICE_WAIT = 30_000;

/** Goes on where the last start has left off. */
export async function syncReferral(): Promise<void> {
  const hasUserLeft = watchForReset();
  let stored: StoredReferral = { synced: null, desynced: null };
  try {
    stored = await readStored();
    const given = isKnown(stored)
      ? undefined
      : await limitWait(nativeModule('BranchSdk').getFirstReferringParams(), SERVICE_WAIT);
    // A logout has emptied the store: the next start begins anew.
    if (!hasUserLeft()) {
      takeStep(stored, given);
    }
  } catch (error) {
    report(
      'BRANCH_REFERRAL_INIT_FAILED',
      { err: errorText(error), desyncedData: stored.desynced, syncedData: stored.synced },
      CLIENT_EVENT_TYPE.BRANCH_EVENT,
    );
  }
}

async function readStored(): Promise<StoredReferral> {
  const [synced, desynced] = await limitWait(
    Promise.all([INSTALL_SYCNED_PARAMS, INSTALL_DESYNCED_PARAMS].map(keyValueStore.get)),
  );
  return { synced: synced ?? null, desynced: desynced ?? null };
}

function takeStep(stored: StoredReferral, given?: Attributes | null): void {
  const step = nextStep(stored, given);
  switch (step.type) {
    case 'NOTHING_LEFT':
      report('USER_STATE_ALREADY_SYNCED_WITH_BRANCH', { installParams: step.text });
      if (stored.desynced) {
        unawaited(() => keyValueStore.remove(INSTALL_DESYNCED_PARAMS));
      }
      return;
    case 'SEND_AGAIN':
      report('USER_STATE_SYNC_NOT_DONE_WITH_INSTALL_PARAMS', { installParams: step.text });
      sendReferral(JSON.parse(step.text) as Attributes);
      return;
    case 'SEND_FIRST': {
      const { record } = step;
      const campaign = extractUtmDataFromBranchParams(record);
      reportLaunch('CAMPAIGN_INFO', campaign, ['Vurorov', 'Relic', 'MoEngage']);
      unawaited(() => keyValueStore.set(INSTALL_DESYNCED_PARAMS, JSON.stringify(record)));
      sendReferral(record);
      report('GET_BRANCH_REFERRAL_PARAMS_SUCCESS', { installParams: record });
      return;
    }
    case 'NO_REFERRAL':
      report('GET_BRANCH_REFERRAL_EMPTY_PARAMS');
  }
}

function sendReferral(record: Attributes): void {
  const text = JSON.stringify(record);
  const entry = referralEntry(record);
  if (!entry) {
    report('NO_LPA_USER_STATE_NOT_CALLED', { branchParams: text });
    return;
  }
  report('USER_STATE_SYNC_STARTED_WITH_INSTALL_PARAMS', { installParams: text });
  const hasUserLeft = watchForReset();
  unawaited(async () => {
    const { data } = await postUserState(entry);
    if (!data || hasUserLeft()) {
      return;
    }
    // In this order: killed in between, the app would else send it again.
    await keyValueStore.set(INSTALL_SYCNED_PARAMS, text);
    await keyValueStore.remove(INSTALL_DESYNCED_PARAMS);
    report('USER_STATE_SYNC_DONE_WITH_INSTALL_PARAMS', { installParams: text });
  });
}

function report(
  eventName: keyof typeof EVENT_TYPE,
  params?: Attributes,
  eventType: string = CLIENT_EVENT_TYPE.USER_SESSION_EVENT,
): void {
  EventManager.triggerGenericClientEvent({ eventType, eventName: EVENT_TYPE[eventName], params }, [
    'Vurorov',
    'Relic',
  ]);
}
