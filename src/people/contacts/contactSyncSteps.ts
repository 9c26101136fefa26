import { ContactStatusUtils } from '@/db/columns';
import { dataSyncResponsesIn } from '@/network/routing/answeredCall';
import type { ActionResponse } from '@/network/wire/answer';
import type { DataSyncResponse } from '@/network/wire/dataSync';
import { EventManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE } from '@/platform/analytics/eventNames';
import { limitWait, unawaited } from '@/platform/async';
import { now } from '@/platform/chance';
import { listOf, textOf } from '@/platform/json';
import { DEFAULT_CONTACT_SYNC_CONFIG as builtIn } from '@/platform/remoteConfig/defaults/contactSettings';
import { fetchContactSyncConfig } from '@/platform/remoteConfig/getters';
import { AsyncStorageKey } from '@/platform/storage/AsyncStorageKey';
import { isContactSynced } from '@/platform/storage/AsyncStorageUtil';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import { currentState, dispatch } from '@/platform/storeRef';
import { sameText } from '@/platform/text/sameText';
import type { ActionHandler } from '@/serverPages/actions/useActionHandler';
import { watchForReset } from '@/session/session';
import { ContactDataStore } from './ContactDataStore';
import { getForceContactSyncGlobal, setForceContactSync } from './ContactsSlice';
import {
  reasonToCall,
  toInvitable,
  type ContactSync,
  type ContactSyncEvent,
} from './contactSyncRules';
import type { ContactRepository } from './useContactRepository';

/** Calls once the phone has copied its contacts, or when that takes too long. */
export function whenContactsAreCopied(listener: () => void): () => void {
  const { pollingInterval, maxPollingTimeout } = fetchContactSyncConfig();
  let isOpen = true;

  async function look(): Promise<void> {
    if (await isContactSynced()) {
      end();
    }
  }
  function end(): void {
    if (isOpen) {
      stop();
      listener();
    }
  }
  function stop(): void {
    isOpen = false;
    clearInterval(ticks);
    clearTimeout(deadline);
  }
  const ticks = setInterval(() => unawaited(look), pollingInterval || builtIn.pollingInterval);
  const deadline = setTimeout(end, maxPollingTimeout || builtIn.maxPollingTimeout);
  return stop;
}

interface Sources extends ContactRepository {
  /** Resolves with the state of the call when that has ended, or was never made. */
  askServer: () => Promise<ActionHandler['actionState']>;
}

/** What a fetch does at each step. None fails, and each ends. */
export const fetchSteps: Record<
  Exclude<ContactSync['step'], 'IDLE'>,
  (sources: Sources) => Promise<ContactSyncEvent>
> = {
  CHOOSING: async () => {
    const reason = reasonToCall({
      isForced: isFetchForced(),
      fetchedAt: await readFetchTime(),
      time: now(),
      cacheTtl: fetchContactSyncConfig().cacheTtl || builtIn.cacheTtl,
    });
    if (reason) {
      triggerContactEvent(reason);
    }
    return { type: 'CHOSEN', reason };
  },

  READING: async ({ fetchWhiteListedContacts }) => {
    try {
      const rows = await limitWait(fetchWhiteListedContacts());
      triggerContactEvent('WHITELISTED_FETCHED_DB', { contacts: String(rows.length) });
      return { type: 'READ', contacts: toInvitable(rows) };
    } catch (error) {
      return { type: 'READ', contacts: [], error };
    }
  },

  CALLING: async ({ askServer, getAllContacts }) => {
    try {
      const { isUninitialized, data } = await askServer();
      if (isUninitialized) {
        return { type: 'DROPPED' };
      }
      const whitelist = whitelistIn(data?.RESPONSE);
      if (!whitelist) {
        return { type: 'ANSWERED' };
      }
      const numbers = new Set(whitelist.map(({ mobileNumber }) => textOf(mobileNumber)));
      const rows = await limitWait(getAllContacts());
      const named = rows.filter(
        ({ sanitizedNumber, status }) =>
          numbers.has(textOf(sanitizedNumber)) && ContactStatusUtils.isActive(status),
      );
      return { type: 'ANSWERED', contacts: toInvitable(named) };
    } catch (error) {
      return { type: 'FAILED', error };
    }
  },
};

function whitelistIn(answer: ActionResponse | undefined) {
  const responses = answer?.actionSuccess ? dataSyncResponsesIn(answer) : undefined;
  const response = responses?.findLast(
    (one): one is DataSyncResponse<'KVCBC__WHITELISTED_CONTACTS'> =>
      one.type === 'KVCBC__WHITELISTED_CONTACTS',
  );
  return response?.whitelistedContacts && listOf(response.whitelistedContacts);
}

/** The phone book has changed since the server was asked. */
export function isFetchForced(): boolean {
  const state = currentState();
  return state !== undefined && getForceContactSyncGlobal(state);
}

/** When the server last gave its list; without a readable time it is asked again. */
async function readFetchTime(): Promise<number> {
  const stored = keyValueStore.get(AsyncStorageKey.LAST_CONTACT_FETCH_TIME);
  return Number(await stored.catch(() => 0)) || 0;
}

/** Leaves behind what the next fetch goes by. */
export function noteAnswer(event: ContactSyncEvent): void {
  if (event.type === 'ANSWERED' && event.contacts) {
    unawaited(noteFetchTime);
  }
  if (event.type === 'ANSWERED' || event.type === 'FAILED') {
    dispatch(setForceContactSync(false));
  }
}

/** From now on the table tells who can be invited: not before the phone has marked them there. */
async function noteFetchTime(): Promise<void> {
  const time = String(now());
  const hasUserLeft = watchForReset();
  await limitWait(ContactDataStore.whenMarked());
  if (!hasUserLeft()) {
    await keyValueStore.set(AsyncStorageKey.LAST_CONTACT_FETCH_TIME, time);
  }
}

export const CONTACT_SYNC_EVENTS = sameText(
  'CARD_CONTACT_LIST_LOADING',
  'POLLING_STARTED',
  'POLLING_STOPPED',
  'WHITELISTED_FETCHED_DB',
  'API_POST_TTL',
  'API_POST_TTL_FORCE_SYNC',
);

export function triggerContactEvent(
  eventName: keyof typeof CONTACT_SYNC_EVENTS,
  params: Record<string, string> = {},
): void {
  EventManager.triggerGenericClientEvent(
    { eventType: CLIENT_EVENT_TYPE.CONTACT_SYNC, eventName, params },
    ['Relic'],
  );
}
