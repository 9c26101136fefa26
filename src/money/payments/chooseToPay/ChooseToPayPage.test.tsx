import { NavigationContainer } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { store } from '@/app/store';
import type { Action } from '@/network/wire/action';
import type { ChooseToPayRequestContext } from '@/network/wire/payment';
import { setBankDetailsGlobal } from '@/npci/CLContextSlice';
import { userSignedOut } from '@/session/session';
import { ChooseToPayPage } from './ChooseToPayPage';

const mockHandled: Action[] = [];
jest.mock('@/serverPages/actions/useActionHandler', () => ({
  useActionHandler: () => ({
    handler: async (action: Action) => void mockHandled.push(action),
    actionState: {},
    isCalling: () => false,
  }),
}));
const mockFetch = jest.fn();
jest.mock('../accounts/usePayerAccounts', () => ({
  useFetchBankDetails: () => ({ isLoading: false, fetchData: mockFetch }),
}));

beforeEach(() => {
  mockHandled.length = 0;
  store.dispatch(userSignedOut());
});

/**
 * "SBI HDFC! BOI?" stands for three accounts: HDFC is down, and the account at BOI has no UPI PIN.
 */
const publish = (banks: string) =>
  act(async () => {
    const accounts = banks.split(' ').map((bank) => ({
      bankAccountUniqueId: bank.replace(/\W/, ''),
      bankName: bank.replace(/\W/, ''),
      bankAccountType: 'SAVINGS' as const,
      linked: true,
      enabled: true,
      upiPinSet: !bank.endsWith('?'),
      bankStatus: bank.endsWith('!') ? ('LOW_SUCCESS_RATE' as const) : ('UP' as const),
    }));
    store.dispatch(setBankDetailsGlobal(accounts));
  });

const Stack = createStackNavigator();

async function open(given?: Partial<ChooseToPayRequestContext>, screenParams?: object) {
  const requestContext = {
    type: 'AGGREGATE_CTA',
    amount: 1234.5,
    paymentAddress: 'meera@kavora',
    note: 'rent',
    mode: 'VPA',
    upiRequestId: 'R1',
    ...given,
  };
  await render(
    <Provider store={store}>
      <NavigationContainer>
        <Stack.Navigator screenOptions={{ animation: 'none' }}>
          <Stack.Screen
            name="ChooseToPay"
            component={ChooseToPayPage as never}
            initialParams={{ requestParams: { requestContext }, screenParams }}
          />
        </Stack.Navigator>
      </NavigationContainer>
    </Provider>,
  );
  await screen.findByText('Link UPI account');
}

const payButton = () => screen.getByRole('button', { name: 'Pay ₹1,234.5' });

/** The account that "Pay" debits. */
async function pays() {
  mockHandled.length = 0;
  await fireEvent.press(payButton());
  return mockHandled[0]?.params?.selectedBankAccountId;
}

test('the ranking selects an account until the user taps one, which no other then replaces', async () => {
  await publish('SBI HDFC BOI');
  await open();
  expect(await pays()).toBe('SBI');
  await publish('SBI! HDFC BOI');
  expect(await pays()).toBe('HDFC');

  // Tapping the account that is already selected counts as a choice too.
  await fireEvent.press(screen.getByText('HDFC'));
  await publish('SBI HDFC BOI');
  expect(await pays()).toBe('HDFC');
  await publish('SBI HDFC! BOI');
  expect(screen.queryByRole('radio', { checked: true })).toBeNull();
  expect(payButton()).toBeDisabled();
  await fireEvent.press(screen.getByText('BOI'));
  expect(await pays()).toBe('BOI');
});

test('if no account is selected at first, the one that the user taps pays', async () => {
  await publish('SBI HDFC');
  await open({}, { disableInitialSelection: true });
  expect(payButton()).toBeDisabled();
  await fireEvent.press(screen.getByText('SBI'));
  await fireEvent.press(payButton());
  expect(mockHandled).toMatchObject([
    {
      type: 'KVUPI__SEND_MONEY_INIT_V2',
      params: {
        paymentAddress: 'meera@kavora',
        selectedBankAccountId: 'SBI',
        amount: '1234.50',
        note: 'rent',
        mode: 'VPA',
        payeeMCC: '0000',
        upiRequestId: 'R1',
      },
    },
  ]);
});

test('setting a UPI PIN leads back to the same payment, which stays disabled if it was', async () => {
  await publish('SBI HDFC?');
  await open({}, { submitDisabled: true });
  expect(payButton()).toBeDisabled();
  // The button works although the row around it is disabled.
  await fireEvent.press(screen.getByRole('button', { name: 'Set UPI PIN' }));
  const [{ type, params } = {}] = mockHandled;
  expect([type, params?.bankAccountUniqueId]).toEqual(['KVUPI__BANK_ACCOUNT_SET_PIN', 'HDFC']);

  const back = params?.requestContext?.redirectAction as Action;
  expect(back.url).toBe('/txn/client/chooseToPay');
  await publish('SBI HDFC');
  await open(back.params?.requestContext as Partial<ChooseToPayRequestContext>);
  expect(mockFetch.mock.calls).toEqual([[true]]);
  expect(payButton()).toBeDisabled();
});
