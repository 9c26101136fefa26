/*
 * Provides sample data for widgets that show rows of accounts, payments, texts or table cells, and
 * for the search bar. Most are fixed objects that cover usual, long, incomplete and empty data.
 * The payments are different: the widget starts with the first part of a list, and an action in it
 * asks for the next one, which `paymentsOfPage` computes from the page number alone. Nothing is
 * remembered between parts, so the same number always gives the same payments.
 */
import type {
  GroupListEntry,
  GroupListWidgetData,
  KeyValueWidgetData,
  LinkUPIAccountsData,
  MarkdownWidgetData,
  PaginationAnswer,
  TableWidgetData,
  TextListWidgetData,
} from '@/network/wire/list';
import type { SearchWidgetData } from '@/network/wire/search';
import { action, navigate } from '../../../builders/action.ts';
import {
  entry,
  longText,
  longTitle,
  longWord,
  type WidgetEntry,
} from '../../../builders/samples.ts';
import { button, card, picture, richText } from '../../../builders/widgets.ts';
import { bankSearch } from '../../banks.ts';

const open = navigate('/demo/two');

/**
 * A section shows either its list or a card for its failure, and the usual sample has one of each,
 * so one part can fail while the other is still usable.
 */
const accounts = entry<LinkUPIAccountsData>('UPI_ACCOUNT_WIDGET', 'Accounts', ({ origin }) => {
  const actionIcon = picture(origin, 'app/chevron_right_new_1.png', { width: 24, height: 24 });
  return {
    'As usual': {
      sections: [
        {
          title: { text: 'Savings accounts' },
          list: [card('State Bank of India XX1001', 'Has a UPI PIN', open)],
        },
        {
          title: { text: 'Credit cards' },
          failCard: {
            value: { title: richText('No answer, try again'), actionIcon },
            action: open,
          },
        },
      ],
      // Only this sample has a button, because a page has room for only one of this kind.
      continueButton: { button: button('Continue', open, { disabled: false }) },
    },
    'Long texts': {
      sections: [
        { title: { text: longTitle }, list: [card(longTitle, longText, open)] },
        { failCard: { value: { title: richText(longText), actionIcon }, action: open } },
      ],
    },
    'Fields missing': {
      sections: [{}, { title: { text: 'Only a title' } }, { list: [{}, card('Without a title')] }],
    },
    Empty: {},
  };
});

const months = ['June', 'May', 'April'];
/** So many payments that the end of the first part of the list is far below the screen. */
const PAYMENTS = 24;

/**
 * The payments of one part of the list, which the app loads part by part. Each part begins with the
 * month with which the part before has ended.
 */
export function paymentsOfPage(number: number): PaginationAnswer {
  // Page numbers start at 1. Page 1 gives `slice(0, 1)`, which is June; page 2 gives `slice(0,
  // 2)`, June and May; page 3 gives `slice(1, 3)`, May and April. `Math.max` matters for page 1,
  // where -1 would count from the end of the array.
  const heads = months.slice(Math.max(0, number - 2), number);
  // Each part has 24 payments, however many months it covers: 24 for June on page 1, then 12 for
  // each of two months. `PAYMENTS` should stay divisible by two for that. A month that spans two
  // parts has its head sent in both, with the same id.
  const data = heads.flatMap((month) => [
    head(month),
    ...Array.from({ length: PAYMENTS / heads.length }, (_, index) => payment(month, number, index)),
  ]);
  // The action names the page after this one. It is sent only while more months follow, so page 2
  // points to page 3, and page 3 leaves it out, which ends the list.
  const next = { paginationAction: action('DEV__MORE', { params: { page: number + 1 } }) };
  return { data, updatedPaginationContext: number < months.length ? next : undefined };
}

/**
 * The id is the month itself, and payments refer to it as their `parentId`. A head has `null`
 * there, as it belongs to nothing.
 */
