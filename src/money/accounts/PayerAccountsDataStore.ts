import { database } from '@/db/database';
import {
  createEntryCache,
  GetDataSyncRequestStates,
  orReport,
  reportDataSync,
  writeForUser,
  type EntryCache,
} from '@/db/syncedEntries';
import type { BankAccountDigest, DataSyncRequest, DataSyncType } from '@/network/wire/dataSync';
import { now } from '@/platform/chance';
import { errorText, listOf } from '@/platform/json';
import { hasData, mergeAccounts, type AccountEntry, type AccountItem } from './mergeAccounts';
import { dropAccountsOfRunningCalls } from './outdatedAccounts';
import {
  createDefaultPayerAccountDynamicDataToWrite,
  type PayerAccountDynamicEntry,
} from './PayerAccountDynamicEntry';
import type { AccountTable } from './PayerAccountRepository';
import {
  createDefaultPayerAccountStaticDataToWrite,
  type PayerAccountStaticEntry,
} from './PayerAccountStaticEntry';

const idOf = ({ bankAccountUniqueId }: { bankAccountUniqueId: string }) => bankAccountUniqueId;

/** The user's bank accounts in memory. Each cache holds either all rows of its table or none. */
export const PayerAccountCacheMap = {
  payerAccountStaticCacheMap: createEntryCache<PayerAccountStaticEntry>(idOf),
  payerAccountDynamicCacheMap: createEntryCache<PayerAccountDynamicEntry>(idOf),

  resetCacheMap(): void {
    PayerAccountCacheMap.payerAccountStaticCacheMap.clear();
    PayerAccountCacheMap.payerAccountDynamicCacheMap.clear();
  },
};

const staticHalf = createHalf('STATIC', {
  memory: PayerAccountCacheMap.payerAccountStaticCacheMap,
  loadTable: async () => (await import('./PayerAccountRepository')).PayerAccountRepository.STATIC,
  toEntry: createDefaultPayerAccountStaticDataToWrite,
  asksForAll: true,
  writeFailure: 'Failed to Write Entry to DB',
  clearFailure: 'Failed to Clear DB',
});

const dynamicHalf = createHalf('DYNAMIC', {
  memory: PayerAccountCacheMap.payerAccountDynamicCacheMap,
  loadTable: async () => (await import('./PayerAccountRepository')).PayerAccountRepository.DYNAMIC,
  toEntry: createDefaultPayerAccountDynamicDataToWrite,
  asksForAll: false,
  writeFailure: 'Failed to Write Record to DB',
  clearFailure: 'Failed to Delete DB',
});

/**
 * The bank accounts that the user pays from. Their data has two halves, which are updated from the
 * server separately: the static half rarely changes, and the dynamic half often does.
 */
export const PayerAccountsDataStore = {
  readStaticPayerAccounts: staticHalf.read,
  readDynamicPayerAccounts: dynamicHalf.read,
  async readPayerAccountsCombinedData() {
    const [staticData, dynamicData] = await Promise.all([staticHalf.read(), dynamicHalf.read()]);
    return { staticData, dynamicData };
  },

  /** The accounts of an answer, for callers that don't wait until they are stored. */
  getTransformedDataForStaticDataSyncResponse: staticHalf.entriesOf,
  getTransformedDataForDynamicDataSyncResponse: dynamicHalf.entriesOf,

  writePayerAccountDetailsStatic: staticHalf.write,
  writePayerAccountDetailsDynamic: dynamicHalf.write,

  prepareStaticAccountSyncRequest: staticHalf.prepareRequest,
  prepareDynamicAccountSyncRequest: dynamicHalf.prepareRequest,
  readPayerAccountsStaleStaticData: staticHalf.findStale,
  readPayerAccountsStaleDynamicData: dynamicHalf.findStale,

  clearStaticDataStore: staticHalf.clear,
  clearDynamicDataStore: dynamicHalf.clear,
};

/**
 * Returns the requests that bring the bank accounts up to date: for stale or missing data or, if
 * forced, for all of it. Other types get no request here, because their stores make their own.
 */
export async function dataSyncRequestHandler(
  types: readonly DataSyncType[],
  isForced?: boolean,
): Promise<DataSyncRequest[]> {
  const requests = await Promise.all(types.map(async (type) => preparations[type]?.(isForced)));
  return requests.filter((request) => request !== undefined);
}

const preparations: Partial<Record<DataSyncType, typeof staticHalf.prepareRequest>> = {
  KVUPI__PAYER_ACCOUNT_STATIC: staticHalf.prepareRequest,
  KVUPI__PAYER_ACCOUNT_DYNAMIC: dynamicHalf.prepareRequest,
};

/** The differences between the static and the dynamic half. */
interface HalfSetup<Item, Entry> {
  memory: EntryCache<Entry>;
  loadTable: () => Promise<AccountTable<Entry>>;
  toEntry: (item: Item, time: number) => Entry;
  /**
   * If true, a request names all accounts as soon as one is stale. If false, only the stale ones.
   */
  asksForAll: boolean;
  writeFailure: string;
  clearFailure: string;
}

