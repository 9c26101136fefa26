import '@/app/features';
import { act, renderHook } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { Provider } from 'react-redux';
import { store } from '@/app/store';
import { handleDataSyncResponse } from '@/db/dataSyncWriters';
import { logoutRoutineCleanup } from '@/entry/logout/logoutRoutineCleanup';
import { PayerAccountsDataStore } from '@/money/accounts/PayerAccountsDataStore';
import { phone } from '@/native/simulated/phone';
import { getBankDetailsGlobal } from '@/npci/CLContextSlice';
import { setChance } from '@/platform/chance';
import { updateInternetConnection } from '@/platform/device/DeviceInfoSlice';
import { isRepairing, loadAccounts } from './payerAccounts';
import { useFetchBankDetails } from './usePayerAccounts';

const LASTING = 'KVUPI__PAYER_ACCOUNT_STATIC';
const CHANGING = 'KVUPI__PAYER_ACCOUNT_DYNAMIC';

/** Calls that the test has yet to answer. */
const calls: { types: string[]; end: (response: Response | Error) => void }[] = [];
globalThis.fetch = (_, init) => {
  const { dataSyncRequests } = JSON.parse(init?.body as string) as {
    dataSyncRequests: { type: string }[];
  };
  const types = dataSyncRequests.map((request) => {
    expect(Object.keys(request)).toEqual(['type']);
    return request.type;
  });
  return new Promise((resolve, reject) => {
    calls.push({ types, end: (one) => (one instanceof Error ? reject(one) : resolve(one)) });
  });
};

const inStore = {
  wrapper: ({ children }: PropsWithChildren) => <Provider store={store}>{children}</Provider>,
};

let time = 0;
let restoreChance: () => void;
beforeEach(async () => {
  time = 1000;
  restoreChance = setChance({ now: () => time });
  await phone.reset();
  await logoutRoutineCleanup();
  calls.length = 0;
});
afterEach(() => restoreChance());

/** "B1 B2!": two accounts, the second at a bank that is down. */
const half = (type: typeof LASTING | typeof CHANGING, accounts: string) => ({
  type,
  bankAccounts: accounts.split(' ').map((account) => ({
    bankAccountUniqueId: account.slice(0, 2),
    digest: account,
    dataSyncStatus: true,
    softTTL: type === CHANGING ? 10 : 1000,
    hardTTL: 2000,
    ...(type === CHANGING && { bankStatus: account.endsWith('!') ? 'LOW_SUCCESS_RATE' : 'UP' }),
  })),
});
const hold = async (lasting: string, changing: string) => {
  await handleDataSyncResponse(half(LASTING, lasting) as never);
  await handleDataSyncResponse(half(CHANGING, changing) as never);
};
const rest = () => act(async () => new Promise((resolve) => setTimeout(resolve, 30)));
const answer = async (call: number, ...dataSyncResponses: object[]) => {
  calls[call]?.end(
    new Response(JSON.stringify({ RESPONSE: { actionSuccess: true, dataSyncResponses } })),
  );
  await rest();
};
const loseCalls = async () => {
  calls.splice(0).forEach(({ end }) => end(new Error('no network')));
  await rest();
};
const published = () =>
  getBankDetailsGlobal(store.getState())
    ?.map(
      ({ bankAccountUniqueId, bankStatus }) =>
        `${bankAccountUniqueId}${bankStatus === 'UP' ? '' : '!'}`,
    )
    .join(' ');
const storedIds = async () => {
  const { staticData } = await PayerAccountsDataStore.readPayerAccountsCombinedData();
  return staticData?.map(({ bankAccountUniqueId }) => bankAccountUniqueId).join(' ');
};
const mismatches = () =>
  phone.events
    .filter(
      ({ service, name }) => service === 'NewRelicAgent' && name === 'BANK_ACCOUNT_DATA_MISMATCH',
    )
    .map(({ attributes }) => [
      attributes?.numAccountsWithStaticData,
      attributes?.numAccountsWithDynamicData,
    ]);

