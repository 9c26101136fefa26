/*
 * Checks how texts are split at ranges, styled, limited to lines and drawn, first on the plain
 * function splitAtRanges and then on rendered views. The style cases go through textStyle, which
 * draws a RichTextView and hands back the style of its outer text. Later tests read drawnViews for
 * props that a user cannot query, and the screen for what a user can find or press. Font names,
 * sizes and the default grey are written out as literals, so a changed design token has to be
 * changed here too.
 */
import { render, screen, userEvent } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { store } from '@/app/store';
import { phone } from '@/native/simulated/phone';
import type { RichTextRange } from '@/network/wire/value';
import { drawnViews } from '@/testing/drawnViews';
import { ButtonView } from '../button/ButtonView';
import { NoInternetSnackbar } from '../feedback/NoInternetSnackbar';
import { ShimmerContext } from '../loader/Shimmer';
import { tesselDimension } from '../tokens/sizes';
import { splitAtRanges } from './richText';
import { RichTextView, TesselRichTextView, type RichTextProps } from './RichTextView';
import { TextView } from './TextView';

/**
 * The server's word for the weight. The drawn range turns it into the font AnekLatin-SemiBold with
 * the weight 600.
 */
const fontWeight = 'semibold';
/**
 * Both indexes are optional so that a row can leave one out, as a server record may.
 */
const semibold = (startIndex?: number, endIndex?: number): RichTextRange => ({
  startIndex,
  endIndex,
  fontWeight,
});

// Indexes count UTF-16 units and the end is exclusive: 🎉 takes units 0 and 1 and the space unit 2,
// so "Won" is 3 to 6. A range is cut to what is left of the text after the ranges before it. Thus
// 1 to 4 and 2 to 5 give "bcd" and then just "e", and a range that lies wholly before the previous
// one is dropped. A range without one of its indexes is skipped, not stretched to the edge of the
// text.
test.each<[string, string, RichTextRange[], string[]]>([
  ['a range at the start', 'Self pay', [semibold(0, 4)], ['*Self', ' pay']],
  ['a range in the middle', 'Send ₹50 now', [semibold(5, 8)], ['Send ', '*₹50', ' now']],
  ['ranges side by side', 'abcd', [semibold(0, 2), semibold(2, 4)], ['*ab', '*cd']],
  [
    'ranges after characters of two UTF-16 units',
    '🎉 Won 🎁!',
    [semibold(3, 6), semibold(7, 9)],
    ['🎉 ', '*Won', ' ', '*🎁', '!'],
  ],
  ['ranges beyond its end', 'abcd', [semibold(2, 9), semibold(12, 14)], ['ab', '*cd']],
  ['ranges that overlap', 'abcdef', [semibold(1, 4), semibold(2, 5)], ['a', '*bcd', '*e', 'f']],
  ['ranges in the wrong order', 'abcd', [semibold(2, 3), semibold(0, 1)], ['ab', '*c', 'd']],
  ['ranges that lack an index', 'abcd', [semibold(2), semibold(undefined, 3)], ['abcd']],
  ['no ranges', 'abcd', [], ['abcd']],
])('a text with %s keeps all its characters', (_, text, ranges, expected) => {
  const segments = splitAtRanges(text, ranges);
  // The star marks a segment that carries a range, so one list of strings checks both the cuts and
  // the styling.
  expect(segments.map(({ segment, range }) => (range ? '*' : '') + segment)).toEqual(expected);
});

/**
 * Index 0 is the outer text. Styled ranges are drawn as further texts after it.
 */
async function textStyle(props: RichTextProps) {
  await render(<RichTextView {...props} />);
  return drawnViews('Text')[0]?.style;
}

// Where both sides give a value, the server style wins over the caller's. Its weight picks the
// font family alone: with the caller's medium and the server's bold, the family is AnekLatin-Bold
// but fontWeight stays 500. Values in text are converted if they can be, so '40%' becomes 0.4,
// while the line height 'tall' falls back to the 22 of body1.
test.each<[string, RichTextProps, object]>([
  [
    'is grey and has the typography of its variant by default',
    {},
    { color: '#667085', fontSize: 16, fontFamily: 'AnekLatin-Regular' },
  ],
  [
    'has the text colour of its value',
    { richTextValue: { textColor: '#123456' } },
    { color: '#123456' },
  ],
  [
    'has the regular font if the server style names no weight',
    { weight: 'medium', richTextValue: { style: {} } },
    { fontFamily: 'AnekLatin-Regular', fontWeight: '500' },
  ],
  [
    'does not use the server’s name of a weight as its font weight',
    { weight: 'medium', richTextValue: { style: { fontWeight: 'bold' } } },
    { fontFamily: 'AnekLatin-Bold', fontWeight: '500' },
  ],
  [
    'prefers the server style to that of the caller, whose alignment is ignored',
    {
      style: { color: 'red', margin: 3, textAlign: 'center' },
      richTextValue: { style: { color: 'blue' } },
    },
    { color: 'blue', margin: 3, textAlign: undefined },
  ],
  [
    'keeps server styles that are not converted if the caller has no style',
    {
      richTextValue: {
        style: { marginTop: 5, opacity: '40%', lineHeight: 'tall', textTransform: 'uppercase' },
      } as object,
    },
    { marginTop: 5, opacity: 0.4, lineHeight: 22, textTransform: 'uppercase' },
  ],
])('a rich text %s', async (_, props, expected) => {
  // A case gives just the fields it is about. The merged value has to come last in the props
  // below, or the case's own value, which has no text, would replace it.
  const richTextValue = { text: 'Hello', ...props.richTextValue };
  expect(await textStyle({ variant: 'body1', ...props, richTextValue })).toMatchObject(expected);
});

