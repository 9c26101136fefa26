/*
 * Checks the pincode state by replaying what a user and a server do, one step after another. Each
 * step is a function from one state to the next, so a case in the table is a list of steps with
 * the texts then shown and whether an address is sent. Two further tests cover an address that was
 * given from the start and a pincode that the server refuses.
 */
import type { PincodeFieldData } from '@/network/wire/form';
import {
  addressIn,
  startOfPincode,
  withAnswer,
  withErrors,
  withText,
  type PincodeState,
} from './PincodeState';

/**
 * The names differ from the parts' own names, so a passing case proves that the address is keyed
 * by the record and not by the fallback names.
 */
const data: PincodeFieldData = {
  pincode: { value: { name: 'pin' } },
  city: { name: 'town' },
  state: { name: 'land' },
};
/**
 * The state has no value here. It stays absent and not empty, so it doesn't count as cleared and
 * is sent as ''.
 */
const given: PincodeFieldData = {
  pincode: { value: { name: 'pin', value: '560001' } },
  city: { name: 'town', value: 'Bengaluru' },
  state: { name: 'land' },
};

type Step = (state: PincodeState) => PincodeState;

/**
 * With the lookup on, a text of six characters puts a question into the state; '11000' has five
 * and leaves none.
 */
const pincode =
  (text: string, hasLookup = true): Step =>
  (state) =>
    withText(state, 'pincode', text, { hasLookup });
const city =
  (text: string): Step =>
  (state) =>
    withText(state, 'city', text);
const land =
  (text: string): Step =>
  (state) =>
    withText(state, 'state', text);
const wrong =
  (part: 'pincode' | 'city' | 'state', ...messages: string[]): Step =>
  (state) =>
    withErrors(state, part, messages);
/**
 * The pincode asked for is given separately from the one in the state, so that a case can let an
 * answer arrive after the text has changed.
 */
const answer =
  (asked: string, place: { city?: string; state?: string }, errorMessage?: string): Step =>
  (state) =>
    withAnswer(state, { pincode: asked }, { actionResponseContext: place, errorMessage });

const place = { city: 'Bengaluru', state: 'Karnataka' };
const found = [pincode('560001'), answer('560001', place)];

// An absent text and a cleared one look the same between the bars, and only the last column tells
// them apart: '560001||Karnataka' has a cleared city and is not sent, while '560001|Mysuru|' has a
// state that was never given and is.
test.each<[string, Step[], shown: string, isSent: boolean]>([
  ['a pincode alone is no address', [pincode('560001')], '560001||', false],
  ['its answer completes it', found, '560001|Bengaluru|Karnataka', true],
  [
    'half an answer is none',
    [pincode('560001'), answer('560001', { city: 'X' })],
    '560001||',
    false,
  ],
  [
    'an answer for another pincode comes too late',
    [pincode('110001'), pincode('11000'), answer('110001', place)],
    '11000||',
    false,
  ],
  [
    'also when the next one is being looked up',
    [pincode('110001'), pincode('11000'), pincode('110002'), answer('110001', place)],
    '110002||',
    false,
  ],
  [
    'a deleted digit withdraws the value only',
    [...found, pincode('56000')],
    '56000|Bengaluru|Karnataka',
    false,
  ],
  ['the next lookup blanks the former place', [...found, pincode('560002')], '560002||', false],
  ['a cleared pincode clears all', [...found, pincode('')], '||', false],
  ['a cleared city is not sent', [...found, city('')], '560001||Karnataka', false],
  ['one that is filled again is', [...found, land(''), land('Goa')], '560001|Bengaluru|Goa', true],
  [
    'a wrong city is not sent',
    [...found, wrong('city', 'Unknown')],
    '560001|Bengaluru|Karnataka',
    false,
  ],
  [
    'a valid text ends the error',
    [...found, wrong('state', 'Unknown'), wrong('state'), land('Goa')],
    '560001|Bengaluru|Goa',
    true,
  ],
  [
    'another place ends the error too',
    [...found, wrong('city', 'Unknown'), pincode('56000'), ...found],
    '560001|Bengaluru|Karnataka',
    true,
  ],
  ['a wrong pincode has no place', [...found, wrong('pincode', 'Digits only')], '560001||', false],
  [
    'nobody can be asked, so the place is typed',
    [pincode('560001', false), city('Mysuru')],
    '560001|Mysuru|',
    true,
  ],
])('%s', (_, steps, shown, isSent) => {
  // Every case starts from its own fresh state, as the steps return new records and don't change
  // the old one.
  const state = steps.reduce((current, step) => step(current), startOfPincode(data));
  const { texts } = state;
  const parts = [texts.pincode ?? '', texts.city ?? '', texts.state ?? ''];
  expect(parts.join('|')).toBe(shown);
  const [pin, town, region] = parts;
  expect(addressIn(state, data)).toEqual(isSent ? { pin, town, land: region } : undefined);
});

test('a given address stands as it is, and nobody is asked', () => {
  const state = startOfPincode(given);
  expect(addressIn(state, given)).toEqual({ pin: '560001', town: 'Bengaluru', land: '' });
  expect(state.question).toBeUndefined();
});

test('a refused pincode says so until it is valid again', () => {
  // The answer brings no city or state, so its message becomes the pincode's error. Checking again
  // without messages then removes it.
  const refused = [pincode('999999'), answer('999999', {}, 'No such pincode')].reduce(
    (current, step) => step(current),
    startOfPincode(data),
  );
  expect(refused.errors.pincode).toEqual(['No such pincode']);
  expect(withErrors(refused, 'pincode').errors.pincode).toBeUndefined();
});
