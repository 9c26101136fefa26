import type { HistoryRow } from './HistoryRow';
import { paymentOnCard, type PaymentOnCard } from './paymentOnCard';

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

test.each<[string, HistoryRow, Partial<PaymentOnCard>]>([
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
  ['a failure', failed, { amountTone: 'FADED', note: { text: 'Failed', tone: 'FAILED' } }],
  ['a refusal', { ...debit, status: 'DECLINED' }, { note: { text: 'Declined', tone: 'FAILED' } }],
  [
    'a late request',
    { ...debit, status: 'EXPIRED' },
    { note: { text: 'Expired', tone: 'FAILED' } },
  ],
  [
    'a status of a later version',
    { ...credit, status: 'ON HOLD' },
    { amount: '₹1500.5', amountTone: 'RECEIVED', note: { text: 'On Hold', tone: 'PLAIN' } },
  ],
  ['cashback', { ...debit, rewardsCashback: 20 }, { note: cashback('₹20') }],
  [
    'cashback in percent',
    { ...debit, rewardsCashback: 5, rewardsCashbackPercent: true },
    { note: cashback('5%') },
  ],
  [
    'cashback of a failure',
    { ...failed, rewardsCashback: 20 },
    { note: { text: 'Failed', tone: 'FAILED' } },
  ],
  [
    'cashback in words, also of a failure',
    { ...failed, rewardsCashbackString: '₹10 on its way', transactionType: 'MANDATE' },
    { note: cashback('₹10 on its way') },
  ],
  [
    'autopay that failed',
    { ...failed, transactionType: 'MANDATE' },
    { note: { tone: 'PLAIN', hasCashbackIcon: false, hasAutopayBadge: true } },
  ],
  [
    'autopay with cashback',
    { ...debit, transactionType: 'MANDATE', rewardsCashback: 20 },
    { note: { tone: 'PLAIN', hasCashbackIcon: true, hasAutopayBadge: true } },
  ],
  ['self pay', { ...debit, payeeName: 'Self pay' }, { title: 'Self Pay', picture: 'SELF_PAY' }],
  ['self pay that came in', { ...credit, payerName: 'Self pay' }, { picture: 'LETTER' }],
  ['sent by the wallet', { ...debit, purposeCode: '44' }, { picture: 'LETTER_WITH_BADGE' }],
  ['into the wallet', { ...debit, purposeCode: '41' }, { picture: 'UPI_LITE' }],
  ['another purpose', { ...debit, purposeCode: '00' }, { picture: 'LETTER' }],
  ['nothing known', {}, { title: '', amount: '₹0', date: '01 January ‘70', note: undefined }],
])('%s', (_, row, shown) => {
  expect(paymentOnCard(row)).toMatchObject(shown);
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
])('is told in one sentence: %#', (row, label) => {
  expect(paymentOnCard(row).label).toBe(label);
});