test('a new phone asks for everything, and has nothing until the answer', async () => {
  const { result } = await renderHook(() => useFetchBankDetails(), inStore);
  await rest();
  expect(calls.map(({ types }) => types)).toEqual([[LASTING, CHANGING]]);
  expect(mismatches()).toEqual([[undefined, undefined]]);
  expect([result.current.isLoading, published()]).toEqual([true, undefined]);
  await answer(0, half(LASTING, 'B1 B2'), half(CHANGING, 'B2 B1!'));
  expect([result.current.isLoading, published()]).toEqual([false, 'B2 B1!']);
  expect(await storedIds()).toBe('B1 B2');
});

test('halves that don’t fit together change nothing until they are repaired', async () => {
  await hold('B1 B2', 'B1 B2');
  await loadAccounts();
  await hold('B1 B2 B3', 'B1 B2');
  void loadAccounts();
  await rest();
  expect([mismatches(), published()]).toEqual([[[3, 2]], 'B1 B2']);
  // The half that the answer lacks, or has in no form that can be read, stays.
  await answer(0, { type: LASTING, bankAccounts: {} }, half(CHANGING, 'B1 B3'));
  expect(published()).toBe('B1 B3');
});

test('what is stale is shown at once and refreshed in its place', async () => {
  await hold('B1 B2', 'B1 B2');
  time += 11;
  void loadAccounts();
  await rest();
  expect([published(), isRepairing()]).toEqual(['B1 B2', false]);
  expect(calls.map(({ types }) => types)).toEqual([[CHANGING]]);
  await answer(0, half(CHANGING, 'B1!'));
  expect(published()).toBe('B1! B2');
});

test('of two screens, the late answer for the lower one takes nothing back', async () => {
  const { result } = await renderHook(
    () => [useFetchBankDetails(), useFetchBankDetails()],
    inStore,
  );
  await rest();
  await act(async () => result.current[1]?.fetchData(true));
  await rest();
  expect(calls).toHaveLength(2);
  await answer(1, half(LASTING, 'B1 B2'), half(CHANGING, 'B1 B2'));
  await answer(0, half(LASTING, 'B1'), half(CHANGING, 'B1!'));
  expect([published(), await storedIds()]).toEqual(['B1 B2', 'B1 B2']);
  expect(result.current.map(({ isLoading }) => isLoading)).toEqual([false, false]);
});

test('a lost call ends the loading, and the accounts stay', async () => {
  await hold('B1', 'B1');
  await loadAccounts();
  const { result } = await renderHook(() => useFetchBankDetails(), inStore);
  await act(async () => result.current.fetchData(true));
  await rest();
  expect(result.current.isLoading).toBe(true);
  while (result.current.isLoading) {
    await loseCalls();
  }
  expect(published()).toBe('B1');
});

test('accounts that could not be asked for without a connection come with it', async () => {
  store.dispatch(updateInternetConnection(false));
  const { result } = await renderHook(() => useFetchBankDetails(), inStore);
  await rest();
  while (result.current.isLoading) {
    await loseCalls();
  }
  await act(async () => store.dispatch(updateInternetConnection(true)));
  await rest();
  await answer(0, half(LASTING, 'B1'), half(CHANGING, 'B1'));
  expect(published()).toBe('B1');
});

test('the answer for a user who has left reaches nobody, and the next user doesn’t wait for it', async () => {
  void loadAccounts();
  await rest();
  await logoutRoutineCleanup();
  void loadAccounts();
  await rest();
  expect(calls).toHaveLength(2);
  await answer(0, half(LASTING, 'B1'), half(CHANGING, 'B1'));
  expect([published(), await storedIds()]).toEqual([undefined, undefined]);
  await answer(1, half(LASTING, 'B2'), half(CHANGING, 'B2'));
  expect(published()).toBe('B2');
});
