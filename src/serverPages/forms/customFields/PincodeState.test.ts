/*
 * Tests the state behind the pincode field without drawing it. Each case starts from a server
 * record, applies a list of steps such as typing, errors and lookup answers, and then compares the
 * three texts and the address that would be sent. The second table also puts a fresh server record
 * on top of the result, to show which parts the user keeps and which the server replaces.
 */
import type { PincodeFieldData } from '@/network/wire/form';
import {
  addressIn,
  initialPincodeState,
  withAnswer,
  withErrors,
  withRecord,
  withText,
  type PincodeState,
} from './PincodeState';

/**
 * The names differ from the keys `pincode`, `city` and `state`, so the expected addresses prove
 * that the values are sent under the field names.
 */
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

/**
 * The helpers below return steps, so a row can list what happens in order and the test can apply
 * it to any starting state.
 */
type Step = (state: PincodeState) => PincodeState;

/**
 * With a lookup, a complete pincode isn't enough: city and state have to come first. Passing
 * `false` stands for a record without a lookup action, where the user types them.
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
/**
 * Without messages it passes an empty list, which removes the error of that part.
 */
const wrong =
  (part: 'pincode' | 'city' | 'state', ...messages: string[]): Step =>
  (state) =>
    withErrors(state, part, messages);
/**
 * `asked` is the pincode that the answer belongs to. It may differ from the one in the state,
 * which is how the rows create a late answer.
 */
const answer =
  (asked: string, place: { city?: string; state?: string }, errorMessage?: string): Step =>
  (state) =>
    withAnswer(state, { pincode: asked }, { actionResponseContext: place, errorMessage });

const place = { city: 'Bengaluru', state: 'Karnataka' };
const found = [pincode('560001'), answer('560001', place)];

// `shown` is pincode|city|state. For a late answer, 110001 is typed and shortened to 11000 before
// its answer comes, so the result stays "11000||". Shortening a pincode that was found keeps city
// and state on screen but stops the sending; they are cleared when the next lookup starts, when
// the pincode is emptied or when it gets an error.
test.each<[string, Step[], shown: string, isSent: boolean]>([
  ['a pincode without city and state is not sent', [pincode('560001')], '560001||', false],
  ['the answer of a lookup fills in city and state', found, '560001|Bengaluru|Karnataka', true],
  [
    'an answer without a state is ignored',
    [pincode('560001'), answer('560001', { city: 'X' })],
    '560001||',
    false,
  ],
  [
    'an answer for the previous pincode is ignored',
    [pincode('110001'), pincode('11000'), answer('110001', place)],
    '11000||',
    false,
  ],
  [
    'an answer for the previous pincode is ignored during the next lookup',
    [pincode('110001'), pincode('11000'), pincode('110002'), answer('110001', place)],
    '110002||',
    false,
  ],
  [
    'an incomplete pincode is not sent, but city and state stay on screen',
    [...found, pincode('56000')],
    '56000|Bengaluru|Karnataka',
    false,
  ],
  ['the next lookup clears city and state', [...found, pincode('560002')], '560002||', false],
  ['clearing the pincode clears city and state', [...found, pincode('')], '||', false],
  ['an address with a cleared city is not sent', [...found, city('')], '560001||Karnataka', false],
  [
    'an address is sent again when its cleared state is filled in',
    [...found, land(''), land('Goa')],
    '560001|Bengaluru|Goa',
    true,
  ],
  [
    'an address with a wrong city is not sent',
    [...found, wrong('city', 'Unknown')],
    '560001|Bengaluru|Karnataka',
    false,
  ],
  [
    'a valid text removes the error',
    [...found, wrong('state', 'Unknown'), wrong('state'), land('Goa')],
    '560001|Bengaluru|Goa',
    true,
  ],
  [
    'the next lookup removes the error of the city',
    [...found, wrong('city', 'Unknown'), pincode('56000'), ...found],
    '560001|Bengaluru|Karnataka',
    true,
  ],
  [
    'an error of the pincode clears city and state',
    [...found, wrong('pincode', 'Digits only')],
    '560001||',
    false,
  ],
  [
    'without a lookup, the user can type the city',
    [pincode('560001', false), city('Mysuru')],
    '560001|Mysuru|',
    true,
  ],
])('%s', (_, steps, shown, isSent) => {
  const state = steps.reduce((current, step) => step(current), initialPincodeState(data));
  const { texts } = state;
  const parts = [texts.pincode ?? '', texts.city ?? '', texts.state ?? ''];
  expect(parts.join('|')).toBe(shown);
  const [pin, town, region] = parts;
  // An address is sent whole or not at all. An empty state can still be part of it: the last row
  // sends `land` as an empty string.
  expect(addressIn(state, data)).toEqual(isSent ? { pin, town, land: region } : undefined);
});

