import type { SearchDataProvider, SearchResultCard } from '@/network/wire/search';
import {
  cardSearchReducer,
  choiceOf,
  findsPayees,
  fittingHandles,
  newSearch,
  searchResults,
  withHandle,
  type CardSearch,
  type SearchStep,
} from './cardSearch';

const card = (text: string, number?: string): SearchResultCard => ({
  title: { value: { text } },
  ...(number && { description: { value: { text: number } } }),
});
const names = (cards: readonly SearchResultCard[]) =>
  cards.map(({ title }) => title?.value?.text).join(', ');

const searchAction = { type: 'NAVIGATION', url: '/txn/amt/v3' };
const banks: SearchDataProvider = {
  type: 'PRE_FETCHED',
  searchAction,
  searchValues: [
    card('Kotak Bank'),
    card('Axis  Bank'),
    card('Meera', '9876500002'),
    { description: { value: { text: 'No title' } } },
    {},
  ],
};
const server: SearchDataProvider = {
  type: 'SERVER',
  regex: '^[\\w.-]+@[a-z]{3,}$',
  searchAction,
  serverAction: { type: 'FIND', params: { searchTypes: ['VPA'] } },
};

/** Letters are typed, a pause follows, and the server answers what it was asked. */
function searchFor(
  providers: readonly SearchDataProvider[],
  texts: readonly string[],
  answer?: readonly SearchResultCard[] | 'NONE',
): CardSearch {
  let search = newSearch;
  const take = (step: SearchStep) => {
    search = cardSearchReducer(search, step);
  };
  for (const text of texts) {
    take({ type: 'TYPED', text });
    take({ type: 'PAUSED', providers });
  }
  const { question } = search;
  if (question && answer) {
    take({ type: 'ANSWERED', question, found: answer === 'NONE' ? undefined : answer });
  }
  return search;
}

const found = [card('Meera Iyer'), card('Ravi Menon')];

test.each<
  [
    string,
    SearchDataProvider[],
    string[],
    readonly SearchResultCard[] | 'NONE' | undefined,
    shows: string,
    cards?: string,
  ]
>([
  [
    'a bank list before a text',
    [banks],
    [],
    undefined,
    'CARDS',
    'Kotak Bank, Axis  Bank, Meera, , ',
  ],
  ['a name without its blank', [banks], ['kotakB'], undefined, 'CARDS', 'Kotak Bank'],
  ['the first digits of a number', [banks], ['98765'], undefined, 'CARDS', 'Meera'],
  ['its last digits', [banks], ['0002'], undefined, 'CARDS', 'Meera'],
  ['digits from its middle', [banks], ['7650'], undefined, 'NO_RESULT'],
  ['a card without a title', [banks], ['title'], undefined, 'CARDS', ''],
  ['no such bank', [banks], ['zzz'], undefined, 'NO_RESULT'],
  ['a server search before a text', [server], [], undefined, 'NOTHING_SOUGHT'],
  ['a text that is not looked up', [server], ['meera'], undefined, 'NO_RESULT'],
  ['a pattern that cannot be read', [{ ...server, regex: '(' }], ['('], undefined, 'NO_RESULT'],
  ['while the server is asked', [server], ['meera@kavora'], undefined, 'SEARCHING'],
  ['its answer', [server], ['meera@kavora'], found, 'CARDS', 'Meera Iyer, Ravi Menon'],
  ['nothing found there', [{ ...server, regex: '^k' }, banks], ['kotak'], [], 'NO_RESULT'],
  ['no answer', [banks, { ...server, regex: '^k' }], ['kotak'], 'NONE', 'CARDS', 'Kotak Bank'],
  ['the next text', [server], ['meera@kavora', 'ravi@kavora'], undefined, 'SEARCHING'],
])('%s', (_, providers, texts, answer, shows, cards = '') => {
  const results = searchResults(searchFor(providers, texts, answer), providers);
  expect([results.shows, names(results.cards)]).toEqual([shows, cards]);
});

