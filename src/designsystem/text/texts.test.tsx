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
import { textStretches } from './richText';
import { RichTextView, TesselRichTextView, type RichTextProps } from './RichTextView';
import { TextView } from './TextView';

const fontWeight = 'semibold';
const semibold = (startIndex?: number, endIndex?: number): RichTextRange => ({
  startIndex,
  endIndex,
  fontWeight,
});

test.each<[string, string, RichTextRange[], string[]]>([
  ['at the start', 'Self pay', [semibold(0, 4)], ['*Self', ' pay']],
  ['in the middle', 'Send ₹50 now', [semibold(5, 8)], ['Send ', '*₹50', ' now']],
  ['side by side', 'abcd', [semibold(0, 2), semibold(2, 4)], ['*ab', '*cd']],
  [
    'after signs of two units',
    '🎉 Won 🎁!',
    [semibold(3, 6), semibold(7, 9)],
    ['🎉 ', '*Won', ' ', '*🎁', '!'],
  ],
  ['beyond the text', 'abcd', [semibold(2, 9), semibold(12, 14)], ['ab', '*cd']],
  ['over each other', 'abcdef', [semibold(1, 4), semibold(2, 5)], ['a', '*bcd', '*e', 'f']],
  ['out of order', 'abcd', [semibold(2, 3), semibold(0, 1)], ['ab', '*c', 'd']],
  ['without an index', 'abcd', [semibold(2), semibold(undefined, 3)], ['abcd']],
  ['none', 'abcd', [], ['abcd']],
])('ranges %s', (_, text, ranges, expected) => {
  const stretches = textStretches(text, ranges);
  expect(stretches.map(({ stretch, range }) => (range ? '*' : '') + stretch)).toEqual(expected);
});

async function textStyle(props: RichTextProps) {
  await render(<RichTextView {...props} />);
  return drawnViews('Text')[0]?.style;
}

test.each<[string, RichTextProps, object]>([
  [
    'typography and a grey',
    {},
    { color: '#667085', fontSize: 16, fontFamily: 'AnekLatin-Regular' },
  ],
  ['the colour of the value', { richTextValue: { textColor: '#123456' } }, { color: '#123456' }],
  [
    'the regular face for a server style without a weight',
    { weight: 'medium', richTextValue: { style: {} } },
    { fontFamily: 'AnekLatin-Regular', fontWeight: '500' },
  ],
  [
    'no server name of a weight',
    { weight: 'medium', richTextValue: { style: { fontWeight: 'bold' } } },
    { fontFamily: 'AnekLatin-Bold', fontWeight: '500' },
  ],
  [
    "the server style over the caller's, whose alignment goes",
    {
      style: { color: 'red', margin: 3, textAlign: 'center' },
      richTextValue: { style: { color: 'blue' } },
    },
    { color: 'blue', margin: 3, textAlign: undefined },
  ],
  [
    'what no conversion knows, when the caller has no style',
    {
      richTextValue: {
        style: { marginTop: 5, opacity: '40%', lineHeight: 'tall', textTransform: 'uppercase' },
      } as object,
    },
    { marginTop: 5, opacity: 0.4, lineHeight: 22, textTransform: 'uppercase' },
  ],
])('takes %s', async (_, props, expected) => {
  const richTextValue = { text: 'Hello', ...props.richTextValue };
  expect(await textStyle({ variant: 'body1', ...props, richTextValue })).toMatchObject(expected);
});

test('styles its ranges in sizes that scale unless told otherwise', async () => {
  const richTextValue = { text: 'Self pay', styles: [{ ...semibold(0, 4), fontSize: 20 }] };
  const face = { fontFamily: 'AnekLatin-SemiBold', fontWeight: '600' };
  const { rerender } = await render(<RichTextView richTextValue={richTextValue} />);
  const [, scaled] = drawnViews('Text');
  expect(scaled?.style).toEqual({ ...face, fontSize: tesselDimension.normalizeHorizontal(20) });
  await rerender(<RichTextView richTextValue={richTextValue} normalize={false} />);
  expect(drawnViews('Text')[1]?.style).toEqual({ ...face, fontSize: 20 });
});

test.each([
  [1, 3, 1],
  [undefined, 3, 3],
  [undefined, 0, undefined],
])("of a limit of %p and a value's %p lines, %p holds", async (numberOfLines, noOfLines, lines) => {
  await render(
    <RichTextView numberOfLines={numberOfLines} richTextValue={{ text: 'a', noOfLines }} />,
  );
  expect(drawnViews('Text')[0]?.numberOfLines).toBe(lines);
});

test('a copy button copies what the value names, and the phone confirms it', async () => {
  await phone.reset();
  const value = { text: 'UPI ID: asha@upi', showClipboard: true, clipboardText: 'asha@upi' };
  const { rerender } = await render(<RichTextView richTextValue={value} />);
  await userEvent.press(screen.getByRole('button'));
  expect(phone.calls('ClipboardModule')).toMatchObject([{ args: ['asha@upi', true] }]);
  await rerender(<RichTextView richTextValue={value} showClipboard={false} />);
  expect(screen.queryByRole('button')).toBeNull();
});

test('icon, copy button and inline buttons need no text', async () => {
  const onAction = jest.fn();
  const action = { type: 'OPEN' };
  const richTextValue = {
    showClipboard: true,
    clipboardText: 'a',
    actionButtons: [{ action }, { value: { title: 'Open' }, action }, { value: { title: 'Idle' } }],
  };
  const icon = { source: 'https://pictures.example/a.png' };
  await render(<RichTextView richTextValue={richTextValue} icon={icon} onAction={onAction} />);
  expect(drawnViews('Image')).toHaveLength(1);
  expect(screen.getAllByRole('button')).toHaveLength(3);
  await userEvent.press(screen.getByText('Open'));
  await userEvent.press(screen.getByText('Idle'));
  expect(onAction.mock.calls).toEqual([[action]]);
});

test('without a value its children are the text; without both it draws nothing', async () => {
  const { rerender } = await render(<RichTextView>plain</RichTextView>);
  expect(screen.getByText('plain')).toBeTruthy();
  await rerender(<RichTextView />);
  expect(screen.toJSON()).toBeNull();
});

test('a record in place of a text costs only that text', async () => {
  await render(<TextView>{{ text: 'a' } as never}</TextView>);
  expect(screen.getByText('')).toBeTruthy();
});

test('a loading page shows a placeholder for a text, unless it has none', async () => {
  const richTextValue = { text: 'a' };
  await render(
    <ShimmerContext value={{ showShimmer: true }}>
      <TesselRichTextView richTextValue={richTextValue} />
      <TesselRichTextView richTextValue={richTextValue} shimmerDisabled />
      <TesselRichTextView richTextValue={richTextValue} visible />
    </ShimmerContext>,
  );
  expect(screen.getAllByText('a')).toHaveLength(2);
});

test('texts keep the size of their design on a phone with large letters', async () => {
  await render(
    <Provider store={store}>
      <TextView>One</TextView>
      <RichTextView richTextValue={{ type: 'RichTextValue', text: 'Two' }} />
      <ButtonView value={{ title: 'Three' }} />
      <NoInternetSnackbar />
    </Provider>,
  );
  expect(drawnViews('Text').map(({ allowFontScaling }) => allowFontScaling)).toEqual(
    Array(4).fill(false),
  );
});
