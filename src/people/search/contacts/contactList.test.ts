/*
 * Checks who is listed for a typed text, what replaces an empty list, and how a look-up for an
 * unlisted number develops. Tables cover single calls. Two further tests pass the returned
 * `lookUp` back into the sources of the next call, as `listContacts` requires: one follows a fixed
 * story, and the other makes random walks that can be repeated from their seed.
 */
import type { SearchDataProvider } from '@/network/wire/search';
import { createRandom } from '@/testing/createRandom';
import type { ContactDetails } from './ContactDetails';
import {
  digitsOf,
  listContacts,
  noLookUp,
  takeAnswer,
  type ContactProviderType,
  type ContactSources,
  type LookUp,
} from './contactList';
import { findMatchesForSearch } from './findMatchesForSearch';
import { getActionForResult } from './getActionForResult';

const regex = '^[6-9][0-9]{9}$';
/**
 * With both `LOCAL` and `CLIENT_CONTACT_WHITELIST` present, contacts can be listed for every kind.
 * The two providers with the pattern allow a new number and a question to the server, but only for
 * ten digits that start with 6 to 9.
 */
const dataProviders: SearchDataProvider[] = [
  { type: 'PRE_FETCHED', sectionLabel: 'Recents' },
  { type: 'LOCAL', sectionLabel: 'Contacts' },
  { type: 'LOCAL_REGEX', regex },
  { type: 'SERVER', regex, serverAction: { type: 'FIND' } },
  { type: 'CLIENT_CONTACT_WHITELIST', sectionLabel: 'Ask for an invite' },
];

const person = (name: string, number: string): ContactDetails => ({ id: name, name, number });
const meera = person('Meera Iyer', '098765 00002');
const ravi = person('Ravi Menon', '+91 98765 00001');
const known: ContactSources = {
  dataProviders,
  contacts: [meera, ravi],
  suggestions: [meera],
  isFetchingContacts: false,
  hasPermission: true,
  hasCheckedForPermission: true,
  lookUp: noLookUp,
};

// Only the first +91 is removed before the check for a plus sign, so "+91 +65 9123 4567" still
// counts as foreign and gives an empty text.
test.each([
  ['98765 12345', '9876512345'],
  ['+91 98765-12345', '9876512345'],
  ['919876512345', '9876512345'],
  ['098765 12345', '9876512345'],
  ['+91 98765 123', '98765123'],
  ['ravi 98765 12345', '9876512345'],
  ['+65 9123 4567', ''],
  ['+91 +65 9123 4567', ''],
  ['ravi.9876512345@kavora', ''],
  ['ravi', ''],
])('the text %j is looked up as %j', (text, digits) => {
  expect(digitsOf(text)).toBe(digits);
});

const nobody = { contacts: [], suggestions: [] };
const refused = { hasPermission: false, contacts: [] };
/**
 * Until the permission has been checked, no card is due, so an empty list shows the loader.
 */
const unchecked = { ...refused, hasCheckedForPermission: false };