/**
 * Builds a server record. `regex` adds a rule for the pincode with the message "Not here", and
 * `locked` names the parts that the server has disabled.
 */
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

// Each row gives the old record, the steps, the fresh record, the texts and the outcome. The merge
// works part by part: after typing only the city Mysuru, the fresh Mumbai record still replaces
// pincode and state, which gives "400001|Mysuru|Maharashtra". A typed pincode, however, holds on
// to the city and state found for it, since those of the server belong to another pincode. A
// disabled part can't keep what the user typed.
test.each<[string, PincodeFieldData, Step[], PincodeFieldData, shown: string, outcome: string]>([
  ['an unchanged address is replaced', bengaluru, [], mumbai, '400001|Mumbai|Maharashtra', 'sent'],
  ['an empty address is filled in', record(), [], mumbai, '400001|Mumbai|Maharashtra', 'sent'],
  ['a typed city stays', bengaluru, [city('Mysuru')], mumbai, '400001|Mysuru|Maharashtra', 'sent'],
  [
    'a typed pincode keeps its city and state',
    record(),
    found,
    mumbai,
    '560001|Bengaluru|Karnataka',
    'sent',
  ],
  [
    'a typed pincode stays while it is being looked up',
    record(),
    [pincode('560001')],
    mumbai,
    '560001||',
    'incomplete',
  ],
  [
    'a disabled pincode takes the server’s address',
    record(),
    found,
    record('400001', 'Mumbai', 'Maharashtra', { locked: ['pincode'] }),
    '400001|Mumbai|Maharashtra',
    'sent',
  ],
  [
    'a disabled city returns to the one that was looked up',
    record(),
    [...found, city('Mysuru')],
    record('', '', '', { locked: ['city'] }),
    '560001|Bengaluru|Karnataka',
    'sent',
  ],
  [
    'a new pattern refuses the typed pincode',
    record(),
    found,
    record('', '', '', { regex: '^4' }),
    '560001|Bengaluru|Karnataka',
    'Not here',
  ],
  [
    'an error goes when its pattern goes',
    record('', '', '', { regex: '^4' }),
    [wrong('pincode', 'Not here'), ...found],
    record(),
    '560001|Bengaluru|Karnataka',
    'sent',
  ],
  [
    'the error of a failed lookup stays',
    record(),
    [pincode('999999'), answer('999999', {}, 'No such pincode')],
    mumbai,
    '999999||',
    'No such pincode',
  ],
])('fresh record: %s', (_, old, steps, fresh, shown, outcome) => {
  // The steps run on the state of the old record, and the fresh one is merged once at the end, as
  // if it came while the user was filling in the form.
  const held = steps.reduce((current, step) => step(current), initialPincodeState(old));
  const state = withRecord(old, fresh, held);
  const { pincode: pin = '', city: town = '', state: region = '' } = state.texts;
  expect([pin, town, region].join('|')).toBe(shown);
  const isSent = addressIn(state, fresh) !== undefined;
  // An error of the pincode comes first, so a row with a message expects exactly that message.
  // Without one, the outcome tells whether there is an address to send.
  expect(state.errors.pincode?.[0] ?? (isSent ? 'sent' : 'incomplete')).toBe(outcome);
});

// No question is raised, so a given address doesn't cause a lookup that could overwrite it. It can
// be sent although its state is missing.
test('an address that the server gives is valid without a lookup', () => {
  const state = initialPincodeState(given);
  expect(addressIn(state, given)).toEqual({ pin: '560001', town: 'Bengaluru', land: '' });
  expect(state.question).toBeUndefined();
});

test('a refused pincode shows an error until it is valid again', () => {
  const refused = [pincode('999999'), answer('999999', {}, 'No such pincode')].reduce(
    (current, step) => step(current),
    initialPincodeState(data),
  );
  expect(refused.errors.pincode).toEqual(['No such pincode']);
  // The error came from the lookup, yet a call without messages, which means that the text is
  // valid, removes it too.
  expect(withErrors(refused, 'pincode').errors.pincode).toBeUndefined();
});
