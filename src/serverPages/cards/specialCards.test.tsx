/*
 * Checks the helpers that split, shrink and align the texts of cards, and then the texts that
 * whole cards show. The helpers are called directly with small inputs. The cards go through
 * `ValueMapper` and are really rendered, so the last table also covers the choice of the view and
 * the order of the texts on the screen.
 */
import { render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import type { PrimitiveCard } from '@/network/wire/card';
import type { ServerTextStyle } from '@/network/wire/style';
import type { RichTextRange, TagValue } from '@/network/wire/value';
import { WhenLoaded } from '@/platform/ui/lazyView';
import { drawnViews } from '@/testing/drawnViews';
import type { AnyCard } from './cardViews';
import { keyAndValue } from './KeyValueCard';
import { shrinkLongTitle } from './TitleCards';
import { ValueMapper } from './ValueMapper';
import { alignmentOf } from './VerticalCard';

const text = (content: string, noOfLines?: number) => ({ value: { text: content, noOfLines } });

// The cut is at the start of the first range. In the second row that is index 4: the key 'Due '
// keeps its space, while the value is trimmed and runs on past the range's end at 5. Without a
// start index the whole text is the value.
test.each<[string, RichTextRange[] | undefined, string, string]>([
  ['Amount: ₹500', [{ startIndex: 8, endIndex: 12 }], 'Amount: ', '₹500'],
  ['Due  on Friday ', [{ startIndex: 4, endIndex: 5 }, { startIndex: 8 }], 'Due ', 'on Friday'],
  [' On Friday ', undefined, '', 'On Friday'],
  ['On Friday', [{ endIndex: 2 }], '', 'On Friday'],
])(
  'the row %j with the styled ranges %j has the key %j and the value %j',
  (content, styles, key, value) => {
    const row = keyAndValue({ text: content, styles, style: { fontSize: 14, lineHeight: 20 } });
    expect(row.key).toEqual({ text: key, style: { fontSize: 14, lineHeight: 14 } });
    // The value takes its style from the first range and not from the row, so the row's font size
    // isn't expected here. Its line height is still the row's font size, 14 in place of 20.
    expect(row.value).toEqual({ text: value, style: { ...styles?.[0], lineHeight: 14 } });
  },
);

// Seven characters keep their size and eight shrink, here from 40 to 30. The size 12 goes down
// only to 10, and 8 stays 8. A style without a font size doesn't gain one.
test.each<[string, ServerTextStyle | undefined, number | undefined]>([
  ['Offers!', { fontSize: 40 }, 40],
  ['Offers!!', { fontSize: 40 }, 30],
  ['Offers!!', { fontSize: 12 }, 10],
  ['Offers!!', { fontSize: 8 }, 8],
  ['Offers!!', { color: 'red' }, undefined],
  ['Offers!!', undefined, undefined],
])('the title %j with the style %j is drawn with the font size %s', (content, style, size) => {
  expect(shrinkLongTitle({ text: content, style }).style?.fontSize).toBe(size);
});

// A super title limited to two lines outweighs a title limited to one. A super title without a
// limit leaves the decision to the title.
test.each<[PrimitiveCard, string | undefined]>([
  [{ superTitle: { noOfLines: 2 }, title: text('', 1) }, 'center'],
  [{ superTitle: {}, title: text('', 1) }, 'stretch'],
  [{ description: text('', 1) }, 'stretch'],
  [{}, 'center'],
])('the texts of the card %j have the alignment "%s"', (card, align) => {
  expect(alignmentOf(card, { alignItems: 'center' })).toBe(align);
});

const tag: TagValue = { text: 'New', richText: { text: 'ignored' } };
const whyButton = { value: { title: 'Why?' } };
/**
 * The null entry must add no text and must not break the card.
 */
const body = [{ title: { text: 'One' }, subTitle: { text: 'Two' } }, null as never];
const common: AnyCard = { title: text('Title'), superTitle: { text: 'Small' } };
const next = { value: { title: 'Go' } };

// The texts are listed in the order in which they are drawn. A row without a styled range has an
// empty key, hence the '' before 'One'. An empty avatar shows the first letter of the title, or
// nothing if there is no title.
test.each<[AnyCard, string[]]>([
  [{ ...common, cardType: 'KEY_VALUE_V2', body }, ['Small', 'Title', '', 'One']],
  [{ cardType: 'SCALABLE_TITLE', title: text(''), description: text('Below') }, []],
  [{ ...common, cardType: 'ANNOUNCEMENT', next }, ['Title', 'Go']],
  [
    { ...common, cardType: 'WINNER_LIST', tagValue: { ...tag, actionButton: whyButton } },
    ['Small', 'Title', 'New'],
  ],
  [
    {
      ...common,
      viewType: 'TITLE_TAG_VALUE',
      tagValue: { ...tag, actionButton: whyButton, tooltipText: 'Because' },
    },
    ['Small', 'New', 'Why?', 'Title'],
  ],
  [
    { ...common, viewType: 'TITLE_TAG_VALUE', tagValue: { richText: { text: 'x' } } },
    ['Small', 'Title'],
  ],
  [{ viewType: 'GRID_MINI_CARD', title: {}, icon: { source: 'a.png' } }, []],
  [{ ...common, cardType: 'VERTICAL_GRID_CARD', avatar: {} }, ['T', 'Small', 'Title']],
  [{ cardType: 'VERTICAL_GRID_CARD', avatar: {} }, []],
  [{ ...common, cardType: 'VERTICAL_GRID_CARD', icon: 'a.png' as never }, ['Small', 'Title']],
  [
    { ...common, cardType: 'VERTICAL_GRID_CARD_V2', tagValue: tag, next },
    ['New', 'Small', 'Title', 'Go'],
  ],
  [{ cardType: 'HORIZONTAL_ACTION_CARD', body, tagValue: tag }, ['One', 'Two', 'New']],
  [{ ...common, viewType: 'TOGGLE_CARD' }, ['Small', 'Title']],
])('the card %j shows the texts %j', async (card, shown) => {
  const view = ValueMapper({ type: 'RichCard', ...card });
  await render(
    <WhenLoaded views={[view?.type as object]}>
      {view}
      <Text>End</Text>
    </WhenLoaded>,
  );
  // 'End' stands after the card, so there is a text to wait for even if the card shows none.
  await screen.findByText('End');
  expect(drawnViews('Text').map(({ children }) => children)).toEqual([...shown, 'End']);
});
