/*
 * Checks the calculations behind the entry of an amount: the sizes of the text, the errors of what
 * was typed and the row that shows who pays. Each function is called directly with plain values,
 * so nothing has to be rendered.
 */
import type { RankedPayerAccount } from '../accounts/ranking';
import type { Payer } from '../accounts/whoPays';
import { getDynamicFontSize, getDynamicMarginBottom } from './amountSizes';
import { getPrimaryBankCard } from './payFromCard';
import { errorsOfAmount } from './useAmountEntry';

// The last row would give 72 − 40 = 32, but half of the full size, 36, is the floor. A negative
// reduction, as for an amount of fewer than five characters, changes nothing.
test.each([
  [72, -4, 72],
  [72, 0, 72],
  [72, 4, 68],
  [72, 36, 36],
  [72, 40, 36],
])('a text of size %d that has to shrink by %d gets the size %d', (full, reduction, size) => {
  expect(getDynamicFontSize(full, reduction)).toBe(size);
});

// For 6 characters the size is 40 − 1.2 = 38.8 and the margin 12 × 38.8 / 48 = 9.7. For 12
// characters it is 12 × 31.6 / 96 = 3.95.
test('the currency symbol moves down as the digits beside it get smaller', () => {
  const margins = [6, 12].map((length) => getDynamicMarginBottom(40, length));
  expect(margins.map((margin) => Number(margin.toFixed(2)))).toEqual([9.7, 3.95]);
});

// Commas and the point count as characters: "99,999" has 6. Without a limit, 13 characters pass
// and 14 don't.
test.each([
  ['99,999', 6, []],
  ['1,00,000', 6, ['Invalid amount']],
  ['1,00,00,000.0', undefined, []],
  ['1,00,00,000.00', undefined, ['Invalid amount']],
])(
  'in a field with the limit %s, the amount %s has the errors %j',
  (amount, maxCharacters, errors) => {
    expect(errorsOfAmount(amount, { maxCharacters })).toEqual(errors);
  },
);

// Zero paise still make a whole amount, so "1.00" passes although the pattern allows digits only.
test.each([
  ['', []],
  ['0.', ['']],
  ['0.5', ['Amount cannot be less than ₹1.00']],
  ['1.00', []],
  ['12.5', ['Invalid amount']],
])('in a field for whole rupees, the amount "%s" has the errors %j', (amount, errors) => {
  expect(errorsOfAmount(amount, { validationRegex: '^\\d+$' })).toEqual(errors);
});

/**
 * The given fields come last and replace the defaults.
 */
const account = (fields?: Partial<RankedPayerAccount>): Payer => ({
  kind: 'ACCOUNT',
  id: 'B1',
  account: {
    bankAccountUniqueId: 'B1',
    bankName: 'Axis Bank',
    maskedAccountNumber: 'XX2002',
    disabled: false,
    ...fields,
  },
});
const wallet: Payer = { kind: 'WALLET', id: 'B1|L1', balance: '800.00' };
const credit = { bankAccountType: 'CREDIT' } as const;

test.each([
  ['an account', account(), true, ['Axis Bank', 'XX2002'], ''],
  ['a credit line', account(credit), true, ['Axis Bank', 'cc XX2002'], ''],
  [
    'a credit card',
    account({ ...credit, bankAccountSubType: 'AXIS_UNSECURED' }),
    true,
    'Axis Bank cc XX2002',
    '',
  ],
  ['the wallet', wallet, true, ['UPI Lite', '(Bal.: ₹800.00)'], ''],
  [
    'the wallet, and is disabled if there is no account to choose',
    wallet,
    false,
    ['UPI Lite', '(Bal.: ₹800.00)'],
    'DISABLED',
  ],
])('the row above "Pay" shows %s', (_, payer, hasAccount, parts, actionType) => {
  const { value, action } = getPrimaryBankCard(payer, hasAccount, {
    displayLabel: 'UPI Lite',
    liteFlashIcon: 'flash.png',
  });
  const { text = '', styles } = value?.title?.value ?? {};
  // Cuts the text at the styled ranges, which shows whether the positions are right. A credit card
  // has no ranges, so its whole text is compared.
  const drawn = styles?.map(({ startIndex, endIndex }) => text.slice(startIndex, endIndex));
  expect(drawn ?? text).toEqual(parts);
  expect(action?.type).toBe(actionType);
});
