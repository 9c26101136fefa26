import { formattedAmount, formatGivenAmount, validateAmountInput } from './amounts';
import { encodeStrBase64 } from './base64';
import { capitalize, convertStringToTitleCase, truncateText } from './labels';
import { checkIfStringIsUrl, isBranchDeeplink } from './links';
import {
  INDIAN_MOBILE_NUMBER_REGEX,
  RUPAY_PATTERN,
  sanitizeMobileNumber,
  tenDigitsOf,
  VISA_PATTERN,
} from './numbers';
import { amountOf, readKeys } from './typedAmount';

test.each([
  ['+91\u00A098765 43210', '9876543210'],
  [' (98765)-43210 ', '9876543210'],
  ['919876543210', '9876543210'],
  ['91987654321', '91987654321'],
  ['09876543210', '09876543210'],
  ['00919876543210', '00919876543210'],
  ['', ''],
  [undefined, undefined],
])('sanitizeMobileNumber(%p) returns %p', (text, number) => {
  expect(sanitizeMobileNumber(text)).toBe(number);
});

test.each([
  ['9876543210', '9876543210'],
  ['+91 98765 43210', '9876543210'],
  ['\u202A098765\u2013432.10\u202C', '9876543210'],
  ['(91) 98765-43210', '9876543210'],
  ['+91 (0) 98765 43210', '9876543210'],
  ['+91 098765 43210', '9876543210'],
  ['0091 98765 43210', '9876543210'],
  ['0098 765 432 109', undefined],
  ['+44 7911 123456', undefined],
  ['98765 43210 ext 1', undefined],
  ['ravi.9876543210@kavora', undefined],
  ['5876543210', undefined],
  ['', undefined],
])('tenDigitsOf(%p) returns %p', (text, digits) => {
  expect(tenDigitsOf(text)).toBe(digits);
});

test('words are written with a capital first letter', () => {
  expect(capitalize('PENDING')).toBe('Pending');
  expect(capitalize('hello  WORLD')).toBe('Hello  World');
  expect(capitalize(undefined)).toBeUndefined();
  expect(convertStringToTitleCase('RAVI KUMAR')).toBe('Ravi Kumar');
});

test.each([
  ['https://a.example/b', true],
  ['upi://pay?pa=a@b', true],
  ['/txn/details', false],
  ['homepage', false],
  ['', false],
])('checkIfStringIsUrl(%p) returns %p', (text, answer) => {
  expect(checkIfStringIsUrl(text)).toBe(answer);
});

test('encodeStrBase64 encodes UTF-8 bytes', () => {
  expect(encodeStrBase64('₹5 é😀')).toBe(Buffer.from('₹5 é😀').toString('base64'));
  expect(encodeStrBase64('')).toBe('');
});

test.each([
  [1500, '1,500'],
  [100000, '1,00,000'],
  [123456.5, '1,23,456.50'],
  [10.257, '10.26'],
  [0.999, '1.00'],
  [-5.5, '-5.50'],
])('formattedAmount(%p) returns %p', (amount, text) => {
  expect(formattedAmount(amount)).toBe(text);
});

test.each([
  [11, 'eleven char'],
  [8, 'eleve...'],
  [2, '...'],
])('a text of 11 characters, limited to %i, is shown as %p', (limit, text) => {
  expect(truncateText('eleven char', limit)).toBe(text);
});

describe('RUPAY_PATTERN', () => {
  const ranges = [
    [508_500, 508_999],
    [606_985, 607_984],
    [607_990, 608_879],
    [652_150, 653_159],
  ] as const;

  test('matches exactly the issuer prefixes in these ranges', () => {
    const taken = [];
    for (let prefix = 100_000; prefix < 1_000_000; prefix++) {
      if (RUPAY_PATTERN.test(`${prefix}0123456789`)) taken.push(prefix);
    }
    const listed = ranges.flatMap(([first, last]) =>
      Array.from({ length: last - first + 1 }, (_, index) => first + index),
    );
    expect(taken).toEqual(listed);
  });

  test('matches only numbers of sixteen digits', () => {
    expect(RUPAY_PATTERN.test('652150012345678')).toBe(false);
    expect(RUPAY_PATTERN.test('65215001234567890')).toBe(false);
    expect(RUPAY_PATTERN.test('5085000123456789 ')).toBe(false);
  });
});

test.each([
  [VISA_PATTERN, '4000000000000', true],
  [VISA_PATTERN, '40000000000000', false],
  [VISA_PATTERN, '400000000000000', false],
  [VISA_PATTERN, '4000000000000000', true],
  [INDIAN_MOBILE_NUMBER_REGEX, '6000000000', true],
  [INDIAN_MOBILE_NUMBER_REGEX, '5999999999', false],
  [INDIAN_MOBILE_NUMBER_REGEX, '+919876543210', false],
  [INDIAN_MOBILE_NUMBER_REGEX, '09876543210', false],
  [INDIAN_MOBILE_NUMBER_REGEX, '98765 43210', false],
])('%s matches "%s": %s', (pattern, text, expected) => {
  expect(pattern.test(text)).toBe(expected);
});

