import { ContactStatusUtils } from '@/db/columns';
import { dataSyncResponsesIn } from '@/network/routing/answeredCall';
import type { ActionResponse } from '@/network/wire/answer';
import type { DataSyncResponse } from '@/network/wire/dataSync';
import { reportEvent } from '@/platform/analytics/EventManager';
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

/**
 * Calls the listener once the phone has copied its contacts, or when that takes too long. The
 * returned function cancels this.
 */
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
  /** Resolves with the state of the call once it has ended, or if it can't be made. */
  askServer: () => Promise<ActionHandler['actionState']>;
}

/** The work of a fetch at each step. These functions never reject, and they always end. */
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

/** Whether the phone book has changed since the server was asked. */
export function isFetchForced(): boolean {
  const state = currentState();
  return state !== undefined && getForceContactSyncGlobal(state);
}

/** When the server last sent its list. If the time can't be read, 0 makes the app ask again. */
async function readFetchTime(): Promise<number> {
  const stored = keyValueStore.get(AsyncStorageKey.LAST_CONTACT_FETCH_TIME);
  return Number(await stored.catch(() => 0)) || 0;
}

/** Stores what the next fetch needs to decide whether the server must be asked. */
export function noteAnswer(event: ContactSyncEvent): void {
  if (event.type === 'ANSWERED' && event.contacts) {
    unawaited(noteFetchTime);
  }
  if (event.type === 'ANSWERED' || event.type === 'FAILED') {
    dispatch(setForceContactSync(false));
  }
}

/**
 * Once this time is stored, fetches read the table. This function first waits until the phone has
 * marked the contacts there.
 */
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
  reportEvent('CONTACT_SYNC', eventName, ['Relic'], params);
}
