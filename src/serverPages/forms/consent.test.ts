import type { CheckboxFieldValue, ConsentValue } from '@/network/wire/form';
import { consentState } from './consent';

const box = (name: string, more?: CheckboxFieldValue) => ({ value: { name, ...more } });
const oneBox = (more?: CheckboxFieldValue): ConsentValue => ({
  consentType: 'CHECKBOX',
  checkboxField: box('terms', more),
});
const boxes: ConsentValue = {
  consentType: 'MULTI_CHECKBOX',
  checkboxFields: [box('terms', { mandatory: true }), box('offers', { defaultValue: true })],
};

test.each<[ConsentValue | undefined, ticks: Record<string, boolean>, isGiven: boolean]>([
  [undefined, {}, true],
  [{}, {}, true],
  [{ consentType: 'DEFAULT' }, {}, true],
  [{ consentType: 'ACTION_TEXT' }, {}, true],
  [{ consentType: 'OTHER' as never }, {}, false],
  [oneBox(), {}, false],
  [oneBox(), { terms: true }, true],
  [oneBox(), { terms: false }, false],
  [oneBox({ defaultValue: true }), {}, true],
  [oneBox({ defaultValue: true }), { terms: false }, false],
  [boxes, {}, false],
  [boxes, { terms: true, offers: false }, true],
  [boxes, { terms: false }, false],
])('the consent %j with the ticks %j is given: %s', (consent, ticks, isGiven) => {
  expect(consentState(consent, new Map(Object.entries(ticks))).isGiven).toBe(isGiven);
});

test('a consent with several checkboxes sends the state of each of them', () => {
  expect(consentState(boxes, new Map([['terms', true]])).checkboxes).toEqual([
    { isChecked: true, mondatory: true, index: 0, name: 'terms' },
    { isChecked: true, mondatory: false, index: 1, name: 'offers' },
  ]);
});
