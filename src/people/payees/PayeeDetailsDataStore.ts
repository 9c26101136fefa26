import {
  GetDataSyncRequestStates,
  orReport,
  reportDataSync,
  writeForUser,
} from '@/db/syncedEntries';
import type { DataSyncRequest, DataSyncResponse } from '@/network/wire/dataSync';
import type { AnalyticsSink } from '@/platform/analytics/EventManager';
import { unawaited } from '@/platform/async';
import { now } from '@/platform/chance';
import { textOrNone } from '@/platform/json';
import { fetchSuggestedVpasCountToDisplay } from '@/platform/remoteConfig/getters';
import { dispatch } from '@/platform/storeRef';
import { watchForReset } from '@/session/session';
import { createKeyedStore } from './keyedStore';
import { toPayeeDynamicDetails, type PayeeDynamicDetails } from './PayeeDynamicDetails';
import type { KeyedRows } from './payeeRows';
import { toPayeeStaticDetails, type PayeeStaticDetails } from './PayeeStaticDetails';
import { writeRecentPayee, type RecentPayeeEntry } from './RecentPayeesSlice';

type PayeeRequest = DataSyncRequest<'KVUPI__PAYEE_DETAILS_STATIC' | 'KVUPI__PAYEE_DETAILS_DYNAMIC'>;
type StaticAnswer = DataSyncResponse<'KVUPI__PAYEE_DETAILS_STATIC'>;
type DynamicAnswer = DataSyncResponse<'KVUPI__PAYEE_DETAILS_DYNAMIC'>;

const statics = createHalf<PayeeStaticDetails>('STATIC', {
  loadRows: async () => (await import('./payeeRows')).payeeStaticRows,
  writeFailure: 'Failed to Write Entry to DB',
  successSinks: ['Vurorov', 'Relic'],
});

const dynamics = createHalf<PayeeDynamicDetails>('DYNAMIC', {
  loadRows: async () => (await import('./payeeRows')).payeeDynamicRows,
  writeFailure: 'Failed to Write entry to DB',
  successSinks: ['Relic'],
});

export const PayeeDetailsCacheMap = {
  resetCacheMap(): void {
    statics.memory.clear();
    dynamics.memory.clear();
  },
};

/**
 * Stores what the app knows about payees, by their VPA. The details have a static and a dynamic
 * half, and the server keeps a version of each. Reads return details even if they are stale. The
 * callers send the requests that are due together with a call of their own.
 */
