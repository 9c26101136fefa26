import type { RichCard } from '@/network/wire/card';
import type { PaymentDetailsValue, ReceiptBarData } from '@/network/wire/receipt';
import type { ButtonValue, RenderableComponent } from '@/network/wire/value';
import { widget } from '../builders/page.ts';
import { card, cardList, picture, richText, type Card } from '../builders/widgets.ts';

export interface ReceiptContent {
  /** Tells how the payment went, such as "Paid to". */
  title: string;
  status: string;
  /** The name of the other party. */
  name: string;
  amount: string;
  time: string;
  /** Shown only in the picture that is shared. The page itself lists them below the receipt. */
  facts: Readonly<Record<string, string>>;
  buttons: RenderableComponent<ButtonValue>[];
  /** Further cards below the receipt. */
  below: Card[];
  isRecharge?: boolean;
}

/** The receipt at the top of a page, and the strip to which it shrinks when the page scrolls. */
export function receiptBar(origin: string, content: ReceiptContent): ReceiptBarData {
  const payment = summaryOf(content);
  const { icon } = lookOf(content.status);
  const cards: RichCard[] = [
    {
      ...payment,
      cardType: content.isRecharge ? 'RECHARGE_DETAILS' : 'PAYMENT_DETAILS',
      icon: icon ? picture(origin, icon, { width: 44, height: 44 }) : undefined,
      tagValue: { richText: richText(content.time, { style: small }) },
      style: { ...sides, marginTop: 24, marginBottom: 20 },
    },
    {
      type: 'PrimitiveCard',
      cardType: 'TRANSACTION_DETAILS',
      body: rowsOf(content.facts),
      style: { ...sides, alignSelf: 'stretch', marginTop: 8 },
    },
    {
      type: 'RichCard',
      cardType: 'MORE_DETAILS',
      actionButtons: content.buttons.map(({ value, action }, index) => ({
        // With this width, two buttons fit onto the smallest screens.
        value: { ...value, style: { width: 128, marginLeft: index > 0 ? 8 : 0 } },
        action,
      })),
      style: { marginLeft: 8, marginRight: 20, marginTop: 8, marginBottom: 12 },
    },
  ];
  return {
    collapsedWidget: widget('RECEIPT', { renderableComponents: [{ value: payment }] }),
    expandedWidget: widget('RECEIPT', {
      renderableComponents: cards.map((value) => ({ value })),
      subWidget: content.below.length > 0 ? cardList(content.below) : undefined,
    }),
  };
}

const looks: Readonly<Record<string, { color: string; icon?: string }>> = {
  SUCCESS: { color: '#039855', icon: 'transaction/check_verified.png' },
  PENDING: { color: '#DC6803' },
  REQUESTED: { color: '#DC6803' },
  DECLINED: { color: '#667085' },
  EXPIRED: { color: '#667085' },
};
const failed = { color: '#D92D20', icon: 'onboarding/alert-square.png' };
const lookOf = (status: string) => looks[status] ?? failed;

const INK = '#1D2939';
const sides = { marginLeft: 20, marginRight: 20 };
const small = { fontSize: 12, lineHeight: 18, color: '#667085' };

export function summaryOf({
  title,
  status,
  name,
  amount,
}: Pick<ReceiptContent, 'title' | 'status' | 'name' | 'amount'>): PaymentDetailsValue {
  const { color } = lookOf(status);
  return {
    superTitle: richText(title, {
      style: { fontSize: 14, lineHeight: 20, fontWeight: 'semibold', color },
    }),
    title: {
      value: richText(name, {
        noOfLines: 2,
        style: { fontSize: 20, lineHeight: 28, fontWeight: 'medium', color: INK },
      }),
    },
    description: {
      value: richText(amount, {
        style: { fontSize: 32, lineHeight: 40, fontWeight: 'bold', color: INK },
      }),
    },
  };
}

/** A card that lists facts with their names. */
export const factsCard = (facts: ReceiptContent['facts']): Card =>
  card('', undefined, undefined, {
    orientation: 'PORTRAIT',
    title: undefined,
    body: rowsOf(facts),
  });

/** Two rows for each fact: its name, and the fact below it. */
const rowsOf = (facts: ReceiptContent['facts']) =>
  Object.entries(facts).flatMap(([name, value], index) => [
    { title: richText(name, { containerStyle: { marginTop: index > 0 ? 8 : 0 }, style: small }) },
    {
      title: richText(value, {
        style: { fontSize: 14, lineHeight: 20, fontWeight: 'medium', color: INK },
      }),
    },
  ]);
