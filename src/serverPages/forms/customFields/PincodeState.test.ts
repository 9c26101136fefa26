import type { PincodeFieldData } from '@/network/wire/form';
import {
  addressIn,
  startOfPincode,
  withAnswer,
  withErrors,
  withRecord,
  withText,
  type PincodeState,
} from './PincodeState';

const data: PincodeFieldData = {
  pincode: { value: { name: 'pin' } },
  city: { name: 'town' },
  state: { name: 'land' },
};
const given: PincodeFieldData = {
  pincode: { value: { name: 'pin', value: '560001' } },
  city: { name: 'town', value: 'Bengaluru' },
  state: { name: 'land' },
};

type Step = (state: PincodeState) => PincodeState;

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
const answer =
  (asked: string, place: { city?: string; state?: string }, errorMessage?: string): Step =>
  (state) =>
    withAnswer(state, { pincode: asked }, { actionResponseContext: place, errorMessage });

const place = { city: 'Bengaluru', state: 'Karnataka' };
const found = [pincode('560001'), answer('560001', place)];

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
  const state = steps.reduce((current, step) => step(current), startOfPincode(data));
  const { texts } = state;
  const parts = [texts.pincode ?? '', texts.city ?? '', texts.state ?? ''];
  expect(parts.join('|')).toBe(shown);
  const [pin, town, region] = parts;
  expect(addressIn(state, data)).toEqual(isSent ? { pin, town, land: region } : undefined);
});

const record = (
  pin?: string,
  town?: string,
  land?: string,
  options: { regex?: string; locked?: ('pincode' | 'city')[] } = {},
): PincodeFieldData => {
  const { regex, locked = [] } = options;
  const validationRuleList = regex
    ? [{ ruleType: 'REGEX', regex, errorMessage: 'Not here' } as const]
    : [];
  return {
    pincode: {
      value: { name: 'pin', value: pin, validationRuleList, disabled: locked.includes('pincode') },
    },
    city: { name: 'town', value: town, disabled: locked.includes('city') },
    state: { name: 'land', value: land },
  };
};
const bengaluru = record('560001', 'Bengaluru', 'Karnataka');
const mumbai = record('400001', 'Mumbai', 'Maharashtra');

test.each<[string, PincodeFieldData, Step[], PincodeFieldData, shown: string, outcome: string]>([
  ['an untouched address is replaced', bengaluru, [], mumbai, '400001|Mumbai|Maharashtra', 'sent'],
  ['an empty one is filled', record(), [], mumbai, '400001|Mumbai|Maharashtra', 'sent'],
  ['a typed city stays', bengaluru, [city('Mysuru')], mumbai, '400001|Mysuru|Maharashtra', 'sent'],
  [
    'a typed pincode keeps its place',
    record(),
    found,
    mumbai,
    '560001|Bengaluru|Karnataka',
    'sent',
  ],
  [
    'so does one whose place is still being looked up',
    record(),
    [pincode('560001')],
    mumbai,
    '560001||',
    'incomplete',
  ],
  [
    'a locked pincode is the server’s',
    record(),
    found,
    record('400001', 'Mumbai', 'Maharashtra', { locked: ['pincode'] }),
    '400001|Mumbai|Maharashtra',
    'sent',
  ],
  [
    'a locked city is the one of the pincode',
    record(),
    [...found, city('Mysuru')],
    record('', '', '', { locked: ['city'] }),
    '560001|Bengaluru|Karnataka',
    'sent',
  ],
  [
    'a new pattern refuses what is there',
    record(),
    found,
    record('', '', '', { regex: '^4' }),
    '560001|Bengaluru|Karnataka',
    'Not here',
  ],
  [
    'one that no longer does is forgotten',
    record('', '', '', { regex: '^4' }),
    [wrong('pincode', 'Not here'), ...found],
    record(),
    '560001|Bengaluru|Karnataka',
    'sent',
  ],
  [
    'the answer to a lookup still holds',
    record(),
    [pincode('999999'), answer('999999', {}, 'No such pincode')],
    mumbai,
    '999999||',
    'No such pincode',
  ],
])('fresh record: %s', (_, old, steps, fresh, shown, outcome) => {
  const held = steps.reduce((current, step) => step(current), startOfPincode(old));
  const state = withRecord(old, fresh, held);
  const { pincode: pin = '', city: town = '', state: region = '' } = state.texts;
  expect([pin, town, region].join('|')).toBe(shown);
  const isSent = addressIn(state, fresh) !== undefined;
  expect(state.errors.pincode?.[0] ?? (isSent ? 'sent' : 'incomplete')).toBe(outcome);
});

test('a given address stands as it is, and nobody is asked', () => {
  const state = startOfPincode(given);
  expect(addressIn(state, given)).toEqual({ pin: '560001', town: 'Bengaluru', land: '' });
  expect(state.question).toBeUndefined();
});

test('a refused pincode says so until it is valid again', () => {
  const refused = [pincode('999999'), answer('999999', {}, 'No such pincode')].reduce(
    (current, step) => step(current),
    startOfPincode(data),
  );
  expect(refused.errors.pincode).toEqual(['No such pincode']);
  expect(withErrors(refused, 'pincode').errors.pincode).toBeUndefined();
});
