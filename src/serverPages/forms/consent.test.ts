/*
 * Checks how a consent and the user's ticks decide whether a form may be sent, and what is sent
 * for several checkboxes. Each row of the table gives a consent, the ticks by checkbox name and
 * the expected `isGiven`. A name that is missing from the ticks is a box the user hasn't touched,
 * so the server's default counts for it.
 */
import type { CheckboxFieldValue, ConsentValue } from '@/network/wire/form';
import { consentState } from './consent';

const box = (name: string, more?: CheckboxFieldValue) => ({ value: { name, ...more } });
const oneBox = (more?: CheckboxFieldValue): ConsentValue => ({
  consentType: 'CHECKBOX',
  checkboxField: box('terms', more),
});
/**
 * `terms` has no default, so this consent isn't given until the user ticks it. `offers` starts
 * ticked but never blocks sending.
 */
const boxes: ConsentValue = {
  consentType: 'MULTI_CHECKBOX',
  checkboxFields: [box('terms', { mandatory: true }), box('offers', { defaultValue: true })],
};

test.each<
  [rule: string, ConsentValue | undefined, ticks: Record<string, boolean>, isGiven: boolean]
>([
  ['a form without a consent can be sent', undefined, {}, true],
  ['an empty consent counts as given', {}, {}, true],
  ['a text needs no tick', { consentType: 'DEFAULT' }, {}, true],
  ['a text with links needs no tick', { consentType: 'ACTION_TEXT' }, {}, true],
  ['an unknown kind of consent can’t be given', { consentType: 'OTHER' as never }, {}, false],
  ['a checkbox has to be ticked', oneBox(), {}, false],
  ['a tick gives the consent', oneBox(), { terms: true }, true],
  ['removing the tick withdraws the consent', oneBox(), { terms: false }, false],
  ['the server can set the tick', oneBox({ defaultValue: true }), {}, true],
  [
    'the user can remove the server’s tick',
    oneBox({ defaultValue: true }),
    { terms: false },
    false,
  ],
  ['a mandatory checkbox needs a tick', boxes, {}, false],
  ['an optional checkbox needs no tick', boxes, { terms: true, offers: false }, true],
  ['a mandatory checkbox has to stay ticked', boxes, { terms: false }, false],
])('%s', (_, consent, ticks, isGiven) => {
  // A stored `false` has to differ from a missing key: only the missing key falls back to
  // `defaultValue`.
  expect(consentState(consent, new Map(Object.entries(ticks))).isGiven).toBe(isGiven);
});

test('a consent with several checkboxes sends the state of each of them', () => {
  // `offers` has no entry in the ticks, so its `isChecked: true` comes from the server's default.
  expect(consentState(boxes, new Map([['terms', true]])).checkboxes).toEqual([
    { isChecked: true, mondatory: true, index: 0, name: 'terms' },
    { isChecked: true, mondatory: false, index: 1, name: 'offers' },
  ]);
});
