import { NavigationContainer } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { store } from '@/app/store';
import { phone } from '@/native/simulated/phone';
import type { Action } from '@/network/wire/action';
import type { FailedTxnResponseContext } from '@/network/wire/payment';
import type { DeclinedPayment } from '../chooseToPay/paymentActions';
import { BuisnessDeclineBottomSheetPage } from './BuisnessDeclineBottomSheetPage';
import { CTATextMapping, FailedTxnCtas } from './declineActions';

let mockLog: unknown[][] = [];
let mockIsLoading = false;
let started = Promise.resolve();
const mockNote = (...entry: unknown[]) => void mockLog.push(entry);

jest.mock('@/serverPages/actions/useActionHandler', () => ({
  useActionHandler: () => ({
    handler: async ({ type, url, params }: Action) => mockNote(type, url, params),
    actionState: { isLoading: mockIsLoading },
    isCalling: () => mockIsLoading,
  }),
}));
jest.mock('@/navigation/navigationService', () => ({
  openRoutes: () => [],
  push: (...opened: unknown[]) => mockNote('push', ...opened),
  resetNavigationStack: (...opened: unknown[]) => mockNote('reset', ...opened),
}));

beforeEach(async () => {
  await phone.reset();
  jest.useFakeTimers();
  mockLog = [];
  mockIsLoading = false;
  started = Promise.resolve();
});

afterEach(() => jest.useRealTimers());

const declined: FailedTxnResponseContext = {
  errorTitle: 'Wrong UPI PIN',
  errorCode: 'ZM',
  remarks: 'rent',
  bankAccountUniqueId: 'B1',
  dataMap: { paymentAddress: 'meera@kavora', mode: 'VPA' },
};
const Stack = createStackNavigator();

async function open(context: FailedTxnResponseContext, amount = 600) {
  const payment: DeclinedPayment = {
    failedTxnResponseContext: { ...declined, ...context },
    triggerAction: async (...start) => mockNote('choose', ...start),
    triggerCLWithBankAccount: (...start) => {
      mockNote('pay', ...start);
      return started;
    },
    chooseToPayRequestContext: {
      type: 'AGGREGATE_CTA',
      amount,
      mcc: '0000',
      paymentMethodFilters: [],
      paymentAddress: 'meera@kavora',
    },
  };
  const route = { params: { requestParams: { requestContext: payment } } };
  await render(
    <Provider store={store}>
      <NavigationContainer>
        <Stack.Navigator screenOptions={{ animation: 'none', headerShown: false }}>
          <Stack.Screen name="BuisnessDeclineBottomSheet">
            {() => <BuisnessDeclineBottomSheetPage route={route} />}
          </Stack.Screen>
        </Stack.Navigator>
      </NavigationContainer>
    </Provider>,
  );
  await settle();
}

/** Waits until the sheet has opened, or until what a press has started is done. */
const settle = () => act(async () => jest.advanceTimersByTimeAsync(300));

/** The events that one of the analytics services has received. */
const events = () => phone.events.filter(({ service }) => service === 'NewRelicAgent');

const buttons = () =>
  Object.values(CTATextMapping).flatMap((name) => screen.queryAllByRole('button', { name }));
const press = async (name: string) => {
  await fireEvent.press(screen.getByRole('button', { name }));
  await settle();
};

const amountPage = (mode?: string) => [
  'push',
  'AmountInputV2',
  {
    url: '/txn/amt/v3',
    requestContext: { mode, paymentAddress: 'meera@kavora', type: 'KVUPI__SEND_MONEY' },
    requestParams: { focusAmountField: true },
  },
];
/** Leads back to the choice of an account after the pages that the button opens. */
const thenChoose = (context: object) => ({
  requestContext: {
    redirectAction: {
      params: { requestContext: { amount: 600, note: 'rent', mode: 'VPA', ...context } },
    },
  },
});

