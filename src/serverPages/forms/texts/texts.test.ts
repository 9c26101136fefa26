import { caretInFormattedText } from '@/platform/text/caret';
import { amountFormat } from './AmountWithCurrency';
import { InputUtils } from './InputUtils';
import { getFormatStringWithSpaces, maskFormat } from './MaskInputField';
import { phoneFormat } from './RichInputTextField';

const formats = {
  amount: amountFormat,
  'masked number': maskFormat(8, [4, 8, 12]),
  'phone number': phoneFormat,
};

test.each([
  ['amount', '4999.50', '4,999.50', '4999.50'],
  ['amount', '250a', '250', '250'],
  ['amount', '12.', '12.', '12.'],
  ['amount', '', '', ''],
  ['amount', '0.5', '0.5', '0.5'],
  ['amount', '1,2345', '12,345', '12345'],
  ['masked number', '12934 5', '1293 45', '129345'],
  ['masked number', '1234 5678', '1234 5678', '12345678'],
  ['phone number', '+91 98765-43210', '9876543210', '9876543210'],
] as const)('%s: %j shows %j and sends %j', (name, typed, shown, sent) => {
  const { read, show } = formats[name];
  expect(read(typed, '')).toBe(sent);
  expect(show(sent)).toBe(shown);
});

test.each([
  ['amount', '1.505'],
  ['masked number', '1234 56789'],
] as const)('%s: %j is refused', (name, typed) => {
  expect(formats[name].read(typed, '')).toBeUndefined();
});

test('an eleventh digit of a phone number is refused, a pasted number is not', () => {
  expect(phoneFormat.read('98765432101', '9876543210')).toBeUndefined();
  expect(phoneFormat.read('+91 91234 56789', '9876543210')).toBe('9123456789');
  expect(phoneFormat.read('091234 56789', '9876543210')).toBe('9123456789');
});

test.each([
  ['characters', 'pay now', 'PAY NOW'],
  ['words', 'hello  iOS app', 'Hello  IOS App'],
  ['sentences', ' pay now!  thanks. to a.b? ', ' Pay now!  Thanks. To a.b? '],
  ['sentences', '', ''],
  ['none', 'pay now', 'pay now'],
  ['constructor', 'pay now', 'pay now'],
])('auto-capitalization "%s" turns %j into %j', (mode, typed, text) => {
  expect(InputUtils.autoCapitalize(typed, mode)).toBe(text);
});

test('a space is put after each listed position, but not at the end', () => {
  expect(getFormatStringWithSpaces('ABCDEFGH', [4, 6], false)).toBe('ABCD EF GH');
  expect(getFormatStringWithSpaces('ABCD', [4])).toBe(' ABCD');
});

test.each([
  ['a digit in the middle', '19|2,345', '1,9|2,345'],
  ['a digit that moves a comma', '12,9|34,567', '1,29|,34,567'],
  ['a letter that is dropped', '1,2a|34', '1,2|34'],
  ['a refused digit', '4,95|99', '4,9|99'],
  ['a leading zero', '0|250', '|250'],
  ['a deleted comma', '1|234', '1|,234'],
  ['a digit that fills a group', '129|34 5678', '129|3 4567 8'],
  ['a blank in a text that becomes capitals', 'pay |now', 'PAY |NOW'],
  ['a refused letter before a comma', '12x|,345', '12|,345'],
  ['a digit at the end', '12345|', '12,345|'],
  ['a digit before zeros that are dropped', '|,050', '|50'],
])('the caret stays where the user types after %s', (_, typed, shown) => {
  const place = caretInFormattedText(
    typed.replace('|', ''),
    typed.indexOf('|'),
    shown.replace('|', ''),
  );
  expect(place).toBe(shown.indexOf('|'));
});

test('the Delete key moves the caret past a comma on its right', () => {
  expect(caretInFormattedText('1234', 1, '1,234', true)).toBe(2);
});