const head = (month: string): GroupListEntry => ({
  id: month,
  parentId: null,
  renderableComponent: card(month, undefined, undefined, {
    style: { backgroundColor: '#F9FAFB', borderWidth: 0, paddingLeft: 0 },
  }),
});

/**
 * The page is part of the id because the index starts again at 0 for each month of each part:
 * `June-1-0` and `June-2-0` are different payments. The texts make a part recognisable on the
 * screen: page 2, May and index 3 give "₹221 to Meera" and "4 May, page 2".
 */
const payment = (month: string, page: number, index: number): GroupListEntry => ({
  id: `${month}-${page}-${index}`,
  parentId: month,
  renderableComponent: card(
    `₹${page * 100 + index * 7} to Meera`,
    `${index + 1} ${month}, page ${page}`,
    open,
  ),
});

/**
 * The usual sample passes on the action for page 2, so scrolling can go on from there. The failure
 * uses the same payments without that action, so it stays at the first part.
 */
const payments = entry<GroupListWidgetData>('SECTION_LIST_WIDGET', 'Payments by month', () => {
  const { data, updatedPaginationContext } = paymentsOfPage(1);
  const title = { value: richText('No payments yet') };
  return {
    'As usual': { items: data, paginationContext: updatedPaginationContext },
    'Long texts': {
      items: [{ id: 'long', parentId: null, renderableComponent: card(longTitle, longText, open) }],
    },
    'Fields missing': {
      items: [{}, { id: 'only' }, { renderableComponent: card('Without an id') }],
    },
    Empty: {},
    'A failure': { items: data, failCard: { value: { title } } },
  };
});

const keyValues = entry<KeyValueWidgetData>('KEY_VALUE', 'Keys and values', () => {
  // Always fills both sides of a row. The samples with a missing key or value therefore write
  // their rows by hand.
  const pair = (key: string, value: string) => ({
    richTextKey: richText(key),
    richTextValue: richText(value),
  });
  // Belongs to the whole widget. The sample with a button in a row leaves it out and puts its
  // button into the value instead.
  const submitButton = { button: button('Change them', open) };
  return {
    'As usual': {
      title: { text: 'Your account' },
      keyValuePairs: [pair('Bank', 'HDFC'), pair('Account', 'XX1002'), pair('IFSC', 'HDFC0000001')],
      submitButton,
    },
    'Long texts': {
      title: { text: longTitle },
      keyValuePairs: [pair(longTitle, longTitle), pair('Address', longWord), pair(longText, '₹1')],
      submitButton,
    },
    'With a button in a row': {
      keyValuePairs: [
        {
          richTextKey: richText('UPI ID'),
          richTextValue: richText('asha@kavora', {
            actionButtons: [button('Change', open, { buttonViewType: 'LINK' })],
          }),
        },
      ],
    },
    'Fields missing': {
      keyValuePairs: [{ richTextKey: richText('Bank') }, { richTextValue: richText('HDFC') }, {}],
    },
    Empty: {},
  };
});

const texts = entry<TextListWidgetData>('TEXTLIST', 'Text list', () => {
  // Returns the whole wrapper around the list, so it can be a sample by itself or be spread beside
  // a button. The usual sample has "Free of charge" twice, so a text alone can't serve as the key
  // of a row.
  const listOf = (...textList: string[]) => ({ textListComponent: { value: { textList } } });
  return {
    'As usual': {
      ...listOf('Free of charge', 'Works on every day', 'Free of charge'),
      button: button('Agree', open),
    },
    'Long texts': listOf(longTitle, longText, longWord),
    'Fields missing': { button: button('Only a button', open) },
    Empty: {},
  };
});

