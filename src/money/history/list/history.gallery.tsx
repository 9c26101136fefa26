import type { GalleryEntry } from '@/gallery/GalleryEntry';
import { RenderRecentTransactionCard } from '../payee/RecentTransactionCard';
import type { HistoryRow } from './HistoryRow';
import { HistoryCardProvider, RenderTransactionCard } from './TransactionHistoryCard';

const payment: HistoryRow = {
  id: 'T1',
  entryType: 'DEBIT',
  status: 'SUCCESS',
  amount: 250,
  payeeName: 'MEERA IYER',
  payerName: 'RAVI MENON',
  epochTimestamp: Date.UTC(2026, 11, 21, 9),
};

const rows: readonly HistoryRow[] = [
  payment,
  { ...payment, entryType: 'CREDIT', amount: 500 },
  { ...payment, status: 'PENDING' },
  { ...payment, status: 'FAILED', rewardsCashbackString: '₹10 on its way' },
  { ...payment, status: 'FAILED' },
  { ...payment, rewardsCashback: 20 },
  { ...payment, rewardsCashback: 5, rewardsCashbackPercent: true },
  { ...payment, transactionType: 'MANDATE' },
  { ...payment, transactionType: 'MANDATE', rewardsCashback: 20 },
  { ...payment, payeeName: 'Self pay' },
  { ...payment, purposeCode: '44' },
  { ...payment, purposeCode: '41' },
  { ...payment, status: 'REQUESTED', entryType: 'REQUESTED' },
  { ...payment, payeeName: 'PANDIT KULKARNI SWEETS PRIVATE LIMITED', amount: 1234567.5 },
  { ...payment, rewardsCashbackString: '₹10 cashback will be in your account by Monday' },
  {},
];

const lastPayments: readonly HistoryRow[] = [
  payment,
  { ...payment, entryType: 'CREDIT', amount: 123456.5 },
  { ...payment, status: 'EXPIRED', amount: 123456.5 },
];

const nothing = () => undefined;

export const gallery: GalleryEntry[] = [
  {
    name: 'Payments of a month',
    draw: () => (
      <HistoryCardProvider onChange={nothing}>
        {[{ title: "December '26" }, ...rows].map((item, index) => (
          <RenderTransactionCard key={index} item={item} />
        ))}
      </HistoryCardProvider>
    ),
  },
  {
    name: 'The last payment with a payee',
    draw: () =>
      lastPayments.map((transaction, index) => (
        <RenderRecentTransactionCard key={index} transaction={transaction} onPress={nothing} />
      )),
  },
];
