import { act, fireEvent, render, screen } from '@testing-library/react-native';
import type { ReactElement } from 'react';
import { TextInput } from 'react-native';
import { Provider } from 'react-redux';
import { store } from '@/app/store';
import type { Action } from '@/network/wire/action';
import type { BankStatusType } from '@/network/wire/dataSync';
import type { AmountWidgetData } from '@/network/wire/widget';
import { setBankDetailsGlobal, type PayerBankAccount } from '@/npci/CLContextSlice';
import { NetworkStateContext } from '@/platform/connectivity/NetworkManagerProvider';
import { unknownQuality } from '@/platform/connectivity/networkQualityMonitor';
import { updateInternetConnection } from '@/platform/device/DeviceInfoSlice';
import { RemoteConfigContext } from '@/platform/remoteConfig/FirebaseRemoteConfigProvider';
import { runAction } from '@/serverPages/actions/runAction';
import type { DeclinedPayment } from '../chooseToPay/paymentActions';
import { getAmountInputMockedData, type PayeeOnPage } from './amountPage';
import { UPIAmountWidget, type AmountWidgetProps } from './UPIAmountWidget';

jest.mock('@/serverPages/actions/runAction', () => ({ runAction: jest.fn(async () => undefined) }));
jest.mock('../accounts/usePayerAccounts', () => ({
  useFetchBankDetails: () => ({ isLoading: false, fetchData: () => undefined }),
}));

/** The actions that the widget has run since the last call of this function. */
function actions(): Action[] {
  const { calls } = jest.mocked(runAction).mock;
  return calls.splice(0).map(([{ action }]) => action);
}

const account = (bankAccountUniqueId: string, bankStatus: BankStatusType = 'UP') => ({
  bankAccountUniqueId,
  bankName: `Bank ${bankAccountUniqueId}`,
  maskedAccountNumber: 'XX1',
  bankAccountType: 'SAVINGS' as const,
  enabled: true,
  linked: true,
  upiPinSet: true,
  primary: bankAccountUniqueId === 'B1',
  bankStatus,
});
const holdAccounts = (...accounts: PayerBankAccount[]) =>
  act(async () => void store.dispatch(setBankDetailsGlobal(accounts)));

beforeEach(async () => {
  actions();
  await holdAccounts(account('B1'), account('B2'));
});

const on = (view: ReactElement) => (
  <Provider store={store}>
    <RemoteConfigContext value={{ config: null }}>
      <NetworkStateContext value={{ ...unknownQuality, checkIsNetworkSlow: () => undefined }}>
        {view}
      </NetworkStateContext>
    </RemoteConfigContext>
  </Provider>
);
const dataFor = (payee: PayeeOnPage, isReady = true) =>
  getAmountInputMockedData(payee, isReady, 'VPA').slots[0].widget.data;
const ownFlow = (payee: PayeeOnPage, props?: Partial<AmountWidgetProps>) =>
  on(
    <UPIAmountWidget
      isNewFlow
      mode="VPA"
      paymentAddress="meera@kavora"
      widgetData={dataFor(payee)}
      {...props}
    />,
  );

const amount = () => screen.getByLabelText('Amount in rupees');
const note = () => screen.getByLabelText('Add a note');
const press = (name: string | RegExp) => fireEvent.press(screen.getByRole('button', { name }));

test('"Pay" shows the amount and is disabled unless that can be paid', async () => {
  await render(ownFlow({}));
  expect(screen.getByRole('button', { name: 'Pay ₹0' })).toBeDisabled();
  expect(screen.queryByRole('button', { name: /^Pay from/ })).toBeNull();

  await fireEvent.changeText(amount(), '12.');
  expect(amount()).toHaveDisplayValue('12.');
  expect(screen.getByRole('button', { name: 'Pay ₹12' })).toBeEnabled();
  expect(screen.getByRole('button', { name: 'Pay from Bank B1 XX1' })).toBeOnTheScreen();

  await fireEvent.changeText(amount(), '200000');
  expect(screen.getByText(/cannot be more than/)).toBeOnTheScreen();
  expect(screen.getByRole('button', { name: 'Pay ₹2,00,000' })).toBeDisabled();

  await fireEvent.changeText(amount(), '12');
  await screen.rerender(ownFlow({}, { widgetData: dataFor({}, false) }));
  expect(screen.queryByRole('button', { name: 'Pay ₹12' })).toBeNull();
  await press(/^Pay from/);
  expect(actions()).toMatchObject([{ params: { screenParams: { submitDisabled: true } } }]);
});

test('a payment starts with the account on the card and with the typed amount and note', async () => {
  await render(ownFlow({}, { upiRequestId: 'r1' }));
  await fireEvent.changeText(amount(), '1500.5');
  await fireEvent(note(), 'focus');
  await fireEvent.changeText(note(), ' rent ');
  expect(screen.queryByRole('button', { name: 'Pay ₹1,500.5' })).toBeNull();
  await press('Done');
  // The second tap of a double tap must not hit "Pay".
  expect(screen.queryByRole('button', { name: 'Pay ₹1,500.5' })).toBeNull();
  await fireEvent.press(await screen.findByRole('button', { name: 'Pay ₹1,500.5' }));
  expect(actions()).toMatchObject([
    {
      type: 'KVUPI__SEND_MONEY_INIT_V2',
      params: { selectedBankAccountId: 'B1', amount: 1500.5, note: 'rent', upiRequestId: 'r1' },
    },
  ]);
  await press(/^Pay from/);
  expect(actions()).toMatchObject([
    { url: '/txn/client/chooseToPay', params: { requestContext: { amount: 1500.5 } } },
  ]);
});

