import type { GalleryEntry } from '@/gallery/GalleryEntry';
import type { AmountWidgetData } from '@/network/wire/widget';
import { fetchUPILiteConfig } from '@/platform/remoteConfig/fetchUPILiteConfig';
import { RichActionCardView } from '@/serverPages/cards/RichActionCardView';
import type { RankedPayerAccount } from '../accounts/ranking';
import type { Payer } from '../accounts/whoPays';
import { getAmountInputMockedData, type PayeeOnPage } from './amountPage';
import { getPrimaryBankCard } from './payFromCard';
import { lowSuccessProps } from './receiverBankDown';
import { UPIAmountWidget } from './UPIAmountWidget';

const account = (fields: Partial<RankedPayerAccount>): Payer => ({
  kind: 'ACCOUNT',
  id: 'B1',
  account: {
    bankAccountUniqueId: 'B1',
    bankName: 'State Bank of India',
    maskedAccountNumber: 'XX1001',
    disabled: false,
    ...fields,
  },
});
const savings = account({});
const credit = account({
  bankAccountType: 'CREDIT',
  bankName: 'Axis Bank',
  maskedAccountNumber: 'XX2002',
});
const wallet: Payer = { kind: 'WALLET', id: 'B1|LRN1', balance: '800.00' };

interface Sample {
  payer?: Payer;
  isHeld?: boolean;
  change?: (data: AmountWidgetData) => AmountWidgetData;
}

function amountOf(
  name: string,
  payee: PayeeOnPage,
  { payer = savings, isHeld, change }: Sample = {},
) {
  const data = getAmountInputMockedData(payee, !isHeld, 'VPA').slots[0].widget.data;
  const primaryBankCard = getPrimaryBankCard(payer, true, fetchUPILiteConfig().uiDetails);
  const record = { ...data, ...change?.(data), primaryBankCard };
  return { name, record, draw: () => <UPIAmountWidget widgetData={record} /> };
}

const question = lowSuccessProps(() => undefined);

export const gallery: GalleryEntry[] = [
  amountOf('No amount yet', {}),
  ...['5', '1500', '12345', '123456.5', '12345678', '9999999.99'].map((amount) =>
    amountOf(`Amount of ${amount}`, { amount }),
  ),
  amountOf('A fixed amount and note', { amount: '350', amountDisabled: true, remarks: 'Order 7' }),
  amountOf('An amount that is too high', { amount: '200000' }),
  amountOf('A payee that is still looked up', { amount: '500' }, { isHeld: true }),
  amountOf('Paid by the wallet', { amount: '500' }, { payer: wallet }),
  amountOf('Paid by a credit card', { amount: '500' }, { payer: credit }),
  {
    name: 'The payee’s bank is down',
    record: question,
    draw: () => <RichActionCardView {...question} />,
  },
];