interface PayerAccountStaleRequests {
  /** `undefined` if no accounts are stored. */
  bankAccountRequests?: BankAccountDigest[];
  mandatorySync: boolean;
}

function createHalf<Item extends AccountItem, Entry extends AccountEntry>(
  name: 'STATIC' | 'DYNAMIC',
  { memory, loadTable, toEntry, asksForAll, writeFailure, clearFailure }: HalfSetup<Item, Entry>,
) {
  const dbType = `PAYER_ACCOUNTS_${name}`;

  async function read(): Promise<Entry[] | undefined> {
    const entries = await memory.readAllThrough(async () => {
      const stored = database.read(async (db) => (await loadTable()).readAll(db));
      const customMsg = 'Failed to Read All records from DB';
      return (await orReport(stored, 'PAYER_ACCOUNTS_DB_FAILURE', { customMsg, dbType })) ?? [];
    });
    return entries.length > 0 ? entries : undefined;
  }

  function entriesOf(answer?: { bankAccounts?: readonly Item[] }): Entry[] | undefined {
    const time = now();
    const items = answer?.bankAccounts;
    return Array.isArray(items)
      ? listOf<Item>(items)
          .filter(hasData)
          .map((item) => toEntry(item, time))
      : undefined;
  }

  /** Stores the accounts of an answer, which names all that the user has. */
  async function write({ bankAccounts }: { bankAccounts?: readonly Item[] }): Promise<void> {
    if (!Array.isArray(bankAccounts)) {
      return;
    }
    try {
      await writeForUser(async (db) => {
        const table = await loadTable();
        const rows = await table.readAll(db);
        const entries = mergeAccounts(rows, listOf(bankAccounts), toEntry, now());
        reportDuplicates(table.name, rows);
        replaceInMemory(entries, rows);
        await table.replaceAll(db, entries);
      });
    } catch (error) {
      // Memory may hold accounts that the tables didn't get. Once it's empty, the tables are read
      // again.
      PayerAccountCacheMap.resetCacheMap();
      reportDataSync('PAYER_ACCOUNTS_DB_FAILURE', {
        error: errorText(error),
        customMsg: writeFailure,
        dbType,
      });
      throw error;
    }
  }

  /**
   * Replaces the accounts in memory. If an account is gone, its dynamic data leaves memory too, but
   * stays in its table until an answer with dynamic data comes.
   */
  function replaceInMemory(entries: readonly Entry[], before: readonly Entry[]): void {
    memory.clear();
    entries.forEach(memory.write);
    const ids = new Set(entries.map(idOf));
    before
      .map(idOf)
      .filter((id) => !ids.has(id))
      .forEach(PayerAccountCacheMap.payerAccountDynamicCacheMap.delete);
  }

  async function findStale(given?: readonly Entry[]): Promise<PayerAccountStaleRequests> {
    const entries = given ?? (await read());
    if (!entries) {
      return { mandatorySync: true };
    }
    const stale = entries.filter((entry) => GetDataSyncRequestStates(entry).shouldSync);
    const asked = asksForAll && stale.length > 0 ? entries : stale;
    return {
      bankAccountRequests: asked.map(({ bankAccountUniqueId, digest }) => ({
        bankAccountUniqueId,
        digest,
      })),
      mandatorySync: stale.some((entry) => GetDataSyncRequestStates(entry).shouldSyncMandatory),
    };
  }

  async function prepareRequest(isForced?: boolean): Promise<DataSyncRequest | undefined> {
    const type = `KVUPI__PAYER_ACCOUNT_${name}` as const;
    if (isForced) {
      return { type };
    }
    const { bankAccountRequests: bankAccounts, mandatorySync: mandatory } = await findStale();
    const numBankAccounts = bankAccounts?.length ?? 0;
    const shouldSync = mandatory || numBankAccounts > 0;
    reportDataSync(`PAYER_ACCOUNTS_${name}_DATA_SYNC_${shouldSync ? 'INIT' : 'NO_STALE'}`, {
      shouldSync,
      numBankAccounts,
    });
    return shouldSync ? { type, bankAccounts, mandatory } : undefined;
  }

  /**
   * Memory is emptied at once, and again when it's the turn of this write: an answer that was
   * written before may have filled it in the meantime.
   */
  async function clear(): Promise<void> {
    dropAccountsOfRunningCalls(`KVUPI__PAYER_ACCOUNT_${name}`);
    memory.clear();
    const cleared = writeForUser(async (db) => {
      memory.clear();
      await (await loadTable()).replaceAll(db, []);
    });
    await orReport(cleared, 'PAYER_ACCOUNTS_DB_FAILURE', { customMsg: clearFailure, dbType });
  }

  return { read, entriesOf, write, findStale, prepareRequest, clear };
}

function reportDuplicates(dbName: string, rows: readonly AccountEntry[]): void {
  const duplicateCount = rows.length - new Set(rows.map(idOf)).size;
  if (duplicateCount > 0) {
    reportDataSync('DB_DUPLICATE_ENTRIES', { dbName, duplicateCount });
  }
}
