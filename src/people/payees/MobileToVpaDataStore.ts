import { database } from '@/db/database';
import {
  GetDataSyncRequestStates,
  orReport,
  reportDataSync,
  syncStateOf,
} from '@/db/syncedEntries';
import type { DataSyncRequest, DataSyncResponse } from '@/network/wire/dataSync';
import { findContact } from '@/people/contacts/findContact';
import { unawaited } from '@/platform/async';
import { now } from '@/platform/chance';
import { textOf, textOrNone } from '@/platform/json';
import { fetchSuggestedContactsCountToDisplay } from '@/platform/remoteConfig/getters';
import { dispatch } from '@/platform/storeRef';
import { tenDigitsOf } from '@/platform/text/numbers';
import { watchForReset } from '@/session/session';
import { createKeyedStore } from './keyedStore';
import type { MobileToVpaEntry } from './MobileToVpaEntry';
import { PayeeDetailsDataStore } from './PayeeDetailsDataStore';
import type { PayeeDynamicDetails } from './PayeeDynamicDetails';
import type { PayeeStaticDetails } from './PayeeStaticDetails';
import { writeRecentContact } from './RecentPayeesSlice';

type PhoneRequest = DataSyncRequest<'KVUPI__PHONE_TO_VPA'>;
type PhoneAnswer = DataSyncResponse<'KVUPI__PHONE_TO_VPA'>;

const loadRows = () => import('./payeeRows');

const numbers = createKeyedStore<MobileToVpaEntry>({
  keyOf: ({ mobile }) => mobile,
  loadRows: async () => (await loadRows()).mobileToVpaRows,
  failureEvent: 'MOBILE_TO_VPA_DB_FAILURE',
  writeFailure: 'Failed to Write DB Entry',
});

/** The entries that are in memory. */
export const MobileToVpaCacheMap = {
  readVpaForMobile: numbers.memory.read,
  clearCacheMap: numbers.memory.clear,
  readRecentlyUsedContacts: (count?: number) => readRanked('lastUsedAt', count),
  readFrequentlyUsedContacts: (count?: number) => readRanked('usedFrequency', count),
};

/** Returns the entries with the highest first, or undefined if there are none in memory. */
function readRanked(
  rank: 'lastUsedAt' | 'usedFrequency',
  count?: number,
): MobileToVpaEntry[] | undefined {
  const entries = numbers.memory.readAll();
  if (entries.length === 0) {
    return undefined;
  }
  entries.sort((one, other) => (other[rank] ?? 0) - (one[rank] ?? 0));
  return count ? entries.slice(0, count) : entries;
}

/** Reads the table of all numbers. */
export const MobileToVpaRepository = {
  allMobileToVPAs: (): Promise<MobileToVpaEntry[]> =>
    database.read(async (db) => (await loadRows()).mobileToVpaRows.select(db)),

  readMobileFromVpa(vpa: string): Promise<MobileToVpaEntry | undefined> {
    const found = database.read(
      async (db) => (await (await loadRows()).selectMobilesOf(db, vpa))[0],
    );
    return orReport(found, 'MOBILE_TO_VPA_DB_FAILURE', { customMsg: 'Failed to Read From DB' }, [
      'Relic',
    ]);
  },

  /** Returns the numbers that were paid last. Numbers without a known name are left out. */
  async returnRecentlyUsedContacts(count = 20): Promise<{ mobile: string; name: string }[]> {
    const used = await database.read(async (db) => (await loadRows()).selectUsedMobiles(db, count));
    return PayeeDetailsDataStore.returnNamesForVPAs(used);
  },
};

/**
 * Stores the VPA that the server has found for a mobile number. Reads expect the number in ten
 * digits. They return a VPA even if it is stale.
 */