export const PayeeDetailsDataStore = {
  async readStaticPayeeDetails(
    vpa: string,
    isUsedNow = false,
  ): Promise<PayeeStaticDetails | undefined> {
    const hasUserLeft = watchForReset();
    const details = await statics.read(vpa);
    if (details && isUsedNow && !hasUserLeft()) {
      unawaited(() => PayeeDetailsDataStore.updateLastUsedAt(vpa));
    }
    return details;
  },

  /** With `onlyFresh`, details that must not be used without asking the server count as missing. */
  readDynamicPayeeDetails(
    vpa: string,
    onlyFresh = false,
  ): Promise<PayeeDynamicDetails | undefined> {
    const isFresh = (details: PayeeDynamicDetails) =>
      !GetDataSyncRequestStates(details).shouldSyncMandatory;
    return dynamics.read(vpa, onlyFresh ? isFresh : undefined);
  },

  async readPayeeDetailsCombined(vpa: string, isUsedNow = false) {
    const [staticData, dynamicData] = await Promise.all([
      PayeeDetailsDataStore.readStaticPayeeDetails(vpa, isUsedNow),
      PayeeDetailsDataStore.readDynamicPayeeDetails(vpa),
    ]);
    return { staticData, dynamicData };
  },

  /**
   * Finds the owner's name for each number, in the phone book or else in the payee's details.
   * Numbers without a name are left out.
   */
  async returnNamesForVPAs(
    payees: readonly { vpa: string; mobile: string; contactName?: string }[],
  ): Promise<{ mobile: string; name: string }[]> {
    const named = await Promise.all(
      payees.map(async ({ vpa, mobile, contactName }) => {
        const name = contactName || (await statics.read(vpa))?.name;
        return name === undefined ? [] : [{ mobile, name }];
      }),
    );
    return named.flat();
  },

  /** To be called when the user has paid this payee. */
  async updateLastUsedAt(vpa: string, time?: number, contactName?: string): Promise<void> {
    const lastUsedAt = time || now();
    unawaited(() =>
      PayeeDetailsDataStore.readPayeeDetailsAndDispatch(vpa, lastUsedAt, contactName),
    );
    statics.memory.change(vpa, { lastUsedAt });
    dynamics.memory.change(vpa, { lastUsedAt });
    const written = writeForUser(async (db) => {
      await (await dynamics.loadRows()).change(db, vpa, { lastUsedAt });
      await (await statics.loadRows()).change(db, vpa, { lastUsedAt });
    });
    await orReport(written, 'PAYEE_DETAILS_DB_FAILURE', {
      customMsg: 'Failed to Write Last Used At',
      dbType: 'PAYEE_DETAILS_STATIC',
    });
  },

  /** Adds a payee to the recent ones if their details are known. */
  async readPayeeDetailsAndDispatch(
    vpa: string,
    lastUsedAt: number,
    contactName?: string,
  ): Promise<void> {
    const hasUserLeft = watchForReset();
    const details = await statics.read(vpa);
    if (details && !hasUserLeft()) {
      rememberAsRecent({ ...details, lastUsedAt }, contactName);
    }
  },

  getTransformedDataForStaticDataSyncResponse: (answer: StaticAnswer) =>
    answer.dataSyncStatus && answer.digest ? toPayeeStaticDetails(answer, now()) : undefined,

  getTransformedDataForDynamicDataSyncResponse: (answer: DynamicAnswer) =>
    answer.dataSyncStatus && answer.digest
      ? toPayeeDynamicDetails(answer, now(), now())
      : undefined,

  async writePayeeDetailsStatic(answer: StaticAnswer, time = now(), isUsed = false): Promise<void> {
    const meaning = readStaticAnswer(answer);
    const details = toPayeeStaticDetails(answer, time, isUsed ? time : undefined);
    if (meaning === 'CHANGED' && isUsed) {
      rememberAsRecent(details);
    }
    await statics.take(meaning, details, time);
  },

  async writePayeeDetailsDynamic(
    answer: DynamicAnswer,
    time = now(),
    isUsed = false,
  ): Promise<void> {
    const details = toPayeeDynamicDetails(answer, time, isUsed ? time : undefined);
    await dynamics.take(readDynamicAnswer(answer), details, now());
  },

  /** Stores the answers. The first one becomes the newest of the recent payees. */
  async batchWritePayeeDetailsStaticForBackfill(answers: readonly StaticAnswer[]): Promise<void> {
    const start = now();
    await Promise.all(
      [...answers]
        .reverse()
        .map((answer, index) =>
          PayeeDetailsDataStore.writePayeeDetailsStatic(answer, start + index * 1000, true),
        ),
    );
  },

  async batchWritePayeeDetailsDynamicForBackfill(answers: readonly DynamicAnswer[]): Promise<void> {
    const start = now();
    await Promise.all(
      answers.map((answer, index) =>
        PayeeDetailsDataStore.writePayeeDetailsDynamic(
          answer,
          start + (answers.length - index) * 1000,
          true,
        ),
      ),
    );
  },

  /** Returns the requests that are due for a payee. A half is due if it is missing or stale. */
  async prepareDataSyncRequests(vpa: string, isNeeded: boolean): Promise<PayeeRequest[]> {
    const requests = await Promise.all([
      statics.createRequest(vpa, isNeeded),
      dynamics.createRequest(vpa, isNeeded),
    ]);
    return requests.filter((request) => request !== undefined);
  },

  /** Creates requests for both halves of payees whom the phone doesn't know yet. */
  prepareBatchDataSyncRequests(vpas: readonly string[]): PayeeRequest[] {
    const requests = vpas.flatMap((paymentAddress): PayeeRequest[] => [
      { type: 'KVUPI__PAYEE_DETAILS_STATIC', paymentAddress },
      { type: 'KVUPI__PAYEE_DETAILS_DYNAMIC', paymentAddress },
    ]);
    reportDataSync('HOMEPAGE_SUGGESTED_CONTACTS_BACKFILL_INIT', {
      syncRequestSize: requests.length,
    });
    return requests;
  },

  async deletePayeeDetails(vpa: string): Promise<void> {
    statics.memory.delete(vpa);
    dynamics.memory.delete(vpa);
    const written = writeForUser(async (db) => {
      await (await statics.loadRows()).delete(db, vpa);
      await (await dynamics.loadRows()).delete(db, vpa);
    });
    await orReport(written, 'PAYEE_DETAILS_DB_FAILURE', {
      customMsg: 'Failed to Delete Entry From DB',
    });
  },
};

