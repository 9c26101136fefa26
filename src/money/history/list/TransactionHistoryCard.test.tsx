import { createNavigationContainerRef, NavigationContainer } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useEffect, useState } from 'react';
import { Provider } from 'react-redux';
import { store } from '@/app/store';
import { database } from '@/db/database';
import type { Action } from '@/network/wire/action';
import type { TxnDetailsItem } from '@/network/wire/dataSync';
import { TransactionRepository } from '../TransactionRepository';
import { historyRowQuery, type HistoryRow } from './HistoryRow';
import { HistoryCardProvider, TransactionHistoryCard } from './TransactionHistoryCard';

const mockHandled: Action[] = [];
jest.mock('@/serverPages/actions/useActionHandler', () => ({
  useActionHandler: () => ({
    handler: async (action: Action) => void mockHandled.push(action),
    isCalling: () => false,
  }),
}));

const Stack = createStackNavigator();
const navigation = createNavigationContainerRef<{ History: undefined; Receipt: undefined }>();
/** Passes another payment to the card, as lists do that reuse their cards. */
let show: (row: HistoryRow) => void;

function History() {
  const [row, setRow] = useState<HistoryRow>({});
  useEffect(() => {
    show = setRow;
  }, []);
  return (
    <HistoryCardProvider onChange={setRow}>
      <TransactionHistoryCard row={row} />
    </HistoryCardProvider>
  );
}

beforeEach(async () => {
  await render(
    <Provider store={store}>
      <NavigationContainer ref={navigation}>
        <Stack.Navigator screenOptions={{ animation: 'none' }}>
          <Stack.Screen name="History" component={History} />
          <Stack.Screen name="Receipt">{() => null}</Stack.Screen>
        </Stack.Navigator>
      </NavigationContainer>
    </Provider>,
  );
});

/** Stores a payment like an answer of the server, and returns the row that a list would read. */
async function pay(transactionId: string, status: string, more?: Partial<TxnDetailsItem>) {
  const payment = { transactionId, status, entryType: 'CREDIT', amount: 5, ...more };
  await act(async () => {
    await TransactionRepository.writeTransactionsToDb([payment]);
  });
  return (await database.read(historyRowQuery(transactionId))) ?? {};
}

test('the card of an open payment shows its outcome while the screen is in front', async () => {
  const requested = await pay('T1', 'REQUESTED');
  await act(async () => show(requested));
  await pay('T1', 'PENDING');
  expect(await screen.findByText('Pending')).toBeOnTheScreen();

  await act(async () => navigation.navigate('Receipt'));
  await pay('T1', 'SUCCESS');
  expect(screen.getByText('Pending', { includeHiddenElements: true })).toBeTruthy();
  await act(async () => navigation.goBack());
  expect(await screen.findByText('+₹5')).toBeOnTheScreen();
  expect(screen.queryByText('Pending')).toBeNull();

  // The payment has ended, so later changes aren't shown.
  await pay('T1', 'FAILED');
  expect(screen.getByText('+₹5')).toBeOnTheScreen();
});

test('a reused card opens the receipt of the payment that it shows', async () => {
  const bill = { paymentSource: 'BILLS', upiRequestId: 'K2' };
  const rows = [await pay('T1', 'PENDING'), await pay('T2', 'SUCCESS', bill), {}];
  for (const row of rows) {
    await act(async () => show(row));
    await fireEvent.press(screen.getByRole('button'));
  }
  expect(mockHandled.map(({ url }) => url)).toEqual([
    expect.stringMatching(/^\/txn\/details_v2\?transactionId=T1&/),
    '/bills/transaction/version2/detail/v1?upiRequestId=K2',
  ]);
});
