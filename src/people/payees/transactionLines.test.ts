/*
 * Checks the line about a transaction, first its text and arrow by status and direction, and then
 * the whole way from a payee's card through the stored number to the upcall and back.
 */
import { requireAsset } from '@/platform/assets/requireAsset';
import { upcalls } from '@/platform/upcalls/upcalls';
import { MobileToVpaDataStore } from './MobileToVpaDataStore';
import { getRecentTxnBody, updateCardWithLastTxn } from './transactionLines';

/**
 * Months count from 0, so this is 5 January, at midnight in the local time zone.
 */
const epochTimestamp = new Date(2025, 0, 5).getTime();

// Only CREDIT counts as incoming. The SELF_PAY row has no status: its verb is chosen as if it were
// pending, while its arrow falls back to red.
test.each([
  ['DEBIT', 'SUCCESS', 1500, 'Sent ₹1,500 on 05 January ‘25', 'OUTGOING_ARROW_BLUE'],
  ['DEBIT', 'PENDING', 2.5, 'Requested ₹2.50 on 05 January ‘25', 'OUTGOING_ARROW_ORANGE'],
  ['SELF_PAY', undefined, 0, 'Requested ₹0 on 05 January ‘25', 'OUTGOING_ARROW_RED'],
  ['CREDIT', 'SUCCESS', 1, 'Received ₹1 on 05 January ‘25', 'INCOMING_ARROW_GREEN'],
  ['CREDIT', 'EXPIRED', 1, 'Request Expired ₹1 on 05 January ‘25', 'INCOMING_ARROW_RED'],
  ['REQUESTED', 'REQUESTED', 1, 'Requested ₹1 on 05 January ‘25', 'OUTGOING_ARROW_ORANGE'],
] as const)(
  'a %s with the status %s over ₹%d gets the line “%s”',
  (entryType, status, amount, text, arrow) => {
    const line = getRecentTxnBody({ entryType, status, amount, epochTimestamp });
    expect(line?.title?.text).toBe(text);
    expect(line?.image?.requireSource).toBe(requireAsset(arrow));
  },
);

test('a transaction without amount and date still gets a line', () => {
  // The text ends with a space, because the missing date leaves an empty string after "on".
  expect(getRecentTxnBody({})?.title?.text).toBe('Requested ₹0 on ');
  expect(getRecentTxnBody(undefined)).toBeNull();
});

test("a payee's card shows the newest transaction with their address or number", async () => {
  // The second, empty transaction must not add a line, since only the first is used.
  const read = jest.fn(async () => [{ entryType: 'DEBIT', status: 'SUCCESS', epochTimestamp }, {}]);
  upcalls.register('getTransactionByVpaORMobileNumber', read);
  // Storing this pair first lets the number be found from the address. Otherwise the upcall would
  // get no number.
  await MobileToVpaDataStore.writeVpaForMobile({
    type: 'KVUPI__PHONE_TO_VPA',
    dataSyncStatus: true,
    hasDataChanged: true,
    digest: 'd',
    mobile: '9876543210',
    vpa: 'ravi@kv',
  });
  const card = { description: { value: { text: 'ravi@kv' } } };
  expect(await updateCardWithLastTxn(card)).toMatchObject({
    ...card,
    body: [{ title: { text: 'Sent ₹0 on 05 January ‘25' } }],
  });
  expect(read).toHaveBeenCalledWith('ravi@kv', '9876543210');

  read.mockResolvedValue([]);
  // `toBe` checks that the very same card comes back, not a copy.
  expect(await updateCardWithLastTxn(card)).toBe(card);
  const unnamed = { title: { value: { text: 'Ravi' } } };
  expect(await updateCardWithLastTxn(unnamed)).toBe(unnamed);
  // The card without a description ends early, so the upcall count stays at the two calls for the
  // card with an address.
  expect(read).toHaveBeenCalledTimes(2);
});