test('a referral link has to use https and the exact referral host', () => {
  expect(isBranchDeeplink('https://kavora.links.example/invite')).toBe(true);
  expect(isBranchDeeplink('https://kavora-links.example/invite')).toBe(false);
  expect(isBranchDeeplink('http://kavora.links.example/invite')).toBe(false);
});

test.each([
  ['2,0005', '20,005'],
  ['100000', '1,00,000'],
  ['500000.5', '5,00,000.5'],
  ['12.0', '12.0'],
  ['12.50', '12.50'],
  ['12.05', '12.05'],
  ['12345678901234567890', '1,23,45,67,89,01,23,45,67,890'],
  ['050', '50'],
  ['00', '0'],
  ['.', '0.'],
  ['0.5', '0.5'],
  ['12.345', undefined],
  ['1.2.3', undefined],
  ['abc', undefined],
  [',', undefined],
])('validateAmountInput(%j) returns the amount %j', (typed, amount) => {
  expect(validateAmountInput(typed, 2)?.amount).toBe(amount);
});

test.each([
  ['350', '350'],
  ['1500.50', '1,500.50'],
  ['₹500', '500'],
  ['Rs 1,00,000', '1,00,000'],
  ['500/-', '500'],
  ['Rs.50', '50'],
  ['0.5', '0.5'],
  ['', ''],
  ['0', undefined],
  ['1e3', undefined],
  ['-5', undefined],
  ['−₹5', undefined],
  ['0x10', undefined],
  ['12,50', undefined],
  ['0,500', undefined],
  ['5 or 6', undefined],
  ['10.005', undefined],
  ['free', undefined],
])('formatGivenAmount(%j) returns %j', (given, shown) => {
  expect(formatGivenAmount(given)).toBe(shown);
});

/** Types the keys one after another. "<" deletes the last character. Longer texts are pasted. */
function typeAmount(keys: readonly string[]): string {
  let shown = '';
  let last: string | undefined;
  for (const key of keys) {
    const read = readKeys(key === '<' ? shown.slice(0, -1) : shown + key, shown, last);
    last = read ?? last;
    shown = validateAmountInput(amountOf(read ?? shown), 2)?.amount ?? shown;
  }
  return shown;
}

test.each([
  ['0.5', '0.5'],
  ['.5', '0.5'],
  ['0,5', '0.5'],
  ['0,500', '0.50'],
  ['12,50', '12.50'],
  ['05', '5'],
  ['00', '0'],
  ['1,000', '1,000'],
  ['1,00,000', '1,00,000'],
  ['1,000.50', '1,000.50'],
  ['1,234,567,5', '12,34,567.5'],
  ['1,234.567', '1,234.56'],
  ['0,50,', '0.50'],
  ['1234,500', '1,234.50'],
  ['1,,5', '1.5'],
  ['1.234', '1.23'],
  ['1,50<<<5', '15'],
  ['10<', '1'],
  ['0<', ''],
  ['1,5<500', '1,500'],
  ['2,5<<<0,750', '0.75'],
  ['1,500<<<<1234,505', '1,234.50'],
])('typing "%s" gives the amount "%s"', (keys, shown) => {
  expect(typeAmount(Array.from(keys))).toBe(shown);
});

test.each([
  ['0.5', '0.5'],
  ['.5', '0.5'],
  ['₹1,000', '1,000'],
  ['1 000.50', '1,000.50'],
  ['00', '0'],
  ['12,50', '12.50'],
  ['\u200ERs. 1,00,000/-', '1,00,000'],
  ['1.234', ''],
  ['1e3', ''],
  ['-50', ''],
  ['12 lakh', ''],
  ['10 20', ''],
])('pasting "%s" gives the amount "%s"', (text, shown) => {
  expect(typeAmount([text])).toBe(shown);
});

test.each([
  ['0', '0,5', '0.5'],
  ['12', '12,50', '12.50'],
  ['1', '1,000', '1000'],
  ['1.5', '1,55', '1.55'],
  ['500', '₹1,500', '1500'],
  ['5,000', '1,00,000', '100000'],
  ['1,000', '1,23000', '123000'],
  ['5', '5e3', undefined],
  ['5', '2e5', undefined],
])('if several keys or a paste change "%s" to "%s", the amount is %j', (shown, text, amount) => {
  const keys = readKeys(text, shown);
  expect(keys && amountOf(keys)).toBe(amount);
});

test('a changed amount doesn’t keep the zeros or the comma of the former one', () => {
  expect(readKeys(',000', '2,000')).toBe('');
  expect(readKeys('1.500', '1.50', '1,50')).toBe('1,500');
  expect(readKeys('2.500', '2.50', '1,50')).toBe('2.500');
  expect(readKeys('1.350', '1.50', '1,50')).toBe('1.350');
});
