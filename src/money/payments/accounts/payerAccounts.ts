import { asyncHandleDataSyncResponses } from '@/db/dataSyncWriters';
import { reportDataSync } from '@/db/syncedEntries';
import type { PayerAccountDynamicEntry } from '@/money/accounts/PayerAccountDynamicEntry';
import {
  dataSyncRequestHandler,
  PayerAccountsDataStore,
} from '@/money/accounts/PayerAccountsDataStore';
import type { PayerAccountStaticEntry } from '@/money/accounts/PayerAccountStaticEntry';
import { Aapi, whenSettled } from '@/network/client/Aapi';
import { dataSyncResponsesIn } from '@/network/routing/answeredCall';
import type { DataSyncResponse, DataSyncType } from '@/network/wire/dataSync';
import { setBankDetailsGlobal } from '@/npci/CLContextSlice';
import { limitWait } from '@/platform/async';
import { dispatch } from '@/platform/storeRef';
import { watchForReset } from '@/session/session';
import { whenUserLeaves } from '@/session/userLeaves';
import { mergeStaticAndDynamicData } from './ranking';

/** The lasting and the changing half of the user's accounts. */
interface Halves {
  lasting: readonly PayerAccountStaticEntry[];
  changing: readonly PayerAccountDynamicEntry[];
}

const none: Halves = { lasting: [], changing: [] };

/** Several payment screens may be open, and all read the one list in the state: so it is loaded here. */
let held = none;

/**
 * Publishes what the stores hold, and has the server refresh what is stale of it. Halves that don't
 * fit together are fetched anew; so is everything when forced.
 */
export async function loadAccounts(isForced = false): Promise<void> {
  if (isForced) {
    await repair();
    return;
  }
  const hasUserLeft = watchForReset();
  const found = await readStores();
  if (hasUserLeft()) {
    return;
  }
  if (fitTogether(found)) {
    publish(found);
    await refresh();
    return;
  }
  // The answer may bring one half alone.
  held = found;
  if (!isRepairing()) {
    await repair(found);
  }
}

const fitTogether = ({ lasting, changing }: Halves): boolean =>
  lasting.length > 0 && lasting.length === changing.length;

function publish(halves: Halves): void {
  held = halves;
  dispatch(setBankDetailsGlobal(mergeStaticAndDynamicData(held.lasting, held.changing)));
}

/** Stores that stay silent count as empty ones: the server knows the accounts, too. */
async function readStores(): Promise<Halves> {
  const before = answersTaken;
  await stored;
  const { staticData, dynamicData } = await limitWait(
    PayerAccountsDataStore.readPayerAccountsCombinedData(),
  ).catch(() => ({ staticData: undefined, dynamicData: undefined }));
  return answersTaken === before
    ? { lasting: staticData ?? [], changing: dynamicData ?? [] }
    : // An answer that came meanwhile is newer.
      held;
}

/** The last call that fetches everything, while it runs. */
let repairing: Promise<unknown> | undefined;
const listeners = new Set<() => void>();

export const isRepairing = () => repairing !== undefined;

export function whenRepairChanges(listener: () => void): () => void {
  listeners.add(listener);
  return () => listeners.delete(listener);
}

function setRepairing(call: typeof repairing): void {
  repairing = call;
  listeners.forEach((listener) => listener());
}

async function repair(found?: Halves): Promise<void> {
  reportDataSync('BANK_ACCOUNT_DATA_MISMATCH', {
    numAccountsWithStaticData: found?.lasting.length || undefined,
    numAccountsWithDynamicData: found?.changing.length || undefined,
  });
  const types = ['KVUPI__PAYER_ACCOUNT_STATIC', 'KVUPI__PAYER_ACCOUNT_DYNAMIC'] as const;
  // The settings may leave calls without a time-out.
  const call = limitWait(askServer(types, true), 30_000).catch(() => undefined);
  setRepairing(call);
  await call;
  if (repairing === call) {
    setRepairing(undefined);
  }
}

async function refresh(): Promise<void> {
  const [lasting, changing] = await Promise.all([
    PayerAccountsDataStore.readPayerAccountsStaleStaticData(held.lasting),
    PayerAccountsDataStore.readPayerAccountsStaleDynamicData(held.changing),
  ]);
  const types: DataSyncType[] = [];
  if (lasting.bankAccountRequests?.length || lasting.mandatorySync) {
    types.push('KVUPI__PAYER_ACCOUNT_STATIC');
  }
  if (changing.bankAccountRequests?.length) {
    types.push('KVUPI__PAYER_ACCOUNT_DYNAMIC');
  }
  // A repair brings all of it.
  if (types.length > 0 && !isRepairing()) {
    await askServer(types, false);
  }
}

let lastRequest = 0;
/** The newest request of which an answer has been taken, by type. */
const newest = new Map<DataSyncType, number>();
let answersTaken = 0;
/** Settles once the last answer is in the stores. */
let stored: Promise<unknown> = Promise.resolve();

/**
 * The answer goes to the stores from here and not beside the call: one to an older request must not
 * replace that to a newer one there either.
 */
async function askServer(types: readonly DataSyncType[], isWhole: boolean): Promise<void> {
  lastRequest += 1;
  const request = lastRequest;
  const hasUserLeft = watchForReset();
  const dataSyncRequests = await dataSyncRequestHandler(types, true);
  const { initiate, select } = Aapi.endpoints.apiCall;
  const actionRequestContext = { type: 'SYNC_DATA_REQUEST' };
  const payload = { actionRequestContext, dataSyncRequests };
  const call = dispatch(initiate({ payload, suppressTimeoutError: true }));
  const answer = (await whenSettled(call, select)).data?.RESPONSE;
  const responses = ((answer?.actionSuccess && dataSyncResponsesIn(answer)) || []).filter(
    ({ type }) => request > (newest.get(type) ?? 0),
  );
  if (hasUserLeft() || responses.length === 0) {
    return;
  }
  responses.forEach(({ type }) => newest.set(type, request));
  answersTaken += 1;
  stored = limitWait(asyncHandleDataSyncResponses(responses, dataSyncRequests)).catch(
    () => undefined,
  );
  publish(halvesAfter(held, responses, isWhole));
}

/** A whole answer replaces the halves that it has, any other only the accounts that it names. */
function halvesAfter(
  { lasting, changing }: Halves,
  responses: readonly DataSyncResponse[],
  isWhole: boolean,
): Halves {
  const {
    getTransformedDataForStaticDataSyncResponse: readLasting,
    getTransformedDataForDynamicDataSyncResponse: readChanging,
  } = PayerAccountsDataStore;
  const lastingAnswer = responses.find((one) => one.type === 'KVUPI__PAYER_ACCOUNT_STATIC');
  const changingAnswer = responses.find((one) => one.type === 'KVUPI__PAYER_ACCOUNT_DYNAMIC');
  return {
    lasting: halfAfter(lasting, readLasting(lastingAnswer), isWhole),
    changing: halfAfter(changing, readChanging(changingAnswer), isWhole),
  };
}

/** Refreshed accounts keep their places, new ones come last. */
function halfAfter<Entry extends { bankAccountUniqueId: string }>(
  before: readonly Entry[],
  entries: readonly Entry[] | undefined,
  isWhole: boolean,
): readonly Entry[] {
  if (!entries || isWhole) {
    return entries ?? before;
  }
  const all = [...before, ...entries];
  return [...new Map(all.map((entry) => [entry.bankAccountUniqueId, entry])).values()];
}

whenUserLeaves(() => {
  held = none;
  // What is still on its way is for nobody, and the next user must not wait for it.
  setRepairing(undefined);
});
