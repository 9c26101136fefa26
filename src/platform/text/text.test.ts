import { checkIfStringIsUrl } from './checkIfStringIsUrl';
import { encodeStrBase64 } from './encodeStrBase64';
import { formattedAmount } from './formattedAmount';
import { findMatches, isMatch } from './isMatch';
import { capitalize, convertStringToTitleCase } from './letterCase';
import { sanitizeMobileNumber } from './sanitizeMobileNumber';
import { truncateText } from './truncateText';

test.each([
  ['tea st', 'Green Tea Stall', true],
  ['tea zz', 'Green Tea Stall', false],
  [' TEA ', 'Greentea', true],
  ['', 'Green Tea Stall', true],
  ['', undefined, false],
  [undefined, undefined, true],
])('isMatch(%p, %p)', (query, text, answer) => {
  expect(isMatch(query, text)).toBe(answer);
});

test('findMatches keeps the order', () => {
  expect(findMatches('a', ['ba', 'c', 'ab'])).toEqual(['ba', 'ab']);
});

test.each([
  ['+91 98765 43210', '9876543210'],
  [' (98765)-43210 ', '9876543210'],
  ['919876543210', '9876543210'],
  ['91987654321', '91987654321'],
  ['09876543210', '09876543210'],
  ['00919876543210', '00919876543210'],
  ['', ''],
  [undefined, undefined],
])('sanitizeMobileNumber(%p)', (text, number) => {
  expect(sanitizeMobileNumber(text)).toBe(number);
});

test('letter case', () => {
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
])('checkIfStringIsUrl(%p)', (text, answer) => {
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
])('formattedAmount(%p)', (amount, text) => {
  expect(formattedAmount(amount)).toBe(text);
});

test.each([
  [11, 'eleven char'],
  [8, 'eleve...'],
  [2, '...'],
])('truncateText to %p', (limit, text) => {
  expect(truncateText('eleven char', limit)).toBe(text);
});
