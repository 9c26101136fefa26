import { View } from 'react-native';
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

const rows: Readonly<Record<string, HistoryRow>> = {
  'Money sent': payment,
  'Money received': { ...payment, entryType: 'CREDIT', amount: 500 },
  Pending: { ...payment, status: 'PENDING' },
  'Failed, with cashback': {
    ...payment,
    status: 'FAILED',
    rewardsCashbackString: '₹10 on its way',
  },
  Failed: { ...payment, status: 'FAILED' },
  Cashback: { ...payment, rewardsCashback: 20 },
  'Cashback in percent': { ...payment, rewardsCashback: 5, rewardsCashbackPercent: true },
  Autopay: { ...payment, transactionType: 'MANDATE' },
  'Autopay with cashback': { ...payment, transactionType: 'MANDATE', rewardsCashback: 20 },
  'Between own accounts': { ...payment, payeeName: 'Self pay' },
  'Sent by the wallet': { ...payment, purposeCode: '44' },
  'Into the wallet': { ...payment, purposeCode: '41' },
  Requested: { ...payment, status: 'REQUESTED', entryType: 'REQUESTED' },
  'A long name and amount': {
    ...payment,
    payeeName: 'THE CORNER SHOP FOR ALL THAT IS SWEET PRIVATE LIMITED',
    amount: 1234567.5,
    status: 'PENDING',
  },
  'Nothing known': {},
};

const lastPayments: Readonly<Record<string, HistoryRow>> = {
  'Last payment sent': payment,
  'Last payment received': { ...payment, entryType: 'CREDIT', amount: 123456.5 },
  'Last payment expired': { ...payment, status: 'EXPIRED', amount: 123456.5 },
};

const nothing = () => undefined;

export const gallery: GalleryEntry[] = [
  {
    name: 'Month',
    draw: () => <RenderTransactionCard item={{ title: "December '26" }} />,
  },
  ...Object.entries(rows).map(([name, row]) => ({
    name,
    record: row,
    draw: () => (
      <HistoryCardProvider onChange={nothing}>
        <RenderTransactionCard item={row} />
      </HistoryCardProvider>
    ),
  })),
  ...Object.entries(lastPayments).map(([name, transaction]) => ({
    name,
    record: transaction,
    draw: () => (
      <View>
        <RenderRecentTransactionCard transaction={transaction} onPress={nothing} />
      </View>
    ),
  })),
];
