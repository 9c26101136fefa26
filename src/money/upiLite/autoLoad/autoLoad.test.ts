import type {
  AutoLoadAmountField,
  AutoLoadAmountPillField,
  AutoLoadFieldData,
} from '@/network/wire/form';
import { DEFAULT_UPI_LITE_CONFIG } from '@/platform/remoteConfig/defaults';
import {
  amountPills,
  buttonAmounts,
  checkAmounts,
  pillAmounts,
  initialAmounts,
  withChoice,
  withRecord,
  type AmountSource,
  type LastStep,
} from './autoLoad';

const noLimits: AutoLoadFieldData = {};
const limits: AutoLoadFieldData = {
  autoloadThresholdAmount: { minAmount: 100, maxAmount: 1000 },
  autoloadAmount: { minAmount: '200', maxAmount: '1500' },
};
const trigger: LastStep = { changed: 'trigger' };
const load: LastStep = { changed: 'load' };

test.each<[string, string, AutoLoadFieldData, LastStep, string, string, boolean]>([
  ['', '', noLimits, {}, '', '', false],
  ['500', '', noLimits, trigger, '', '', false],
  ['1000', '1000', noLimits, load, '', '', true],
  // If the sum is too high, the amount that was changed last gets the error.
  ['1500', '1000', noLimits, trigger, 'Trigger Amount should be less than 1000', '', false],
  ['1500', '1000', noLimits, load, '', 'Load Amount should be less than 500', false],
  ['1500', '1000', noLimits, {}, '', 'Load Amount should be less than 500', false],
  ['2500', '', noLimits, trigger, 'Trigger Amount should be 2000 or less', '', false],
  // Each amount also has limits of its own, which don't depend on the other amount.
  ['', '', limits, {}, 'Trigger Amount cannot be less than 100', '', false],
  ['50', '500', limits, load, 'Trigger Amount cannot be less than 100', '', false],
  ['1200', '1000', limits, trigger, 'Trigger Amount should be 1000 or less', '', false],
  ['100', '1800', limits, trigger, '', 'Load Amount should be less than 1500', false],
  ['100', '199', limits, load, '', 'Load Amount should be 200 or more', false],
  ['100', '200', limits, load, '', '', true],
  ['50', '1960', limits, load, '', 'Load Amount should be less than 1950', false],
  [
    '50',
    '1960',
    limits,
    { changed: 'load', hasLeftTrigger: true },
    'Trigger Amount cannot be less than 100',
    'Load Amount should be less than 1950',
    false,
  ],
])(
  'the trigger %p and the load %p, with the limits %j and the last step %j, have the errors %p and %p',
  (first, second, fields, step, ...expected) => {
    const amounts = { trigger: first, load: second };
    const { messages, isAccepted } = checkAmounts(amounts, fields, DEFAULT_UPI_LITE_CONFIG, step);
    expect([messages.trigger, messages.load, isAccepted]).toEqual(expected);
  },
);

test('a pill that would take the sum above the limit is grey, even if it is the chosen one', () => {
  const options = ['500', '1,500', '1501', ''].map((actualTitle) => ({
    actionButton: { value: { actualTitle, disabled: true, buttonTextColor: 'black' } },
  }));
  const look = (chosen: string, other: string) =>
    amountPills(options, chosen, other, 2000).map(({ isDisabled, value }) => [
      isDisabled,
      value.buttonTextColor,
      value.style?.backgroundColor,
    ]);
  const free = [false, 'black', undefined];
  expect(look('1500', '500')).toEqual([
    free,
    [false, '#3E36CB', '#EBEFFF'],
    [true, 'black', '#EAECF0'],
    free,
  ]);
  expect(look('1500', '1000')[1]).toEqual([true, '#3E36CB', '#EAECF0']);
  expect(look('', '')).toEqual([free, free, free, free]);
});

type Offer = [start: string, ...offered: string[]];
type Amounts = [trigger: string, load: string];

const pill = (actualTitle: string) => ({ actionButton: { value: { title: '₹', actualTitle } } });
const pillField = ([start, ...offered]: Offer): AutoLoadAmountPillField => ({
  selectedOption: pill(start),
  options: offered.map(pill),
});
const buttonField = ([start, ...offered]: Offer): AutoLoadAmountField => ({
  value: start,
  // The input is always disabled, because only its buttons fill it.
  disabled: true,
  suggestionOptions: { suggestions: offered.map((amount) => ({ value: { title: `₹${amount}` } })) },
});

test.each<[string, load: Offer, chosen: string | undefined, fresh: Offer, Amounts]>([
  [
    'an unchanged amount is replaced by the new start amount',
    ['500', '500'],
    undefined,
    ['1500', '1500'],
    ['200', '1500'],
  ],
  ['a chosen amount stays', ['500', '1,000'], '1000', ['1500', '1,000'], ['200', '1000']],
  [
    'a chosen amount that is no longer offered gives way to the start amount',
    ['500', '1000'],
    '1000',
    ['1500', '1500'],
    ['200', '1500'],
  ],
  [
    'a chosen amount goes if it is no longer offered and there is no start amount',
    ['', '1000'],
    '1000',
    ['', '1500'],
    ['200', ''],
  ],
])('fresh record: %s', (_, offer, chosen, fresh, [trigger, load]) => {
  const first: Offer = ['200', '200'];
  function check<Amount>(source: AmountSource<Amount>, field: (offered: Offer) => Amount) {
    const old = { autoloadThresholdAmount: field(first), autoloadAmount: field(offer) };
    const start = initialAmounts(source, old);
    const held = chosen === undefined ? start : withChoice(start, 'load', chosen);
    const next = { ...old, autoloadAmount: field(fresh) };
    expect(withRecord(source, old, next, held)).toMatchObject({ trigger, load });
  }
  check(pillAmounts, pillField);
  check(buttonAmounts, buttonField);
});

test('both amounts return to their start values if a fresh record disables the chosen pill', () => {
  const fields = (trigger: string) => ({
    autoloadThresholdAmount: pillField([trigger, '200', '1000']),
    autoloadAmount: pillField(['500', '500', '1500']),
  });
  const held = withChoice(initialAmounts(pillAmounts, fields('200')), 'load', '1500');
  const next = withRecord(pillAmounts, fields('200'), fields('1000'), held, 2000);
  expect(next).toMatchObject({ trigger: '1000', load: '500' });
});
