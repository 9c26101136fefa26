/*
 * Checks the two steps that lead to the grid: chooseGrid decides whom to show, and the card
 * builders turn those payees into names, initials and payment addresses.
 */
import type { CardSummaryListData } from '@/network/wire/widget';
import { fetchSelfPayData } from '@/platform/remoteConfig/getters';
import { toPayeeStaticDetails } from '../PayeeStaticDetails';
import type { RecentPayeeEntry } from '../RecentPayeesSlice';
import { chooseGrid } from './chooseGrid';
import { buildSuggestedVPAListWidgetData, fetchContactNameForVPAsIfExists } from './suggestedCards';

const payee = (name: string, contactName?: string): RecentPayeeEntry => ({
  ...toPayeeStaticDetails({ dataSyncStatus: true, vpa: `${name}@kavora`, name }, 0),
  contactName,
});
const [one, two, three] = ['one', 'two', 'three'].map((name) => payee(name));
/**
 * An empty list still counts as an answer of the server, because chooseGrid only asks whether the
 * list exists.
 */
const server: CardSummaryListData = { renderableComponents: [] };

// The pair of numbers is the minimum and the maximum. With [2, 3], two payees reach the minimum
// and are reversed. With [2, 2], three payees are reversed first and then cut, so the oldest one
// drops out. With [0, 7], an empty list would reach the minimum, but nobody is never a choice of
// payees.
test.each([
  ['the server’s cards if nobody was paid', [], server, [0, 7], 'SERVER'],
  ['the server’s cards if too few people were paid', [one, two], server, [3, 3], 'SERVER'],
  ['nobody if too few people were paid and there are no cards', [one, two], {}, [3, 3], 'NOBODY'],
  ['the people who were paid, newest first', [one, two], server, [2, 3], [two, one]],
  ['no more payees than the maximum', [one, two, three], server, [2, 2], [three, two]],
])('the home grid shows %s', (_, recent, data, [minCount = 0, maxCount = 0], expected) => {
  const payees = recent.flatMap((entry) => entry ?? []);
  expect(chooseGrid(payees, data, { minCount, maxCount })).toEqual(expected);
});

test('payees come after the user’s own accounts, and have their names from the phone book', () => {
  // Each payee covers another case: capital letters, an accent and an apostrophe, a script without
  // capitals, a contact name of their own, and a name that comes from the contacts below.
  const payees = [
    payee('RAVI MENON'),
    payee("josé d'souza"),
    payee('मीरा'),
    payee('M IYER', 'meera'),
    payee('X'),
  ];
  // The address equals that of the payee X, which is what links the two, so X is shown as Naina.
  const number = { mobile: '9876500001', vpa: 'X@kavora', contactName: 'Naina' };
  const state = { digest: '', dataSyncStatus: true, lastUpdatedAt: 0, softTTL: 0, hardTTL: 0 };
  const numbers = new Map([['9876500001', { ...state, ...number }]]);
  const named = fetchContactNameForVPAsIfExists(payees, numbers);
  const { renderableComponents = [] } = buildSuggestedVPAListWidgetData(named, fetchSelfPayData());
  expect(
    renderableComponents.map(({ value, action }) => [
      value?.avatar?.charToShow,
      value?.title?.value?.text,
      action?.params?.requestContext?.paymentAddress,
    ]),
  ).toEqual([
    [undefined, 'Self pay', undefined],
    ['R', 'Ravi Menon', 'RAVI MENON@kavora'],
    ['J', "José D'Souza", "josé d'souza@kavora"],
    ['म', 'मीरा', 'मीरा@kavora'],
    ['M', 'Meera', 'M IYER@kavora'],
    ['N', 'Naina', 'X@kavora'],
  ]);
});
