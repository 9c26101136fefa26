/*
 * Checks the pure functions behind the form and the card: how a server amount becomes the text of
 * the field, how that text is converted for sending, and how the entered values are merged into
 * actions. The shape of the merged params depends on the action's type and on which button it
 * belongs to.
 */
import type { AutoLoadSummaryData } from '@/network/wire/upiLite';
import {
  autoLoadAction,
  getParsedAmount,
  amountAfterUpdate,
  loadAction,
  modifyAction,
} from './addMoneyRules';

// The limit of 9 characters applies to the grouped text: "1,23,456" has 8 and fits, while 99999999
// would become "9,99,99,999" with 11, so the held 200 stays. A record without a value clears the
// text. In the row with -5, the held text is undefined, so the label takes its place.
test.each([
  ['500', undefined, '', '500'],
  ['500.00', undefined, '200', '500.00'],
  ['123456', undefined, '', '1,23,456'],
  [undefined, undefined, '200', ''],
  ['-5', '100', undefined, '100'],
  ['99999999', undefined, '200', '200'],
])(
  'a record with the value "%s" and the label "%s" changes the text from "%s" to "%s"',
  (value, label, held, text) => {
    expect(amountAfterUpdate({ value, label, maxCharacters: 9 }, held)).toBe(text);
  },
);

// An empty text counts as the number zero and gets decimals, whereas text that isn't a number
// takes the separate fallback "0".
test.each([
  ['1,500', '1500.00'],
  ['12.5', '12.50'],
  ['1,500.', '1500.00'],
  ['', '0.00'],
  ['lots', '0'],
])('"%s" is sent as %s', (text, sent) => {
  expect(getParsedAmount(text)).toBe(sent);
});

const autoLoadSummary: AutoLoadSummaryData = {
  modifySection: { triggerSubtitle: { text: '₹200' }, autoLoadSubtitle: { text: '₹1,000' } },
};
const load = { amountInput: { name: 'sum' }, amount: '1,500.5', isAutoLoadEnabled: true };

test('the server gets the amount and the settings of auto-load', () => {
  // The context already has a value for sum, which the entered amount must override at the top
  // level.
  const params = { mode: 'push', requestContext: { from: 'home', sum: '1' } };
  const action = { type: 'KVUPI__UPI_LITE_ADD_MONEY_INIT', params };
  const sent = { ...params, from: 'home', sum: '1500.50', autoLoadEnabled: true };
  expect(loadAction(action, { ...load, autoLoadSummary }).params).toEqual({
    ...sent,
    triggerAmount: '200',
    topUpAmount: '1,000',
  });
  // Without a summary the two auto-load amounts are undefined, and toEqual treats them as absent.
  expect(loadAction(action, load).params).toEqual(sent);
  expect(loadAction({ type: action.type }, { ...load, amountInput: {} }).params).toEqual({
    amount: '1500.50',
    autoLoadEnabled: true,
  });
});

// For this type the entered values go only into the context, and the auto-load amounts are left
// out although a summary is given.
test('an action that opens a page has the amount in its request context', () => {
  const params = { requestContext: { from: 'home' } };
  const action = loadAction({ type: 'NAVIGATION', params }, { ...load, autoLoadSummary });
  expect(action.params).toEqual({
    from: 'home',
    requestContext: { from: 'home', sum: '1500.50', autoLoadEnabled: true },
  });
});

test('the card sends its settings without an amount, and the editor gets the amount in its context', () => {
  const params = { requestContext: { from: 'card' } };
  expect(autoLoadAction({ type: 'CREATE', params }, autoLoadSummary).params).toEqual({
    requestContext: {
      from: 'card',
      autoLoadEnabled: true,
      triggerAmount: '200',
      topUpAmount: '1,000',
    },
  });
  const edit = { type: 'NAVIGATION', params };
  expect(modifyAction(edit, '500.00').params).toEqual({
    requestContext: { from: 'card', amount: '500.00' },
  });
  // Without an amount, the very same action object comes back.
  expect(modifyAction(edit)).toBe(edit);
  expect(modifyAction({ type: 'NAVIGATION' }, '500.00')).toEqual({ type: 'NAVIGATION' });
});