// "98765123" shows SEARCHING although nothing is asked, because it has fewer than 10 characters
// and no letters. WHITELISTED has no look-up, so "987651" gives NO_RESULT there. RECHARGE with
// "9876512345" shows CONTACTS without the permission, because the new number itself is an entry.
test.each<[ContactProviderType, string | undefined, Partial<ContactSources>, string]>([
  ['SEND_MONEY', undefined, {}, 'CONTACTS'],
  ['SEND_MONEY', undefined, nobody, 'NOBODY'],
  ['SEND_MONEY', undefined, { ...nobody, isFetchingContacts: true }, 'LOADER'],
  ['SEND_MONEY', undefined, { suggestions: [], dataProviders: [] }, 'NOBODY'],
  ['SEND_MONEY', 'qqq', { ...nobody, isFetchingContacts: true }, 'LOADER'],
  ['SEND_MONEY', 'qqq', {}, 'NO_RESULT'],
  ['SEND_MONEY', '98765123', {}, 'SEARCHING'],
  ['SEND_MONEY', '9876512345', {}, 'SEARCHING'],
  ['SEND_MONEY', '+65 9123 4567', {}, 'NO_RESULT'],
  ['SEND_MONEY', undefined, { ...unchecked, suggestions: [] }, 'LOADER'],
  ['SEND_MONEY', '', refused, 'PERMISSION_CARD'],
  ['SEND_MONEY', 'meera', refused, 'PERMISSION_CARD'],
  ['SEND_MONEY', '+91 98765-12345', refused, 'SEARCHING'],
  ['RECHARGE', '', refused, 'CONTACTS below the card'],
  ['RECHARGE', '', { ...refused, suggestions: [] }, 'PERMISSION_CARD'],
  ['RECHARGE', 'meera', refused, 'CONTACTS'],
  ['RECHARGE', 'qqq', refused, 'NO_RESULT'],
  ['RECHARGE', '9876512345', refused, 'CONTACTS'],
  ['WHITELISTED', undefined, { ...nobody, ...unchecked }, 'LOADER'],
  ['WHITELISTED', undefined, { ...nobody, ...refused }, 'PERMISSION_CARD'],
  ['WHITELISTED', 'zzz', { ...nobody, ...refused }, 'PERMISSION_CARD'],
  ['WHITELISTED', undefined, nobody, 'NOBODY'],
  ['WHITELISTED', '987651', {}, 'NO_RESULT'],
  ['WHITELISTED', 'ravi', { isFetchingContacts: true }, 'CONTACTS'],
])(
  'the list for %s with the typed text %j and %j shows %s',
  (kind, searchQuery, sources, expected) => {
    const { shows, isCardOver } = listContacts(kind, { ...known, ...sources, searchQuery });
    expect(isCardOver ? `${shows} below the card` : shows).toBe(expected);
  },
);

test('a typed number can be chosen on a page without contacts', () => {
  const searchAction = { type: 'PLANS' };
  // Ravi has this number, but without a `LOCAL` provider the contacts are left out. The entry then
  // gets the type `LOCAL_REGEX`, which leads to the action of that provider.
  const { sections } = listContacts('RECHARGE', {
    ...known,
    searchQuery: '9876500001',
    dataProviders: [{ type: 'LOCAL_REGEX', regex, searchAction }],
  });
  const people = sections.flatMap(({ data }) => data);
  expect(people.map(({ name }) => name)).toEqual(['New number']);
  expect(
    getActionForResult(people[0] ?? {}, [{ type: 'LOCAL_REGEX', searchAction }]),
  ).toMatchObject({ type: 'PLANS', params: { mobileNumber: '9876500001' } });
});

test('a person whom the server finds by number stays in the list while a name is typed', () => {
  const found = [person('Naina Sethi', '9876512345')];
  const walk = (kind: ContactProviderType) => {
    const type = (searchQuery: string, lookUp: LookUp) =>
      listContacts(kind, { ...known, searchQuery, lookUp });
    const { lookUp: asked } = type('+91 98765-12345', noLookUp);
    // The added space must not start a new look-up, because the text is trimmed before it is
    // compared with the last one.
    const answered = type('+91 98765-12345 ', takeAnswer(asked, asked, found));
    const matched = type('ravi', answered.lookUp);
    const cleared = type('', matched.lookUp);
    // A section without a heading gives a line that begins with a colon.
    const titles = [answered, matched, cleared].map(({ sections }) =>
      sections.map(({ title, data }) => [title, ...data.map(({ name }) => name)].join(': ')),
    );
    return [asked.question, ...titles];
  };
  const all = ['Recents: Meera Iyer', 'Contacts: Meera Iyer: Ravi Menon'];
  expect(walk('SEND_MONEY')).toEqual([
    '9876512345',
    [': Naina Sethi'],
    ['Contacts: Ravi Menon', ': Naina Sethi'],
    [...all, ': Naina Sethi'],
  ]);
  // RECHARGE sends the text as typed, not its digits. Its new number belongs to the look-up, so it
  // also stays while "ravi" is typed, and clearing the text drops both.
  expect(walk('RECHARGE')).toEqual([
    '+91 98765-12345',
    [': Naina Sethi', ': New number'],
    ['Contacts: Ravi Menon', ': Naina Sethi', ': New number'],
    all,
  ]);
});

const { RUNS = 200, SEED = 1 } = process.env;

