import { act, renderHook } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { Provider } from 'react-redux';
import { store } from '@/app/store';
import type { Action } from '@/network/wire/action';
import { setBankDetailsGlobal, type PayerBankAccount } from '@/npci/CLContextSlice';
import { updateUPILiteAccountDetail, updateUPILiteCLState } from '@/npci/UPILiteSlice';
import {
  deleteConfigStore,
  remoteValue,
  updateConfigStore,
} from '@/platform/remoteConfig/RemoteConfigSlice';
import { userSignedOut } from '@/session/session';
import { useChooseToPay } from './useChooseToPay';

const handled: Action[] = [];
jest.mock('@/serverPages/actions/useActionHandler', () => ({
  useActionHandler: () => ({ handler: async (action: Action) => void handled.push(action) }),
}));
let mockIsLoading = false;
jest.mock('../accounts/usePayerAccounts', () => ({
  useFetchBankDetails: () => ({ isLoading: mockIsLoading, fetchData: () => undefined }),
}));

/** "B1! B2" stands for two accounts, of which the first is at a bank that is down. */
const publish = (accounts: string) =>
  act(async () => {
    store.dispatch(setBankDetailsGlobal(accounts.split(' ').map(accountOf)));
  });
const accountOf = (text: string): PayerBankAccount => ({
  bankAccountUniqueId: text.slice(0, 2),
  bankAccountType: 'SAVINGS',
  linked: true,
  enabled: true,
  upiPinSet: true,
  primary: text.startsWith('B1'),
  successRate: 100,
  bankStatus: text.endsWith('!') ? 'LOW_SUCCESS_RATE' : 'UP',
});

const draw = () =>
  renderHook(
    ({ amount }: { amount: number }) =>
      useChooseToPay({
        amount,
        paymentAddress: 'meera@kavora',
        payeeDetails: { vpa: 'meera@kavora', mcc: '0000' },
      }),
    {
      initialProps: { amount: 100 },
      wrapper: ({ children }: PropsWithChildren) => <Provider store={store}>{children}</Provider>,
    },
  );

beforeEach(() => {
  mockIsLoading = false;
  handled.length = 0;
  store.dispatch(userSignedOut());
});

test('functions that other screens keep use the newest amount and payer', async () => {
  await publish('B1 B2');
  const { result, rerender } = await draw();
  const { triggerAction, triggerCLWithBankAccount } = result.current;
  await rerender({ amount: 250 });
  await triggerAction('rent', 'VPA');
  await triggerCLWithBankAccount('rent', 'VPA', undefined, 'B2');
  expect(handled.map(({ params }) => params)).toMatchObject([
    { selectedBankAccountId: 'B1', amount: 250 },
    { selectedBankAccountId: 'B2', amount: 250 },
  ]);

  await act(async () => {
    const header = { isSupported: true, isBound: true, isSyncRequired: false, upiLiteBalance: 800 };
    store.dispatch(updateUPILiteCLState({ header }));
    store.dispatch(
      updateUPILiteAccountDetail({
        accountStatus: 'ACTIVE',
        bankAccountUniqueId: 'B1',
        lrn: 'L1',
      }),
    );
  });
  await triggerAction('', 'VPA');
  expect(result.current.payer?.id).toBe('B1|L1');
  expect(handled.at(-1)?.params?.selectedBankAccountId).toBe('B1|L1');

  const upi_lite_configs = remoteValue('{"perTransactionLimit":200}');
  await act(async () => store.dispatch(updateConfigStore({ upi_lite_configs })));
  expect(result.current.payer?.id).toBe('B1');
  await act(async () => void store.dispatch(deleteConfigStore()));
});

test('once the preselection has changed, "Pay" asks for an account, even if it changes back', async () => {
  const { result } = await draw();
  const opened = async () => {
    handled.length = 0;
    await result.current.triggerAction('', 'VPA');
    return handled[0]?.type;
  };
  expect(await opened()).toBe('NAVIGATION');
  await publish('B1 B2');
  expect(await opened()).toBe('KVUPI__SEND_MONEY_INIT_V2');
  await publish('B1! B2');
  expect(result.current.preselectedItem?.bankAccountUniqueId).toBe('B2');
  expect(await opened()).toBe('NAVIGATION');
  await publish('B1 B2');
  expect(await opened()).toBe('NAVIGATION');
});

test('the last ranking stays while all accounts are fetched again', async () => {
  await publish('B1 B2');
  const { result, rerender } = await draw();
  mockIsLoading = true;
  await publish('B2');
  expect(result.current.sortedAccountsList).toHaveLength(2);
  mockIsLoading = false;
  await rerender({ amount: 100 });
  expect(result.current.sortedAccountsList).toHaveLength(1);
});

test('settings that arrive later change the ranking of the same payment', async () => {
  await publish('B1! B2!');
  const { result } = await draw();
  expect(result.current.confirmBtnAction).toBe('DISABLED');
  const bank_status_eligibility = remoteValue('{"LOW_SUCCESS_RATE":true}');
  await act(async () => void store.dispatch(updateConfigStore({ bank_status_eligibility })));
  expect(result.current.payer?.id).toBe('B1');
  await act(async () => void store.dispatch(deleteConfigStore()));
  expect(result.current.payer).toBeUndefined();
});
