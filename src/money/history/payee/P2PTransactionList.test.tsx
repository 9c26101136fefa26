/*
 * Tests the list of payments with one payee and the card of a recent payment, using the real
 * store, database and navigation. Only the action handler and the calls to the backend are
 * replaced: they record what they are given, and a call stays open until the test answers it. Such
 * an answer carries no data, so a test writes the payments to the database itself, as if they had
 * arrived. The records are shared by all tests in order.
 */
import { NavigationContainer } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import type { ReactElement } from 'react';
import { Provider } from 'react-redux';
import { store } from '@/app/store';
import { database } from '@/db/database';
import type { P2PTxnListProps } from '@/money/payments/chooseToPay/paymentActions';
import { navigationRef } from '@/navigation/navigationRef';
import type { Action } from '@/network/wire/action';
import type { DataSyncRequest, TxnDetailsItem } from '@/network/wire/dataSync';
import { updateInternetConnection } from '@/platform/device/DeviceInfoSlice';
import { updateTxnLedgerSyncConfig } from '@/platform/storage/txnLedgerConfig';
import { TransactionRepository } from '../TransactionRepository';
import { P2PTransactionList } from './P2PTransactionList';
import { RenderRecentTransactionCard } from './RecentTransactionCard';

const mockHandled: Action[] = [];
jest.mock('@/serverPages/actions/useActionHandler', () => ({
  useActionHandler: () => ({
    handler: async (action: Action) => void mockHandled.push(action),
    isCalling: () => false,
  }),
}));
const mockAsked: DataSyncRequest[] = [];
const mockAnswers: (() => void)[] = [];
/**
 * Taking the callbacks out of the list ensures that no call is answered twice.
 */
const answerAll = () => mockAnswers.splice(0).forEach((answer) => answer());
jest.mock('@/serverPages/actions/askBackend', () => ({
  askBackend: (_action: Action, _options: undefined, requests: DataSyncRequest[]) => {
    mockAsked.push(...requests);
    // The promise stays pending until answerAll runs, which lets a test look at the list while the
    // server is still being asked.
    return new Promise<void>((resolve) => mockAnswers.push(resolve));
  },
}));

// The time limits of unanswered calls would keep the test's process running.
afterEach(answerAll);

const MEERA = 'meera@kavora';
const Stack = createStackNavigator();

const sheet = (payee: P2PTxnListProps) =>
  inFront(
    <P2PTransactionList route={{ params: { requestParams: { p2pTxnBottomSheetProps: payee } } }} />,
  );

/**
 * The sheet lies on top of two other screens. Going back once leads to "Amount" and twice to
 * "Home", so a test can tell the two apart.
 */
const inFront = (content: ReactElement) => (
  <Provider store={store}>
    <NavigationContainer
      ref={navigationRef}
      initialState={{ routes: [{ name: 'Home' }, { name: 'Amount' }, { name: 'Sheet' }] }}
    >
      <Stack.Navigator screenOptions={{ animation: 'none', presentation: 'transparentModal' }}>
        <Stack.Screen name="Home">{() => null}</Stack.Screen>
        <Stack.Screen name="Amount">{() => null}</Stack.Screen>
        <Stack.Screen name="Sheet">{() => content}</Stack.Screen>
      </Stack.Navigator>
    </NavigationContainer>
  </Provider>
);

const setOnline = (isOnline: boolean) =>
  act(async () => void store.dispatch(updateInternetConnection(isOnline)));

const write = (...payments: TxnDetailsItem[]) =>
  act(async () => {
    await TransactionRepository.writeTransactionsToDb(payments);
    // The read is part of the same act, so updates that arrive before it ends are rendered before
    // the test goes on.
    await database.read(async () => undefined);
  });

/**
 * Returns the amounts in the order of the list, from top to bottom.
 */
const shown = () => screen.queryAllByText(/^₹ /).map(({ props }) => String(props.children));

