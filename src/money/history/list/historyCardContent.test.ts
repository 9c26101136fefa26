import { historyCardContent, type HistoryCardContent } from './historyCardContent';
import type { HistoryRow } from './HistoryRow';

const debit: HistoryRow = {
  id: 'T1',
  entryType: 'DEBIT',
  status: 'SUCCESS',
  amount: 1500.5,
  payeeName: 'CORNER SHOP',
  payerName: 'ASHA RAO',
  epochTimestamp: Date.UTC(2024, 0, 5),
};
const credit: HistoryRow = { ...debit, entryType: 'CREDIT' };
const request: HistoryRow = { ...debit, entryType: 'REQUESTED', status: 'REQUESTED' };
const failed: HistoryRow = { ...debit, status: 'FAILED' };

const shop = { title: 'Corner Shop', date: '05 January ‘24', picture: 'LETTER' } as const;
const cashback = (text: string) => ({ text, tone: 'CASHBACK', hasCashbackIcon: true }) as const;

test.each<[string, HistoryRow, Partial<HistoryCardContent>]>([
  ['money sent', debit, { ...shop, amount: '₹1500.5', amountTone: 'PLAIN', note: undefined }],
  ['money received', credit, { title: 'Asha Rao', amount: '+₹1500.5', amountTone: 'RECEIVED' }],
  [
    'a pending credit',
    { ...credit, status: 'PENDING' },
    { amount: '₹1500.5', amountTone: 'FADED', note: { text: 'Pending', tone: 'PENDING' } },
  ],
  [
    'a requested credit',
    { ...credit, status: 'REQUESTED' },
    { amount: '₹1500.5', amountTone: 'RECEIVED', note: { text: 'Requested', tone: 'REQUESTED' } },
  ],
  ['a request', request, { ...shop, amountTone: 'PLAIN' }],
  ['a failed payment', failed, { amountTone: 'FADED', note: { text: 'Failed', tone: 'FAILED' } }],
  [
    'a declined payment',
    { ...debit, status: 'DECLINED' },
    { note: { text: 'Declined', tone: 'FAILED' } },
  ],
  [
    'an expired request',
    { ...debit, status: 'EXPIRED' },
    { note: { text: 'Expired', tone: 'FAILED' } },
  ],
  [
    'a payment with an unknown status',
    { ...credit, status: 'ON HOLD' },
    { amount: '₹1500.5', amountTone: 'RECEIVED', note: { text: 'On Hold', tone: 'PLAIN' } },
  ],
  ['a payment with cashback', { ...debit, rewardsCashback: 20 }, { note: cashback('₹20') }],
  [
    'a payment with cashback in percent',
    { ...debit, rewardsCashback: 5, rewardsCashbackPercent: true },
    { note: cashback('5%') },
  ],
  [
    'a failed payment with cashback',
    { ...failed, rewardsCashback: 20 },
    { note: { text: 'Failed', tone: 'FAILED' } },
  ],
  [
    "a failed payment with the server's text about cashback",
    { ...failed, rewardsCashbackString: '₹10 on its way', transactionType: 'MANDATE' },
    { note: cashback('₹10 on its way') },
  ],
  [
    'a failed autopay payment',
    { ...failed, transactionType: 'MANDATE' },
    { note: { tone: 'PLAIN', hasCashbackIcon: false, hasAutopayBadge: true } },
  ],
  [
    'an autopay payment with cashback',
    { ...debit, transactionType: 'MANDATE', rewardsCashback: 20 },
    { note: { tone: 'PLAIN', hasCashbackIcon: true, hasAutopayBadge: true } },
  ],
  [
    'a transfer to oneself',
    { ...debit, payeeName: 'Self pay' },
    { title: 'Self Pay', picture: 'SELF_PAY' },
  ],
  [
    'an incoming transfer from oneself',
    { ...credit, payerName: 'Self pay' },
    { picture: 'LETTER' },
  ],
  ['money sent from UPI Lite', { ...debit, purposeCode: '44' }, { picture: 'LETTER_WITH_BADGE' }],
  ['money loaded into UPI Lite', { ...debit, purposeCode: '41' }, { picture: 'UPI_LITE' }],
  ['a payment with another purpose code', { ...debit, purposeCode: '00' }, { picture: 'LETTER' }],
  ['an empty record', {}, { title: '', amount: '₹0', date: '01 January ‘70', note: undefined }],
])('the card of %s shows its texts and pictures', (_, row, shown) => {
  expect(historyCardContent(row)).toMatchObject(shown);
});

test.each<[HistoryRow, string]>([
  [credit, 'Asha Rao, +₹1500.5, Success, 05 January ‘24'],
  [
    { ...debit, rewardsCashback: 20 },
    'Corner Shop, ₹1500.5, Success, Cashback: ₹20, 05 January ‘24',
  ],
  [
    { ...failed, transactionType: 'MANDATE' },
    'Corner Shop, ₹1500.5, Failed, Autopay, 05 January ‘24',
  ],
])('screen readers get the whole card as one text (case %#)', (row, label) => {
  expect(historyCardContent(row).label).toBe(label);
});
