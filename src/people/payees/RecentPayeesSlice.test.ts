/*
 * Runs action sequences through the slice's reducer without a store, and checks the order, size
 * and names of the maps that result. `payeesAfter` folds a list of writes into a state and prints
 * it as one line of text, so that a case in the table can show order, removal and contact names
 * together. The last two tests build states by hand, because they compare several results from one
 * state or look at contacts.
 */
import { userSignedOut } from '@/session/session';
import type { PayeeStaticDetails } from './PayeeStaticDetails';
import {
  RecentPayeesSlice,
  syncContactsNamesInSuggestedContacts,
  writeRecentContact,
  writeRecentPayee,
} from './RecentPayeesSlice';

const { reducer, getInitialState } = RecentPayeesSlice;

const sync = { digest: 'd', lastUpdatedAt: 1, softTTL: 0, hardTTL: 0 };
const payee = (vpa: string): PayeeStaticDetails => ({
  ...sync,
  vpa,
  name: vpa,
  mcc: '0000',
  merchantVerified: false,
  paymentMethodFilters: [],
});

type Write = [vpa: string, contactName?: string];

/** Returns the payees after these writes, oldest first, with the contact names that they have. */
function payeesAfter(writes: readonly Write[], recentPayeesMaxCount?: number): string[] {
  const { recentPayees } = writes.reduce(
    (state, [vpa, contactName]) =>
      reducer(
        state,
        writeRecentPayee({ dataEntry: payee(vpa), contactName, recentPayeesMaxCount }),
      ),
    getInitialState(),
  );
  // A map iterates in insertion order, so the text runs from oldest to newest. Only an undefined
  // contact name is left out: an empty one still leaves its colon, as in "b:".
  return [...(recentPayees ?? [])].map(([vpa, { contactName }]) =>
    [vpa, contactName].filter((text) => text !== undefined).join(':'),
  );
}

const seven: Write[] = [['a'], ['b'], ['c'], ['d'], ['e'], ['f'], ['g']];

test.each<[string, Write[], number | undefined, string]>([
  ['the first payee is kept even if the maximum is 0', [['a']], 0, 'a'],
  ['an eighth payee removes the oldest one', [...seven, ['h']], undefined, 'b c d e f g h'],
  [
    'a payee who is paid again becomes the newest one',
    [...seven, ['c']],
    undefined,
    'a b d e f g c',
  ],
  ['a contact name is kept if the next payment has none', [['a', 'Ma'], ['b'], ['a']], 7, 'b a:Ma'],
  [
    'a new contact name is used even if it is empty',
    [
      ['a', 'Ma'],
      ['b', 'Bo'],
      ['a', 'Mum'],
      ['b', ''],
    ],
    7,
    'a:Mum b:',
  ],
  ['each payment removes at most one payee', [['a'], ['b'], ['b'], ['c'], ['c']], 1, 'c'],
])('%s', (_, writes, maximum, expected) => {
  expect(payeesAfter(writes, maximum).join(' ')).toBe(expected);
});

// Both calls start from the same seven payees, as the reducer copies the map. "h" makes eight and
// one goes, which leaves 7. "c" only moves to the end, and removing "a" leaves 6, still above the
// maximum of 5.
test('with a smaller maximum, the list gets shorter when a known payee is paid again', () => {
  const held = seven.reduce(
    (state, [vpa]) => reducer(state, writeRecentPayee({ dataEntry: payee(vpa) })),
    getInitialState(),
  );
  const after = (vpa: string) =>
    reducer(held, writeRecentPayee({ dataEntry: payee(vpa), recentPayeesMaxCount: 5 }))
      .recentPayees;
  expect(after('h')?.size).toBe(7);
  expect(after('c')?.size).toBe(6);
});

test('suggested contacts get their names from the phone book, and keep their order', () => {
  const contact = (mobile: string, contactName?: string) =>
    writeRecentContact({ dataEntry: { ...sync, mobile, vpa: `${mobile}@kavora` }, contactName });
  // An empty name falls back to the contact name, and number 9 must not be added, since only held
  // contacts are updated.
  const names = syncContactsNamesInSuggestedContacts([
    { number: '1', name: 'Ravi Menon' },
    { number: '2', name: '' },
    { number: '9', name: 'Stranger' },
  ]);
  const state = [contact('1', 'Ravi'), contact('2', 'Meera'), contact('3'), names].reduce(
    reducer,
    getInitialState(),
  );
  expect([...(state.suggestedContacts ?? [])].map(([key, { name }]) => [key, name])).toEqual([
    ['1', 'Ravi Menon'],
    ['2', 'Meera'],
    ['3', undefined],
  ]);
  // With no contacts held, the very same state object must come back, not an equal copy.
  expect(reducer(getInitialState(), names)).toBe(getInitialState());
  expect(reducer(state, userSignedOut())).toEqual({});
});