const init = { type: 'KVUPI__SEND_MONEY_INIT_V2' };
const replacing = 'replace';

test.each([
  ['Pay ₹500', { ...init, params: { amount: 600, note: 'rent', navigationMode: replacing } }],
  [
    'Pay from Bank B1 XX1',
    {
      url: '/txn/client/chooseToPay',
      params: {
        mode: replacing,
        requestContext: { amount: 600, note: 'rent', upiRequestId: 'r1' },
      },
    },
  ],
])(
  'while the payee’s bank is down, "%s" asks first and then uses the newest amount and note',
  async (name, next) => {
    const dynamicPayeeDetails = { current: { bankStatus: 'MEDIUM_SUCCESS_RATE' as const } };
    await render(ownFlow({ amount: '500' }, { dynamicPayeeDetails, upiRequestId: 'r1' }));
    await press(name);
    const [question, ...others] = actions();
    expect(question?.url).toBe('/client/bottomsheet/lowSuccess');
    expect(others).toEqual([]);

    await fireEvent.changeText(amount(), '600');
    await fireEvent.changeText(note(), 'rent');
    await render(on(question?.params?.requestContext?.children as ReactElement));
    await press('Yes');
    const [consent] = actions();
    const goOn = consent?.params?.callback as () => void;
    await act(async () => {
      goOn();
      goOn();
    });
    expect(actions()).toMatchObject([next]);
  },
);

test('a declined payment opens its sheet, and the next try pays the same order', async () => {
  const failedTxnResponseContext = { errorTitle: 'Declined' };
  await render(ownFlow({ amount: '500' }, { failedTxnResponseContext, upiRequestId: 'r1' }));
  const [sheet, ...others] = actions();
  expect(others).toEqual([]);
  expect(sheet).toMatchObject({
    url: '/client/BuisnessDecline',
    params: {
      requestContext: {
        failedTxnResponseContext,
        chooseToPayRequestContext: { amount: 500, upiRequestId: 'r1' },
      },
    },
  });
  const declined = sheet?.params?.requestContext as DeclinedPayment | undefined;
  await act(async () => declined?.triggerCLWithBankAccount('', 'VPA', undefined, 'B2'));
  expect(actions()).toMatchObject([
    { ...init, params: { selectedBankAccountId: 'B2', upiRequestId: 'r1' } },
  ]);
});

test('the actions of the server’s page get the typed amount and note', async () => {
  const widgetData: AmountWidgetData = {
    amountInput: null,
    noteInput: null,
    primaryBankCard: {
      value: { title: { value: { text: 'HDFC Bank' } } },
      action: { type: 'CHOOSE', params: { requestContext: { to: 'B2' } } },
    },
    payButton: {
      value: { title: 'Pay' },
      action: { type: 'PAY', params: { paymentAddress: 'B2' } },
    },
  };
  await render(on(<UPIAmountWidget widgetData={widgetData} />));
  await fireEvent.changeText(amount(), '1500');
  await fireEvent.changeText(note(), ' rent ');
  await press('Pay from HDFC Bank');
  await press('Pay ₹1,500');
  expect(actions()).toEqual([
    { type: 'CHOOSE', params: { requestContext: { to: 'B2', amount: 1500, note: 'rent' } } },
    { type: 'PAY', params: { paymentAddress: 'B2', amount: '1500.00', note: 'rent' } },
  ]);
});

test('a text from the page fills untouched and fixed fields, but not one that the user has cleared', async () => {
  await render(ownFlow({}));
  await screen.rerender(ownFlow({ amount: '350', remarks: 'Order 7' }));
  expect(amount()).toHaveDisplayValue('350');
  expect(note()).toHaveDisplayValue('Order 7');
  await screen.rerender(ownFlow({ amount: '400', remarks: 'Order 7' }));
  expect(amount()).toHaveDisplayValue('400');

  await fireEvent.changeText(amount(), '');
  await screen.rerender(ownFlow({ amount: '450', name: 'Grocer' }));
  expect(amount()).toHaveDisplayValue('');

  await fireEvent.changeText(amount(), '20');
  await screen.rerender(ownFlow({ amount: '1500.50', amountDisabled: true }));
  expect(amount()).toHaveDisplayValue('1,500.50');
  expect(note()).toHaveProp('editable', false);
  await screen.rerender(ownFlow({ amount: '1e3', amountDisabled: true }));
  expect(amount()).toHaveDisplayValue('');
});

test('a payment with a fixed amount and no note has no field for a note', async () => {
  await render(ownFlow({ amount: '350', amountDisabled: true }));
  expect(amount()).toHaveDisplayValue('350');
  expect(screen.queryByLabelText('Add a note')).toBeNull();
});

test('after a reconnection the amount has the focus, unless the user is typing a note', async () => {
  const { prototype } = TextInput as unknown as { prototype: { focus: () => void } };
  const focus = jest.spyOn(prototype, 'focus');
  const reconnect = async () => {
    focus.mockClear();
    for (const isOnline of [false, true]) {
      await act(async () => void store.dispatch(updateInternetConnection(isOnline)));
    }
    await act(() => new Promise((resolve) => setTimeout(resolve, 120)));
    return focus.mock.calls.length;
  };
  await render(ownFlow({}));
  expect(await reconnect()).toBe(1);
  await fireEvent(note(), 'focus');
  expect(await reconnect()).toBe(0);
});