test('the font sizes of ranges are scaled, unless the caller turns scaling off', async () => {
  // The range covers "Self" alone, so a second text is drawn inside the outer one.
  const richTextValue = { text: 'Self pay', styles: [{ ...semibold(0, 4), fontSize: 20 }] };
  const face = { fontFamily: 'AnekLatin-SemiBold', fontWeight: '600' };
  const { rerender } = await render(<RichTextView richTextValue={richTextValue} />);
  const [, scaled] = drawnViews('Text');
  // An exact match: the range sets its font and size and nothing else. The size is computed here
  // because it depends on the window of the test.
  expect(scaled?.style).toEqual({ ...face, fontSize: tesselDimension.normalizeHorizontal(20) });
  await rerender(<RichTextView richTextValue={richTextValue} normalize={false} />);
  expect(drawnViews('Text')[1]?.style).toEqual({ ...face, fontSize: 20 });
});

// The caller's limit goes before that of the value. A limit of 0 in the value means no limit, not
// a text without lines.
test.each([
  [1, 3, 1],
  [undefined, 3, 3],
  [undefined, 0, undefined],
])(
  'with numberOfLines %p and noOfLines %p in the value, the limit is %p lines',
  async (numberOfLines, noOfLines, lines) => {
    await render(
      <RichTextView numberOfLines={numberOfLines} richTextValue={{ text: 'a', noOfLines }} />,
    );
    expect(drawnViews('Text')[0]?.numberOfLines).toBe(lines);
  },
);

test('the copy button copies the clipboard text of the value, and the phone confirms it', async () => {
  await phone.reset();
  const value = { text: 'UPI ID: asha@upi', showClipboard: true, clipboardText: 'asha@upi' };
  const { rerender } = await render(<RichTextView richTextValue={value} />);
  await userEvent.press(screen.getByRole('button'));
  // What is copied is clipboardText, without the "UPI ID: " that the user sees.
  expect(phone.calls('ClipboardModule')).toMatchObject([{ args: ['asha@upi', true] }]);
  // The caller's false overrides the true in the value.
  await rerender(<RichTextView richTextValue={value} showClipboard={false} />);
  expect(screen.queryByRole('button')).toBeNull();
});

test('an icon, a copy button and inline buttons are drawn even without a text', async () => {
  const onAction = jest.fn();
  const action = { type: 'OPEN' };
  // The value has no text. Its first button has an action but no value to show, and the last has a
  // title but no action.
  const richTextValue = {
    showClipboard: true,
    clipboardText: 'a',
    actionButtons: [{ action }, { value: { title: 'Open' }, action }, { value: { title: 'Idle' } }],
  };
  const icon = { source: 'https://pictures.example/a.png' };
  await render(<RichTextView richTextValue={richTextValue} icon={icon} onAction={onAction} />);
  expect(drawnViews('Image')).toHaveLength(1);
  // The copy button and the three entries would make four, so one entry is not drawn as a button.
  expect(screen.getAllByRole('button')).toHaveLength(3);
  await userEvent.press(screen.getByText('Open'));
  await userEvent.press(screen.getByText('Idle'));
  // A single call with the action as its sole argument: pressing "Idle" reports nothing.
  expect(onAction.mock.calls).toEqual([[action]]);
});

test('a rich text without a value draws its children, and nothing if it has none', async () => {
  const { rerender } = await render(<RichTextView>plain</RichTextView>);
  expect(screen.getByText('plain')).toBeTruthy();
  // Drawn again without children, the same view has to leave nothing behind, not even an empty
  // text.
  await rerender(<RichTextView />);
  expect(screen.toJSON()).toBeNull();
});

test('a record in place of a text leaves only that text empty', async () => {
  // React throws when an object is drawn as a child, which would take the whole page down. The
  // cast gets the record past the compiler, as data from a server would.
  await render(<TextView>{{ text: 'a' } as never}</TextView>);
  expect(screen.getByText('')).toBeTruthy();
});

test('a loading page shows placeholders for its texts, except where they are turned off', async () => {
  const richTextValue = { text: 'a' };
  await render(
    <ShimmerContext value={{ showShimmer: true }}>
      <TesselRichTextView richTextValue={richTextValue} />
      <TesselRichTextView richTextValue={richTextValue} shimmerDisabled />
      <TesselRichTextView richTextValue={richTextValue} visible />
    </ShimmerContext>,
  );
  // Of the three texts, the first is replaced by a placeholder. Either shimmerDisabled or visible
  // is enough to show the text while the page loads.
  expect(screen.getAllByText('a')).toHaveLength(2);
});

test('texts keep their size on a phone that is set to large text', async () => {
  await render(
    <Provider store={store}>
      <TextView>One</TextView>
      <RichTextView richTextValue={{ type: 'RichTextValue', text: 'Two' }} />
      <ButtonView value={{ title: 'Three' }} />
      <NoInternetSnackbar />
    </Provider>,
  );
  // The length matters as well: four views with one text apiece. A view that draws a further text,
  // or none, fails here too.
  expect(drawnViews('Text').map(({ allowFontScaling }) => allowFontScaling)).toEqual(
    Array(4).fill(false),
  );
});