export const MobileToVpaDataStore = {
  readVpaForMobile: (mobile: string) => numbers.read(mobile),

  async readAllVpaDetailsByMobileNumber(mobile: string) {
    const entry = await numbers.read(mobile);
    return entry && PayeeDetailsDataStore.readPayeeDetailsCombined(entry.vpa);
  },

  async readStaticVpaDetailsByMobileNumber(
    mobile: string,
  ): Promise<PayeeStaticDetails | undefined> {
    const entry = await numbers.read(mobile);
    return entry && PayeeDetailsDataStore.readStaticPayeeDetails(entry.vpa);
  },

  async readDynamicVpaDetailsByMobileNumber(
    mobile: string,
    onlyFresh = false,
  ): Promise<PayeeDynamicDetails | undefined> {
    const entry = await numbers.read(mobile);
    return entry && PayeeDetailsDataStore.readDynamicPayeeDetails(entry.vpa, onlyFresh);
  },

  /** Returns the request that is due for a number, or an empty list. */
  async mobileToVpaDataSyncRequest(
    mobileNumber: string,
    isNeeded: boolean,
  ): Promise<PhoneRequest[]> {
    const requests = requestFor(mobileNumber, isNeeded, await numbers.read(mobileNumber));
    reportDataSync('MOBILE_TO_VPA_DATA_SYNC_INIT', { shouldSync: requests.length > 0 });
    return requests;
  },

  /** Creates requests for numbers that the phone doesn't know yet. */
  mobileToVpaBatchSyncRequest(mobileNumbers: readonly string[]): PhoneRequest[] {
    reportDataSync('SEND_MONEY_SUGGESTED_CONTACTS_BACKFILL_INIT', {
      shouldSync: true,
      mobileNumber: mobileNumbers.length,
    });
    return mobileNumbers.map((mobileNumber) => ({ type: 'KVUPI__PHONE_TO_VPA', mobileNumber }));
  },

  async writeVpaForMobile(
    answer: PhoneAnswer,
    time = now(),
    isUsed = false,
    contactName?: string,
  ): Promise<void> {
    const { digest, dataSyncStatus, hasDataChanged } = answer;
    const vpa = textOrNone(answer.vpa);
    const given = textOf(answer.mobile);
    if (!dataSyncStatus || !given || !vpa) {
      return;
    }
    const mobile = tenDigitsOf(given) ?? given;
    if (!hasDataChanged || !digest) {
      await numbers.change(mobile, { lastUpdatedAt: time });
      return;
    }
    const lastUsedAt = isUsed ? time : undefined;
    const entry = { ...syncStateOf(answer, time), mobile, vpa, lastUsedAt };
    if (isUsed) {
      suggest(entry, contactName);
    }
    await numbers.write(entry);
  },

  /** Stores the answers. The first one becomes the newest of the suggested contacts. */
  async batchWriteMobileToVpaForBackfill(answers: readonly PhoneAnswer[]): Promise<void> {
    const start = now();
    await Promise.all(
      [...answers].reverse().map((answer, index) => {
        const name = findContact(textOf(answer.mobile))?.name || textOrNone(answer.name);
        return MobileToVpaDataStore.writeVpaForMobile(answer, start + index * 1000, true, name);
      }),
    );
  },

  /** Stores the new VPA of a number. The next request asks the server about its owner. */
  changeVpa: (mobile: string, vpa: string) =>
    numbers.change(tenDigitsOf(mobile) ?? mobile, { vpa, lastUpdatedAt: 0 }),

  /** To be called when the user has paid to this number. */
  async updateLastUsedAt(mobile: string, time = now(), contactName?: string): Promise<void> {
    unawaited(() => MobileToVpaDataStore.readContactInfoAndDispatch(mobile, time, contactName));
    await numbers.change(mobile, { lastUsedAt: time }, 'Failed to write last used at');
  },

  /** Adds a number to the suggested contacts if its VPA is known. */
  async readContactInfoAndDispatch(
    mobile: string,
    lastUsedAt: number,
    contactName?: string,
  ): Promise<void> {
    const hasUserLeft = watchForReset();
    const entry = await numbers.read(mobile);
    if (entry && !hasUserLeft()) {
      suggest({ ...entry, lastUsedAt }, contactName);
    }
  },
};

function requestFor(
  mobileNumber: string,
  isNeeded: boolean,
  held?: MobileToVpaEntry,
): PhoneRequest[] {
  const type = 'KVUPI__PHONE_TO_VPA';
  if (!held) {
    return [{ type, mobileNumber }];
  }
  const { shouldSync, shouldSyncMandatory } = GetDataSyncRequestStates(held);
  const mandatory = isNeeded && shouldSyncMandatory;
  return shouldSync ? [{ type, mobileNumber, digest: held.digest, mandatory }] : [];
}

function suggest(dataEntry: MobileToVpaEntry, contactName?: string): void {
  const suggestedContactsMaxCount = fetchSuggestedContactsCountToDisplay().maxCount;
  dispatch(writeRecentContact({ dataEntry, contactName, suggestedContactsMaxCount }));
}
