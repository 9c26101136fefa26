/*
 * Builds amount pages for several payees and reads back just the parts that depend on the payee,
 * the payment mode or the readiness. Nothing is rendered: the tests look straight into the data of
 * the page's only slot.
 */
import type { SendMoneyMode } from '@/network/wire/payment';
import { getAmountInputMockedData, type PayeeOnPage } from './amountPage';

const fixed = { name: 'Shop', vpa: 'shop@kavora', amount: '350', amountDisabled: true };

/**
 * The texts about the payee, each with whether it is known, and which of the two fields are fixed.
 */
function shown(payee: PayeeOnPage, mode: SendMoneyMode) {
  // None of the parts read here depends on the readiness, so it is simply false.
  const { widget } = getAmountInputMockedData(payee, false, mode).slots[0];
  const { titleValue, subTitleValue } = widget.header?.value ?? {};
  const { amountInput, noteInput } = widget.data;
  // The lock of the amount is passed on as the payee gives it and may be undefined, hence the
  // `Boolean`. The lock of the note is already a boolean.
  return [
    [titleValue?.text, titleValue?.shimmerProps?.visible],
    [subTitleValue?.text, subTitleValue?.shimmerProps?.visible],
    [Boolean(amountInput?.disabled), noteInput?.disabled],
  ];
}

// The bill reuses the payee with the fixed amount, which shows that the mode alone keeps its note
// open.
test.each<[string, PayeeOnPage, SendMoneyMode, unknown[]]>([
  [
    'an unknown payee',
    {},
    'GENERIC',
    [
      ['Merchant', false],
      ['UPI ID: vpa@merchant', false],
      [false, false],
    ],
  ],
  [
    'a code that fixes its amount',
    fixed,
    'SCAN',
    [
      ['Shop', true],
      ['UPI ID: shop@kavora', true],
      [true, true],
    ],
  ],
  [
    'a code that fixes its note',
    { remarksDisabled: true },
    'SCAN',
    [
      ['Merchant', false],
      ['UPI ID: vpa@merchant', false],
      [false, true],
    ],
  ],
  [
    'a bill',
    { ...fixed, vpa: undefined, description: 'December' },
    'BILLS',
    [
      ['Shop', true],
      ['December', true],
      [true, false],
    ],
  ],
])('the page for %s shows what is known and locks what is fixed', (_, payee, mode, expected) => {
  expect(shown(payee, mode)).toEqual(expected);
});

test('"Pay" is disabled until the payee is known', () => {
  const buttonOf = (isReady: boolean) =>
    getAmountInputMockedData(fixed, isReady, 'SCAN').slots[0].widget.data.payButton?.value;
  // The lock and the shimmer both follow from the readiness, so they have to change together.
  expect(buttonOf(false)).toMatchObject({ disabled: true, shimmerProps: { visible: true } });
  expect(buttonOf(true)).toMatchObject({ disabled: false, shimmerProps: { visible: false } });
});
