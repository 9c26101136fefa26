/*
 * Lists sample entries for headers, titles, the footer, buttons, a dialog and cards. Most entries
 * go through a helper that binds a view to a record and keeps that record beside the draw
 * function. Headers take another path, because they need state that changes on a press. The
 * samples share one copy action, so a tap has something to run without any server data.
 */
import { useState, type ComponentType } from 'react';
import type { GalleryEntry } from '@/gallery/GalleryEntry';
import type { Action } from '@/network/wire/action';
import type { RichCard } from '@/network/wire/card';
import type { ButtonValue, HeaderValue } from '@/network/wire/value';
import type { CardSummaryListData, WidgetProps } from '@/network/wire/widget';
import { staticImage } from '@/platform/assets/staticImage';
import { ButtonListWidget } from './ButtonListWidget';
import { CardSummaryList } from './CardSummaryList';
import { DialogWidget } from './DialogWidget';
import { FooterWidget } from './FooterWidget';
import { Header } from './Header';
import { CardWidget } from './showcase/CardWidget';
import { PageTitleWidget, RichTextTitleWidget } from './TitleWidgets';

/**
 * The type parameter is inferred from the view and the record together, so a record that the view
 * can't take is a compile error. The name also serves as the data id.
 */
function widget<Data>(
  View: ComponentType<WidgetProps<Data>>,
  name: string,
  record: Data,
): GalleryEntry {
  return { name, record, draw: () => <View widgetData={record} dataId={name} /> };
}

/**
 * Header takes `value` and not `widgetData`, so it can't go through `widget`.
 */
function header(name: string, record: HeaderValue): GalleryEntry {
  return { name, record, draw: () => <TurningHeader value={record} /> };
}

/**
 * Hooks need a component, and `draw` is a plain function that returns an element. The collapsed
 * state therefore lives here, and each mounted header has its own.
 */
function TurningHeader({ value }: { value: HeaderValue }) {
  // The header starts collapsed, and each press flips it. A header without `collapsible` gets the
  // same props.
  const [isCollapsed, setIsCollapsed] = useState(true);
  return (
    <Header value={value} isCollapsed={isCollapsed} onPress={() => setIsCollapsed(!isCollapsed)} />
  );
}

const copy: Action = {
  type: 'CLIENT_COPY_TO_CLIPBOARD',
  params: { clipboardText: 'asha@upi', clipboardNudgeText: 'UPI ID copied' },
};

/**
 * The given value is spread last, so it wins over the defaults. "Later" passes OUTLINE and loses
 * SOLID, while "Pay" passes only a style and stays SOLID. `satisfies` checks the shape without
 * widening the inferred type.
 */
const button = (title: string, value?: ButtonValue) => ({
  value: { title, buttonViewType: 'SOLID', ...value } satisfies ButtonValue,
  action: copy,
});

/**
 * Replaces the SOLID default when it is passed to `button`, as the header samples do for "Change"
 * and "Add".
 */
const link: ButtonValue = { buttonViewType: 'LINK', buttonSize: 'SMALL', style: { marginLeft: 8 } };

/**
 * The list, the strip and the entry with `failCard` share these three cards, so an edit here shows
 * in all of them. Only the settings around the cards differ between those entries.
 */
const cards: CardSummaryListData['renderableComponents'] = ['Bank accounts', 'Cards', 'Help'].map(
  (text) => ({ value: { type: 'PrimitiveCard', title: { value: { text } } }, action: copy }),
);

export const gallery: GalleryEntry[] = [
  header('Header with a title', { titleValue: { text: 'Your payments of this month' } }),
  header('Header with everything', {
    titleValue: {
      text: 'Bank accounts and cards',
      style: { fontSize: 20, lineHeight: 28, color: '#1D2939', fontWeight: 'semibold' },
    },
    subTitleValue: {
      text: 'asha@upi',
      showClipboard: true,
      clipboardText: 'asha@upi',
      actionButtons: [button('Change', link)],
    },
    tagValue: {
      style: { marginLeft: 8, paddingHorizontal: 8, borderRadius: 8, backgroundColor: '#D1FADF' },
      richText: { text: 'New', style: { fontSize: 12, lineHeight: 18, color: '#027A48' } },
    },
    collapsible: true,
    actionButton: button('Add', link),
  }),
  widget(PageTitleWidget, 'Page title that can be tapped', {
    pageTitle: { value: { titleValue: { text: 'Copy my UPI ID' } }, action: copy },
  }),
  widget(FooterWidget, 'Footer', {
    imageValue: {
      source: staticImage('new_scanner_footer/non_powered_by_upi_logo.png'),
      width: 180,
      height: 20,
    },
  }),
  widget(RichTextTitleWidget, 'Texts below each other', {
    orientation: 'PORTRAIT',
    containerStyle: { gap: 8 },
    renderableComponents: [
      { value: { text: 'Your money is safe.' } },
      {
        value: {
          text: 'Copy my UPI ID',
          style: { color: '#4D43FE', fontWeight: 'semibold' },
          icon: { source: staticImage('app/clipboard_new_1.png'), width: 20, height: 20 },
        },
        action: copy,
      },
    ],
  }),
  widget(RichTextTitleWidget, 'Texts in a row that wraps', {
    containerStyle: { gap: 8 },
    renderableComponents: ['Rent', 'Groceries', 'Travel', 'Cinema', 'Electricity', 'Water'].map(
      (text) => ({ value: { text, containerStyle: { backgroundColor: '#EEF4FF', padding: 8 } } }),
    ),
  }),
  widget(ButtonListWidget, 'One button', { buttonList: [button('Pay ₹350')] }),
  widget(ButtonListWidget, 'Two buttons, one stretches', {
    buttonList: [
      button('Pay', { style: { flex: 1 } }),
      button('Later', { buttonViewType: 'OUTLINE' }),
    ],
  }),
  widget(DialogWidget, 'Message with buttons', {
    icon: { source: staticImage('transaction/check_verified.png') },
    title: { text: 'Account linked' },
    description: { text: 'You can pay from your State Bank account now.' },
    buttonList: [button('Done')],
  }),
  widget(CardWidget, 'One card with a button of its own', {
    card: {
      value: {
        viewType: 'RICH_CARD',
        orientation: 'LANDSCAPE',
        title: { value: { text: 'Copy my UPI ID' } },
        next: button('Copy'),
      } as RichCard,
      action: copy,
    },
  }),
  widget(CardSummaryList, 'List of cards', {
    orientation: 'PORTRAIT',
    renderableComponents: cards,
  }),
  widget(CardSummaryList, 'Strip of cards', {
    orientation: 'LANDSCAPE',
    renderableComponents: cards,
  }),
  widget(CardSummaryList, 'Title in place of cards', {
    failCard: { value: { title: { text: 'Offers could not be loaded' } } },
    renderableComponents: cards,
  }),
];
