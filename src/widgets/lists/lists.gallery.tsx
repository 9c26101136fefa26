import type { ComponentType } from 'react';
import type { GalleryEntry } from '@/gallery/GalleryEntry';
import type { Action } from '@/network/wire/action';
import type { PrimitiveCard } from '@/network/wire/card';
import type { RenderableComponent } from '@/network/wire/value';
import type { WidgetProps } from '@/network/wire/widget';
import { staticImage } from '@/platform/assets/staticImage';
import { GroupListWidget } from './GroupListWidget';
import { KeyValueWidget } from './KeyValueWidget';
import { PrimitiveCardsList } from './LinkUPIAccounts';
import { MarkdownWidget } from './MarkdownWidget';
import { TextListWidget } from './TextListWidget';

function widget<Data>(
  View: ComponentType<WidgetProps<Data>>,
  name: string,
  record: Data,
): GalleryEntry {
  return { name, record, draw: () => <View widgetData={record} dataId={name} /> };
}

const copy: Action = {
  type: 'CLIENT_COPY_TO_CLIPBOARD',
  params: { clipboardText: 'asha@upi', clipboardNudgeText: 'UPI ID copied' },
};

const card = (text: string, description?: string): RenderableComponent<PrimitiveCard> => ({
  value: {
    type: 'PrimitiveCard',
    title: { value: { text } },
    ...(description && { description: { value: { text: description } } }),
  },
  action: copy,
});

const longText =
  'A text that goes on for longer than any row of a phone is wide, so that it has to wrap';

const sections = {
  accounts: {
    title: { text: 'Savings accounts' },
    list: [card('State Bank of India', '•••• 4821'), card('HDFC Bank', '•••• 0937')],
  },
  failure: {
    title: { text: 'Credit cards' },
    failCard: {
      value: {
        title: { text: 'No answer, try again' },
        actionIcon: { source: staticImage('app/clipboard_new_1.png'), width: 20, height: 20 },
        style: { backgroundColor: '#FEF3F2', borderRadius: 8 },
      },
      action: copy,
    },
  },
};

const markdown = `# Terms of use

Everybody who pays here **agrees** to the _terms_ below. Read them at [the bank's page](https://example.com/terms).

## What is yours

1. Your money
2. Your **UPI PIN**, which nobody may ask you for

- ${longText}
- <b>HTML</b> stays text

| Day | Limit |
| --- | --- |
| Monday | ₹1,00,000 |

> A quotation`;

export const gallery: GalleryEntry[] = [
  ...Object.entries(sections).map(([name, record]) => ({
    name: `Accounts to link: ${name}`,
    record,
    draw: () => <PrimitiveCardsList {...record} />,
  })),
  widget(KeyValueWidget, 'Keys and values', {
    title: { text: 'Account' },
    keyValuePairs: [
      { richTextKey: { text: 'Bank' }, richTextValue: { text: 'HDFC' } },
      {
        richTextKey: { text: 'UPI ID' },
        richTextValue: {
          text: 'asha@upi',
          actionButtons: [{ value: { title: 'Copy', buttonViewType: 'LINK' }, action: copy }],
        },
      },
      { richTextKey: { text: longText }, richTextValue: { text: longText } },
    ],
    submitButton: { button: { value: { title: 'Done', buttonViewType: 'SOLID' }, action: copy } },
  }),
  widget(KeyValueWidget, 'Keys and values: only a title', { title: { text: 'Account' } }),
  widget(TextListWidget, 'Texts behind dots', {
    textListComponent: { value: { textList: ['One', 'One', longText] } },
    button: { value: { title: 'Copy my UPI ID', buttonViewType: 'SOLID' }, action: copy },
  }),
  widget(GroupListWidget, 'Cards in groups', {
    items: [
      { id: 'june', parentId: null, renderableComponent: card('June') },
      { id: 'rent', parentId: 'june', renderableComponent: card('Rent', '₹12,000') },
      { id: 'june', parentId: null, renderableComponent: card('June') },
      { id: 'tea', parentId: 'june', renderableComponent: card('Tea', '₹20') },
    ],
  }),
  widget(GroupListWidget, 'Cards in groups: none came', {
    failCard: {
      value: {
        title: { value: { text: 'Payments could not be loaded' } },
        subtitle: { value: { text: 'Pull down to try again' } },
        icon: { source: staticImage('transaction/check_verified.png'), width: 48, height: 48 },
        style: { alignItems: 'center' },
      },
    },
  }),
  widget(MarkdownWidget, 'Markdown', { text: markdown }),
];