const table = entry<TableWidgetData>('TABLE_V4', 'Table', () => {
  const text = (value: string) => ({ cellType: 'TEXT', value: { text: value } });
  // A missing subtitle stays `undefined` instead of becoming an empty rich text, so the cell has
  // just one text.
  const rich = (title: string, subTitle?: string) => ({
    cellType: 'RICH_TEXT',
    value: { title: richText(title), subTitle: subTitle ? richText(subTitle) : undefined },
  });
  // Two columns, matched by two cells in each usual row. The incomplete sample breaks that match:
  // its rows have three cells, none and one, and some of the cells lack a value or even a type.
  const columnsData = { columns: [{ header: 'Month' }, { header: 'Paid' }] };
  return {
    'As usual': {
      title: { text: 'What you have paid' },
      tableData: {
        border: true,
        columnsData,
        rows: [
          [text('June'), rich('₹500', 'In two parts')],
          [text('May'), rich('₹1,200')],
        ],
      },
    },
    'Long texts': {
      title: { text: longTitle },
      tableData: {
        border: true,
        columnsData: { columns: [{ header: longTitle }, { header: longWord }] },
        rows: [[text(longWord), rich(longTitle, longText)]],
      },
    },
    'Fields missing': {
      tableData: {
        columnsData: { columns: [{ header: 'Month' }, {}] },
        rows: [[text('June'), { cellType: 'DATE' }, {}], [], [{ cellType: 'RICH_TEXT' }]],
      },
    },
    'Without a head': { tableData: { border: true, rows: [[text('June')]] } },
    Empty: {},
  };
});

/** Each paragraph has three lines: a heading, a text and an empty line. */
const paragraphs = Array.from({ length: 49 }, (_, index) => {
  // Every seventh rule, starting with the first, is a list item with bold text: rules 1, 8, 15 and
  // so on up to 43, seven in all. The other 42 are plain sentences with their own number.
  const text =
    index % 7 === 0 ? '- **Free** of charge' : `Whoever pays agrees to rule ${index + 1}.`;
  // The last line break only ends the text. The empty line between two rules appears when the
  // paragraphs are joined with another break.
  return `## Rule ${index + 1}\n${text}\n`;
});

/**
 * The link in the terms is built from the origin of the visit, so it leads back to the server that
 * sent the page.
 */
const markdown = entry<MarkdownWidgetData>('MARKDOWN_WIDGET', 'Markdown', ({ origin }) => ({
  'As usual': {
    text: `# Terms\nThey stand [on our website](${origin}/app/), too.\n\n${paragraphs.join('\n')}`,
  },
  'Long texts': { text: `# ${longTitle}\n${longText}\n\n1. ${longWord}\n2. ${longText}` },
  'A table and a quotation': {
    text: '| Day | Limit |\n| --- | --- |\n| Monday | ₹1,00,000 |\n\n> Nobody may ask for your _PIN_.',
  },
  'Fields missing': { text: 'A text without a heading, and <b>raw HTML</b>' },
  Empty: {},
}));

const searches = entry<SearchWidgetData>('SEARCH_WIDGET', 'Search bars', ({ origin }) => {
  // Takes the widget that the bank search itself uses, so the usual sample follows any change made
  // there. The cast narrows its data to the type that this entry needs.
  const usual = bankSearch(origin, {}).data as SearchWidgetData;
  // Builds a complete `searchBar` with nothing but a hint. The spread in "Long texts" is shallow,
  // so this replaces the usual bar as a whole and keeps only the fields beside it, such as the
  // data providers.
  const text = (value: string) => ({ searchBar: { value: { searchHint: { text: value } } } });
  return {
    'As usual': usual,
    'Long texts': { ...usual, ...text(longText) },
    'Fields missing': {
      ...text('Without an icon'),
      dataProviders: [
        {},
        { type: 'PRE_FETCHED', searchValues: [{}, { title: { value: richText('A bank') } }] },
      ],
    },
    Empty: {},
  };
});

/** Widgets that list texts or cards. */
export const lists: readonly WidgetEntry[] = [
  accounts,
  payments,
  keyValues,
  texts,
  table,
  markdown,
  searches,
];
