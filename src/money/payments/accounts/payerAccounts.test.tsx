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
import { isRefetching, loadAccounts } from './payerAccounts';
import { useFetchBankDetails } from './usePayerAccounts';

const STATIC = 'KVUPI__PAYER_ACCOUNT_STATIC';
const DYNAMIC = 'KVUPI__PAYER_ACCOUNT_DYNAMIC';

/** The calls of the app. The test answers each by `end`. */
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

/** "B1 B2!" stands for two accounts, of which the second is at a bank that is down. */
const part = (type: typeof STATIC | typeof DYNAMIC, accounts: string) => ({
  type,
  bankAccounts: accounts.split(' ').map((account) => ({
    bankAccountUniqueId: account.slice(0, 2),
    digest: account,
    dataSyncStatus: true,
    softTTL: type === DYNAMIC ? 10 : 1000,
    hardTTL: 2000,
    ...(type === DYNAMIC && { bankStatus: account.endsWith('!') ? 'LOW_SUCCESS_RATE' : 'UP' }),
  })),
});
const storeAccounts = async (staticAccounts: string, dynamicAccounts: string) => {
  await handleDataSyncResponse(part(STATIC, staticAccounts) as never);
  await handleDataSyncResponse(part(DYNAMIC, dynamicAccounts) as never);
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

test('a new phone asks for all accounts and has none until the answer', async () => {
  const { result } = await renderHook(() => useFetchBankDetails(), inStore);
  await rest();
  expect(calls.map(({ types }) => types)).toEqual([[STATIC, DYNAMIC]]);
  expect(mismatches()).toEqual([[undefined, undefined]]);
  expect([result.current.isLoading, published()]).toEqual([true, undefined]);
  await answer(0, part(STATIC, 'B1 B2'), part(DYNAMIC, 'B2 B1!'));
  expect([result.current.isLoading, published()]).toEqual([false, 'B2 B1!']);
  expect(await storedIds()).toBe('B1 B2');
});

test('if the stored parts don’t match, the shown accounts stay until the server has sent new ones', async () => {
  await storeAccounts('B1 B2', 'B1 B2');
  await loadAccounts();
  await storeAccounts('B1 B2 B3', 'B1 B2');
  void loadAccounts();
  await rest();
  expect([mismatches(), published()]).toEqual([[[3, 2]], 'B1 B2']);
  // The stored part stays if the answer lacks it or can't be read.
  await answer(0, { type: STATIC, bankAccounts: {} }, part(DYNAMIC, 'B1 B3'));
  expect(published()).toBe('B1 B3');
});

test('stale accounts are shown at once and refreshed in their places', async () => {
  await storeAccounts('B1 B2', 'B1 B2');
  time += 11;
  void loadAccounts();
  await rest();
  expect([published(), isRefetching()]).toEqual(['B1 B2', false]);
  expect(calls.map(({ types }) => types)).toEqual([[DYNAMIC]]);
  await answer(0, part(DYNAMIC, 'B1!'));
  expect(published()).toBe('B1! B2');
});

test('an account that was linked a moment ago is added without a loader', async () => {
  await storeAccounts('B1', 'B1');
  time += 11;
  void loadAccounts();
  await rest();
  await answer(0, part(DYNAMIC, 'B1 B2'));
  expect(calls.map(({ types }) => types)).toEqual([[DYNAMIC], [STATIC]]);
  expect([published(), isRefetching()]).toEqual(['B1', false]);
  await answer(1, part(STATIC, 'B1 B2'));
  expect([published(), calls.length]).toEqual(['B1 B2', 2]);
});

test('with two open screens, a late answer doesn’t replace a newer one', async () => {
  const { result } = await renderHook(
    () => [useFetchBankDetails(), useFetchBankDetails()],
    inStore,
  );
  await rest();
  await act(async () => result.current[1]?.fetchData(true));
  await rest();
  expect(calls).toHaveLength(2);
  await answer(1, part(STATIC, 'B1 B2'), part(DYNAMIC, 'B1 B2'));
  await answer(0, part(STATIC, 'B1'), part(DYNAMIC, 'B1!'));
  expect([published(), await storedIds()]).toEqual(['B1 B2', 'B1 B2']);
  expect(result.current.map(({ isLoading }) => isLoading)).toEqual([false, false]);
});

test('a lost call ends the loading and keeps the accounts', async () => {
  await storeAccounts('B1', 'B1');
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

test('accounts that could not be fetched offline are fetched once the phone is connected', async () => {
  store.dispatch(updateInternetConnection(false));
  const { result } = await renderHook(() => useFetchBankDetails(), inStore);
  await rest();
  while (result.current.isLoading) {
    await loseCalls();
  }
  await act(async () => store.dispatch(updateInternetConnection(true)));
  await rest();
  await answer(0, part(STATIC, 'B1'), part(DYNAMIC, 'B1'));
  expect(published()).toBe('B1');
});

test('the answer for a user who has signed out is dropped, and the next user doesn’t wait for it', async () => {
  void loadAccounts();
  await rest();
  await logoutRoutineCleanup();
  void loadAccounts();
  await rest();
  expect(calls).toHaveLength(2);
  await answer(0, part(STATIC, 'B1'), part(DYNAMIC, 'B1'));
  expect([published(), await storedIds()]).toEqual([undefined, undefined]);
  await answer(1, part(STATIC, 'B2'), part(DYNAMIC, 'B2'));
  expect(published()).toBe('B2');
});