test('the sheet lists the payments with one payee, and adds new ones from the server on top', async () => {
  await updateTxnLedgerSyncConfig('{"newTransactionsSyncTime":9}');
  // T1 belongs to the payee by its address and T2 by its phone number. T3 has neither and must not
  // be listed.
  await write(
    { transactionId: 'T1', epochTimestamp: 1, amount: 1, payeeVpa: MEERA, entryType: 'DEBIT' },
    { transactionId: 'T2', epochTimestamp: 2, amount: 2, payeeContactNumber: '9876500002' },
    { transactionId: 'T3', epochTimestamp: 3, amount: 3, payeeVpa: 'ravi@kavora' },
  );
  // Offline, the sheet must show what is stored without asking the server.
  await setOnline(false);
  await render(sheet({ payeeVpa: MEERA, payeeContactNumber: '9876500002' }));
  await screen.findByText('Payment history');
  expect(shown()).toEqual(['₹ 2', '₹ 1']);
  expect(mockAsked).toEqual([]);

  await setOnline(true);
  // The request starts at the sync time 9 that was configured above.
  expect(mockAsked).toMatchObject([{ orderBy: 'ASC', fromTimestampMilli: 9, limit: 30 }]);
  // In a received payment the payee of the sheet is the payer, and it must be listed all the same.
  const received = { entryType: 'CREDIT', status: 'SUCCESS', payerVpa: MEERA };
  await write({ transactionId: 'T4', epochTimestamp: 4, amount: 1234.5, ...received });
  expect(shown()).toEqual(['₹ 1,234.50', '₹ 2', '₹ 1']);
  await act(async () => answerAll());
  // Once the request has been answered, another change from offline to online must not repeat it.
  await setOnline(false);
  await setOnline(true);
  expect(mockAsked).toHaveLength(1);

  await fireEvent.press(screen.getByText('You received'));
  expect(mockHandled).toMatchObject([{ url: expect.stringContaining('transactionId=T4&') }]);

  // A new payee in the same sheet must replace the whole list, not add to it.
  await screen.rerender(sheet({ payeeVpa: 'ravi@kavora' }));
  await screen.findByText('₹ 3');
  expect(shown()).toEqual(['₹ 3']);
});

const open: TxnDetailsItem = {
  transactionId: 'T5',
  epochTimestamp: 5,
  amount: 5,
  payeeVpa: 'tara@kavora',
  entryType: 'DEBIT',
  status: 'PENDING',
};

// Both components must ask about a payment that is still pending and then follow its stored
// status. The card is only given the id, status and entry type.
test.each([
  ['sheet', sheet({ payeeVpa: 'tara@kavora' }), 'Payment Requested', 'You sent'],
  [
    'card above the amount',
    inFront(
      <RenderRecentTransactionCard
        transaction={{ id: 'T5', status: 'PENDING', entryType: 'DEBIT' }}
        onPress={() => undefined}
      />,
    ),
    'Requested',
    'Sent',
  ],
])('the %s asks about an open payment and shows its outcome', async (_, content, before, after) => {
  await write(open);
  await setOnline(true);
  // Requests of earlier tests are removed, as one of them could satisfy the check below.
  mockAsked.length = 0;
  await render(content);
  await screen.findByText(before);
  const aboutOpenOnes = { policy: 'RECONCILIATION', transactionIds: ['T5'] };
  // Other requests may be made as well, so it is enough that one of them names T5.
  await waitFor(() => expect(mockAsked).toContainEqual(expect.objectContaining(aboutOpenOnes)));
  // The components get no new props here, so the text can only change because they notice the
  // write.
  await write({ ...open, status: 'SUCCESS' });
  await screen.findByText(after);
});

test('while the sheet is empty, a double tap goes back only once', async () => {
  await render(sheet({ payeeVpa: 'nobody@kavora' }));
  const backdrop = await screen.findByRole('button', { name: 'Close', disabled: false });
  // Both taps happen in one act and call the same handler, so disabling the button in a later
  // render would come too late to stop the second.
  await act(async () => {
    backdrop.props.onClick();
    backdrop.props.onClick();
  });
  expect(navigationRef.getCurrentRoute()?.name).toBe('Amount');
});