test('an answer counts only while its text is the one typed', () => {
  const asked = searchFor([server], ['meera@kavora']);
  const answered = { type: 'ANSWERED', question: asked.question!, found } as const;
  const changed = cardSearchReducer(asked, { type: 'TYPED', text: 'ravi@kavora' });
  expect(cardSearchReducer(changed, answered)).toBe(changed);

  // Typed again, the text is asked for again.
  const back = cardSearchReducer(changed, { type: 'TYPED', text: 'meera@kavora' });
  const askedAgain = cardSearchReducer(back, { type: 'PAUSED', providers: [server] });
  expect(cardSearchReducer(askedAgain, answered)).toBe(askedAgain);
  expect(searchResults(askedAgain, [server]).shows).toBe('SEARCHING');
});

test('a press that begins on a card never ends on one that has come in its place', () => {
  const [opened, refreshed] = [
    ['Axis', 'Kotak'],
    ['Kotak', 'Axis'],
  ].map((texts) =>
    searchResults(newSearch, [{ ...banks, searchValues: texts.map((text) => card(text)) }]),
  );
  expect(refreshed?.listKey).not.toBe(opened?.listKey);
});

test('the first payee stands alone once their last payment is read, unless that comes late', () => {
  const search = searchFor([server], ['meera@kavora'], found);
  const payee = { ...found[0], body: [{}] };
  const read = { type: 'PAYMENT_READ', found, payee } as const;
  const results = searchResults(cardSearchReducer(search, read), [server]);
  expect(results.cards).toEqual([payee]);
  // A finger that is down on the payee stays there.
  expect(results.listKey).toBe(searchResults(search, [server]).listKey);

  const changed = cardSearchReducer(search, { type: 'TYPED', text: 'ravi' });
  expect(cardSearchReducer(changed, read)).toBe(changed);
});

test.each([
  ['addresses', [server], true],
  ['numbers', [{ serverAction: { type: 'FIND', params: { searchTypes: ['UPI_NUMBER'] } } }], true],
  ['banks first', [banks, server], false],
  ['nothing', [], false],
])('a search for %s finds payees: %j', (_, providers, expected) => {
  expect(findsPayees(providers)).toBe(expected);
});

test('a chosen card goes with the first action, which tells the amount page whom to pay', () => {
  const requestContext = { requestContext: { paymentAddress: 'meera@kavora' } };
  const chosen = { ...card('Meera Iyer'), requestContext };
  const pay = { ...searchAction, screenType: 'AmountInputV2', params: { requestContext: {} } };
  expect(choiceOf(chosen, [{}, server])).toBeUndefined();
  expect(choiceOf(chosen, [banks, { ...server, searchAction: pay }])).toEqual({
    action: searchAction,
    params: requestContext,
    isPayment: false,
  });
  expect(choiceOf(chosen, [{ searchAction: pay }])).toMatchObject({
    action: { ...searchAction, params: requestContext },
    params: requestContext,
    isPayment: true,
  });
});

const handles = ['@kavora', '@okbizaxis'].map((title) => ({
  value: { title, actualTitle: title },
}));

test.each([
  ['meera', []],
  ['meera@', ['@kavora', '@okbizaxis']],
  ['meera@KA', ['@kavora']],
  ['meera@ka@zz', ['@kavora']],
])('%s can end with %j', (text, expected) => {
  const suggestions = { type: 'VPA_HANDLE', suggestionsComponents: handles };
  const fitting = fittingHandles(suggestions, text);
  expect(fitting.map(({ title }) => title)).toEqual(expected);
  expect(fitting.map((handle) => withHandle(text, handle))).toEqual(
    expected.map((handle) => `meera${handle}`),
  );
  expect(fittingHandles({ ...suggestions, type: 'OTHER' }, text)).toEqual([]);
});