test.each<[FailedTxnCtas, unknown[][]]>([
  [
    'CHANGE_PAYMENT_METHOD',
    [['choose', 'rent', 'VPA', { openChooseToPay: true, noSelection: true }]],
  ],
  ['DONE', [['reset', 'home', { url: '/homepage', closeCamera: true }]]],
  ['TRY_AGAIN', [['pay', 'rent', 'VPA', undefined, 'B1']]],
  [
    'RESET_PIN',
    [
      [
        'KVUPI__BANK_ACCOUNT_SET_PIN',
        undefined,
        { bankAccountUniqueId: 'B1', ...thenChoose({ stackMode: 'replace' }) },
      ],
    ],
  ],
  [
    'ADD_BANK_ACCOUNT',
    [
      [
        'NAVIGATION',
        '/upi/onboard/select_bank_for_upi_linking?accountType=SAVINGS',
        thenChoose({}),
      ],
    ],
  ],
  ['RETRY_WITH_LESS_AMOUNT', [amountPage('VPA')]],
])('the button "%s" starts its action with the data of the declined payment', async (cta, done) => {
  await open({ primaryCta: cta });
  await press(CTATextMapping[cta]);
  expect(mockLog).toMatchObject(done);
  expect(events()).toMatchObject([
    { name: 'UPI_BD_BOTTOMSHEET_LOAD', attributes: { primaryCta: cta, errorCode: 'ZM' } },
    {
      name: 'UPI_BD_BOTTOMSHEET_CTA_CLICKED',
      attributes: { cta, errorCode: 'ZM', ctaType: 'primaryCta' },
    },
  ]);
});

test.each(['TRY_AGAIN', 'CHANGE_PAYMENT_METHOD'] as const)(
  'without an amount, the button "%s" first asks for one',
  async (cta) => {
    await open({ tertiaryCta: cta, dataMap: { paymentAddress: 'meera@kavora' } }, 0);
    await press(CTATextMapping[cta]);
    expect(mockLog).toEqual([amountPage()]);
  },
);

test('without an amount, the user can set a UPI PIN but not pay afterwards', async () => {
  await open({ primaryCta: 'RESET_PIN' }, 0);
  await press('Reset pin');
  expect(mockLog).toMatchObject([
    ['KVUPI__BANK_ACCOUNT_SET_PIN', undefined, thenChoose({ amount: 0, submitDisabled: true })],
  ]);
});

test('a decline without note and mode is tried again as a payment to a mobile number', async () => {
  await open({ secondaryCta: 'TRY_AGAIN', remarks: undefined, dataMap: {} });
  await press('Try again');
  expect(mockLog).toEqual([['pay', '', 'MOBILE_NUMBER', undefined, 'B1']]);
});

test('further presses are ignored while a payment starts', async () => {
  started = new Promise(() => undefined);
  await open({ primaryCta: 'TRY_AGAIN', secondaryCta: 'DONE' });
  await press('Try again');
  await press('Try again');
  await press('Done');
  expect(mockLog).toEqual([['pay', 'rent', 'VPA', undefined, 'B1']]);
});

test('all buttons are disabled while one of them works', async () => {
  mockIsLoading = true;
  await open({ primaryCta: 'TRY_AGAIN', secondaryCta: 'RESET_PIN', tertiaryCta: 'DONE' });
  expect(buttons()).toHaveLength(3);
  buttons().forEach((button) => expect(button).toBeDisabled());
});

test('a decline that doesn’t name the account only offers "Done"', async () => {
  await open({ primaryCta: 'TRY_AGAIN', secondaryCta: 'DONE', bankAccountUniqueId: undefined });
  expect(buttons()).toHaveLength(1);
  await press('Done');
  expect(mockLog).toMatchObject([['reset', 'home', {}]]);
});

test('an action that the app doesn’t know gets no button', async () => {
  await open({ primaryCta: 'TRY_AGAIN', tertiaryCta: 'CHECK_BALANCE' });
  expect(buttons()).toHaveLength(1);
});