/** `SEED=7 RUNS=5000 jest src/people/search/contacts/contactList` tries more and other walks. */
test.each(['SEND_MONEY', 'RECHARGE', 'WHITELISTED'] as const)(
  '%s: after any events, the list has all matching people and those whom the server has found',
  (kind) => {
    // Variables from the environment are strings, so they are converted before they are added: 7
    // and 5000 give the seeds 7 to 5006, not "75000".
    for (let seed = Number(SEED); seed < Number(SEED) + Number(RUNS); seed += 1) {
      const path: string[] = [];
      try {
        walk(kind, seed, path);
      } catch (error) {
        throw new Error(`Seed ${seed}: ${path.join(', ')}\n${(error as Error).message}`, {
          cause: error,
        });
      }
    }
  },
);

/**
 * The spaces test trimming. "98765" is too short for the pattern and the foreign number has no
 * usable digits, so neither is ever asked. "9876500001" is asked only while Ravi isn't listed.
 */
const texts = [
  '',
  ' ',
  'ra',
  '98765',
  '9876500001',
  '9876512345',
  '9876512346 ',
  'x',
  '+6591234567',
];

function walk(kind: ContactProviderType, seed: number, path: string[]): void {
  const random = createRandom(seed);
  const oneOf = <Item>(items: readonly Item[]) =>
    items[Math.floor(random() * items.length)] as Item;
  // Keeps the look-up objects themselves, because `takeAnswer` recognises the current one by
  // identity. An equal copy would be ignored as late.
  const asked: LookUp[] = [];
  let sources: ContactSources = { ...known, ...nobody };

  // Applies one event and then checks the whole list, so each step of a walk is verified and not
  // just its end.
  const change = (changes: Partial<ContactSources>) => {
    sources = { ...sources, ...changes };
    const list = listContacts(kind, sources);
    const { lookUp } = list;
    sources = { ...sources, lookUp };
    // Otherwise, the view would render again and again.
    expect(listContacts(kind, sources).lookUp).toBe(lookUp);
    if (lookUp.question !== undefined && !asked.includes(lookUp)) {
      asked.push(lookUp);
    }

    const { searchQuery = '', contacts, suggestions } = sources;
    const text = searchQuery.trim();
    // Suggestions come first, as in the sections. Meera is expected twice when she is in both
    // lists, because duplicates aren't merged.
    const matching = [suggestions, contacts].flatMap((people) =>
      text ? findMatchesForSearch(text, people) : people,
    );
    const shown = list.sections.flatMap(({ data }) => data);
    const others = shown.slice(matching.length);
    expect(shown.slice(0, matching.length)).toEqual(matching);
    // Behind the matching people come those whom the server found, and then perhaps the new
    // number, which is no found person and is left out here.
    expect(others.filter(({ name }) => name !== 'New number')).toEqual(lookUp.found);
    if (matching.length === 0 && text) {
      // Everybody who is listed now must have the number that was typed.
      expect(others.filter(({ number }) => number !== digitsOf(text))).toEqual([]);
    }
  };
  const answer = (question: LookUp) => {
    const number = digitsOf(question.question ?? '');
    // The server may give no answer, nobody or one person. For RECHARGE the question is the typed
    // text, so its digits are taken to give the person the number that the check above expects.
    const found = oneOf([undefined, [], [person(`Owner of ${number}`, number)]]);
    change({ lookUp: takeAnswer(sources.lookUp, question, found) });
  };

  const steps = {
    type: () => change({ searchQuery: oneOf(texts) }),
    contacts: () => change({ contacts: oneOf([[], [meera], [ravi, meera]]) }),
    suggestions: () => change({ suggestions: oneOf([[], [meera]]) }),
    // Losing the permission also empties the contacts, but regaining it doesn't bring them back.
    // Only a later `contacts` step does.
    permission: () => change(oneOf([refused, { hasPermission: true }])),
    // Picks any look-up asked so far, so answers can arrive late, out of order or twice.
    answer: () => asked.length > 0 && answer(oneOf(asked)),
  };
  for (let count = 0; count < 30; count += 1) {
    const step = oneOf(Object.keys(steps) as (keyof typeof steps)[]);
    steps[step]();
    // Recorded after the step has passed, so the path in an error ends just before the failing
    // step. The seed repeats the whole walk.
    path.push(`${step} ${JSON.stringify(sources.searchQuery)}`);
  }

  // Once everything has been answered, no question may stay open, or the list could show SEARCHING
  // forever.
  asked.forEach(answer);
  expect(listContacts(kind, sources).lookUp.question).toBeUndefined();
}
