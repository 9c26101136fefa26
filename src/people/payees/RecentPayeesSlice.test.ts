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

/** Oldest first, each with the contact's name if it has one. */
function payeesAfter(writes: readonly Write[], recentPayeesMaxCount?: number): string[] {
  const { recentPayees } = writes.reduce(
    (state, [vpa, contactName]) =>
      reducer(
        state,
        writeRecentPayee({ dataEntry: payee(vpa), contactName, recentPayeesMaxCount }),
      ),
    getInitialState(),
  );
  return [...(recentPayees ?? [])].map(([vpa, { contactName }]) =>
    [vpa, contactName].filter((text) => text !== undefined).join(':'),
  );
}

const seven: Write[] = [['a'], ['b'], ['c'], ['d'], ['e'], ['f'], ['g']];

test.each<[string, Write[], number | undefined, string]>([
  ['the first stays, whatever the maximum', [['a']], 0, 'a'],
  ['an eighth pushes out the oldest', [...seven, ['h']], undefined, 'b c d e f g h'],
  ['a known one moves to the end', [...seven, ['c']], undefined, 'a b d e f g c'],
  ['a name stays until another comes', [['a', 'Ma'], ['b'], ['a']], 7, 'b a:Ma'],
  [
    'another name, even none',
    [
      ['a', 'Ma'],
      ['b', 'Bo'],
      ['a', 'Mum'],
      ['b', ''],
    ],
    7,
    'a:Mum b:',
  ],
  ['one at a time is pushed out', [['a'], ['b'], ['b'], ['c'], ['c']], 1, 'c'],
])('payees: %s', (_, writes, maximum, expected) => {
  expect(payeesAfter(writes, maximum).join(' ')).toBe(expected);
});

test('a smaller maximum takes effect with each known payee', () => {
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

test('contacts take over the names of the phone book where they stand', () => {
  const contact = (mobile: string, contactName?: string) =>
    writeRecentContact({ dataEntry: { ...sync, mobile, vpa: `${mobile}@kavora` }, contactName });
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
  expect(reducer(getInitialState(), names)).toBe(getInitialState());
  expect(reducer(state, userSignedOut())).toEqual({});
});
