import { PaymentSource } from '@/db/columns';
import type { ImageValue, RichTextValue } from '@/network/wire/value';
import { staticImage } from '@/platform/assets/staticImage';

/** Returns the card that is shown in place of an empty history. */
export function getFailCardData(source?: string) {
  const { title, subtitle } = source === PaymentSource.BILLS ? noRecharges : noTransactions;
  return {
    type: 'ActionCardValue',
    actionIcon: null,
    icon: {
      type: 'ImageValue',
      source: staticImage('transaction/emnpty_txn_history.png'),
      alternateText: 'No transactions yet!',
      height: 150,
      width: 140,
      style: { marginBottom: 16 },
    } satisfies ImageValue,
    style: { alignItems: 'center', flex: 1 },
    subtitle: centredText(subtitle),
    tagValue: null,
    title: centredText(title),
  };
}

const noTransactions = {
  title: 'No transactions yet!',
  subtitle: 'Start spending to earn cashback and exciting rewards ',
};
const noRecharges = {
  title: 'No recharge history yet!',
  subtitle: 'Stay connected with your friends and family with a quick recharge',
};

function centredText(text: string): RichTextValue {
  return { type: 'RichTextValue', text, showClipboard: false, style: { textAlign: 'center' } };
}
