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

/** The user's accounts. The server sends and the phone stores each of them in two parts. */
interface AccountParts {
  staticData: readonly PayerAccountStaticEntry[];
  dynamicData: readonly PayerAccountDynamicEntry[];
}

const none: AccountParts = { staticData: [], dynamicData: [] };

/** Kept here and not in a hook, because all open payment screens share one list in the state. */
let current = none;

/**
 * Puts the stored accounts into the state, and asks the server for those that are stale. All
 * accounts are fetched again if none are stored, if the stored parts don't match, or if `isForced`
 * is true.
 */
export async function loadAccounts(isForced = false): Promise<void> {
  if (isForced) {
    await refetchAll();
    return;
  }
  const hasUserLeft = watchForReset();
  const stored = await readStores();
  if (hasUserLeft()) {
    return;
  }
  if (doPartsMatch(stored)) {
    publish(stored);
    await refresh();
    return;
  }
  // The answer may contain only one of the parts, which then completes the stored one.
  current = stored;
  if (!isRefetching()) {
    await refetchAll(stored);
  }
}

const doPartsMatch = ({ staticData, dynamicData }: AccountParts): boolean =>
  staticData.length > 0 && staticData.length === dynamicData.length;

function publish(parts: AccountParts): void {
  current = parts;
  dispatch(setBankDetailsGlobal(mergeStaticAndDynamicData(parts.staticData, parts.dynamicData)));
}

/**
 * A store that doesn't answer in time counts as empty, because the server knows the accounts too.
 */
async function readStores(): Promise<AccountParts> {
  const before = answersTaken;
  await lastWrite;
  const { staticData, dynamicData } = await limitWait(
    PayerAccountsDataStore.readPayerAccountsCombinedData(),
  ).catch(() => ({ staticData: undefined, dynamicData: undefined }));
  return answersTaken === before
    ? { staticData: staticData ?? [], dynamicData: dynamicData ?? [] }
    : // An answer that came in the meantime is newer.
      current;
}

/** The call that fetches all accounts, while it runs. */
let refetching: Promise<unknown> | undefined;
const listeners = new Set<() => void>();

export const isRefetching = () => refetching !== undefined;

export function whenRefetchingChanges(listener: () => void): () => void {
  listeners.add(listener);
  return () => listeners.delete(listener);
}

function setRefetching(call: typeof refetching): void {
  refetching = call;
  listeners.forEach((listener) => listener());
}

async function refetchAll(mismatch?: AccountParts): Promise<void> {
  reportDataSync('BANK_ACCOUNT_DATA_MISMATCH', {
    numAccountsWithStaticData: mismatch?.staticData.length || undefined,
    numAccountsWithDynamicData: mismatch?.dynamicData.length || undefined,
  });
  const types = ['KVUPI__PAYER_ACCOUNT_STATIC', 'KVUPI__PAYER_ACCOUNT_DYNAMIC'] as const;
  // Remote settings may switch off the time-outs of calls.
  const call = limitWait(askServer(types, true), 30_000).catch(() => undefined);
  setRefetching(call);
  await call;
  if (refetching === call) {
    setRefetching(undefined);
  }
}

async function refresh(): Promise<void> {
  const [staleStatic, staleDynamic] = await Promise.all([
    PayerAccountsDataStore.readPayerAccountsStaleStaticData(current.staticData),
    PayerAccountsDataStore.readPayerAccountsStaleDynamicData(current.dynamicData),
  ]);
  const types: DataSyncType[] = [];
  if (staleStatic.bankAccountRequests?.length || staleStatic.mandatorySync) {
    types.push('KVUPI__PAYER_ACCOUNT_STATIC');
  }
  if (staleDynamic.bankAccountRequests?.length) {
    types.push('KVUPI__PAYER_ACCOUNT_DYNAMIC');
  }
  // A call that fetches all accounts includes the stale ones.
  if (types.length > 0 && !isRefetching()) {
    await askServer(types, false);
    if (hasNewAccount(current)) {
      await askServer(['KVUPI__PAYER_ACCOUNT_STATIC'], false);
    }
  }
}

/** An account that was linked a moment ago first comes with the dynamic data, which expires sooner. */
const hasNewAccount = ({ staticData, dynamicData }: AccountParts): boolean =>
  dynamicData.some(
    ({ bankAccountUniqueId: id }) =>
      !staticData.some(({ bankAccountUniqueId }) => bankAccountUniqueId === id),
  );

let lastRequest = 0;
/** For each type of data, the newest request whose answer has been used. */
const newest = new Map<DataSyncType, number>();
let answersTaken = 0;
/** Settles once the last answer has been stored. */
let lastWrite: Promise<unknown> = Promise.resolve();

/**
 * Stores the answer itself, instead of leaving that to the network layer: the answer to an older
 * request must not replace the answer to a newer one.
 */
async function askServer(types: readonly DataSyncType[], isComplete: boolean): Promise<void> {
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
  lastWrite = limitWait(asyncHandleDataSyncResponses(responses, dataSyncRequests)).catch(
    () => undefined,
  );
  publish(withAnswer(current, responses, isComplete));
}

/** A complete answer replaces whole parts. Any other replaces only the accounts that it names. */
function withAnswer(
  { staticData, dynamicData }: AccountParts,
  responses: readonly DataSyncResponse[],
  isComplete: boolean,
): AccountParts {
  const {
    getTransformedDataForStaticDataSyncResponse: readStatic,
    getTransformedDataForDynamicDataSyncResponse: readDynamic,
  } = PayerAccountsDataStore;
  const staticAnswer = responses.find((one) => one.type === 'KVUPI__PAYER_ACCOUNT_STATIC');
  const dynamicAnswer = responses.find((one) => one.type === 'KVUPI__PAYER_ACCOUNT_DYNAMIC');
  return {
    staticData: withEntries(staticData, readStatic(staticAnswer), isComplete),
    dynamicData: withEntries(dynamicData, readDynamic(dynamicAnswer), isComplete),
  };
}

/** Refreshed accounts keep their places, and new ones come last. */
function withEntries<Entry extends { bankAccountUniqueId: string }>(
  before: readonly Entry[],
  entries: readonly Entry[] | undefined,
  isComplete: boolean,
): readonly Entry[] {
  if (!entries || isComplete) {
    return entries ?? before;
  }
  const all = [...before, ...entries];
  return [...new Map(all.map((entry) => [entry.bankAccountUniqueId, entry])).values()];
}

whenUserLeaves(() => {
  current = none;
  // The next user must not wait for a call that was made for this one.
  setRefetching(undefined);
});