function rememberAsRecent(dataEntry: RecentPayeeEntry, contactName?: string): void {
  const recentPayeesMaxCount = fetchSuggestedVpasCountToDisplay().maxCount;
  dispatch(writeRecentPayee({ dataEntry, contactName, recentPayeesMaxCount }));
}

/** The meaning of an answer for the stored details. If it is `undefined`, the answer is ignored. */
type Meaning = 'FORGET' | 'CHANGED' | 'CURRENT' | 'FAILED' | undefined;

function readStaticAnswer(answer: StaticAnswer): Meaning {
  if (answer.invalidate) {
    return 'FORGET';
  }
  if (!answer.dataSyncStatus) {
    return 'FAILED';
  }
  if (!textOrNone(answer.vpa)) {
    return undefined;
  }
  return answer.hasDataChanged && answer.digest ? 'CHANGED' : 'CURRENT';
}

/** This is stricter than for the static half: an answer without a digest counts as a failure. */
function readDynamicAnswer(answer: DynamicAnswer): Meaning {
  if (answer.dataSyncStatus && answer.invalidate) {
    return 'FORGET';
  }
  if (!answer.dataSyncStatus || !answer.digest || !textOrNone(answer.vpa)) {
    return 'FAILED';
  }
  return answer.hasDataChanged ? 'CHANGED' : 'CURRENT';
}

interface HalfSetup<Details> {
  loadRows: () => Promise<KeyedRows<Details>>;
  writeFailure: string;
  successSinks: readonly AnalyticsSink[];
}

function createHalf<Details extends PayeeStaticDetails | PayeeDynamicDetails>(
  name: 'STATIC' | 'DYNAMIC',
  { loadRows, writeFailure, successSinks }: HalfSetup<Details>,
) {
  const store = createKeyedStore<Details>({
    keyOf: ({ vpa }) => vpa,
    loadRows,
    failureEvent: 'PAYEE_DETAILS_DB_FAILURE',
    dbType: `PAYEE_DETAILS_${name}`,
    writeFailure,
  });

  /** Restarts the lifetimes of the details, because the server says that they are still right. */
  const confirm = (vpa: string, lastUpdatedAt: number) =>
    store.change(vpa, { lastUpdatedAt } as Partial<Details>, 'Failed to Update Last Used at');

  /** Reports what the server has answered, and stores it. */
  async function take(meaning: Meaning, details: Details, confirmedAt: number): Promise<void> {
    const paymentAddress = details.vpa;
    switch (meaning) {
      case 'FORGET':
        reportDataSync('PAYEE_DETAILS_INVALIDATE', {
          paymentAddress,
          invalidate: true,
          dataSyncStatus: true,
        });
        await PayeeDetailsDataStore.deletePayeeDetails(paymentAddress);
        break;
      case 'CHANGED':
      case 'CURRENT': {
        const hasDataChanged = meaning === 'CHANGED';
        reportDataSync(
          `PAYEE_DETAILS_${name}_DATA_SYNC_SUCCESS`,
          { paymentAddress, dataSyncStatus: true, hasDataChanged },
          successSinks,
        );
        await (hasDataChanged ? store.write(details) : confirm(paymentAddress, confirmedAt));
        break;
      }
      case 'FAILED':
        reportDataSync(`PAYEE_DETAILS_${name}_DATA_SYNC_FAILURE`, {
          paymentAddress,
          dataSyncStatus: false,
          hasDataChanged: false,
        });
        break;
      case undefined:
        break;
    }
  }

  /** Returns the request for this half, or undefined if none is due. */
  async function createRequest(vpa: string, isNeeded: boolean) {
    const held = await store.read(vpa);
    const digest = held?.digest || undefined;
    const { shouldSync, shouldSyncMandatory } =
      held && digest
        ? GetDataSyncRequestStates(held)
        : { shouldSync: true, shouldSyncMandatory: true };
    reportDataSync(`PAYEE_DETAILS_${name}_DATA_SYNC_INIT`, { paymentAddress: vpa, shouldSync }, [
      'Relic',
    ]);
    const type: PayeeRequest['type'] = `KVUPI__PAYEE_DETAILS_${name}`;
    const mandatory = isNeeded && shouldSyncMandatory;
    return shouldSync ? { type, paymentAddress: vpa, digest, mandatory } : undefined;
  }

  return { ...store, take, createRequest };
}
