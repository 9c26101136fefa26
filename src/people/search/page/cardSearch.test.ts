/*
 * Checks the search logic without drawing anything. `searchFor` sends the reducer the events that
 * the widget would send, and the tests compare what `searchResults` makes of the state that is
 * left. Other tests replay an answer or a payment that arrives after the text has changed. The
 * rest call the helpers for payees, actions and handles directly, with the same sample providers.
 */
import type { SearchDataProvider, SearchResultCard } from '@/network/wire/search';
import {
  actionForCard,
  cardSearchReducer,
  findsPayees,
  matchingHandles,
  newSearch,
  searchResults,
  withHandle,
  type CardSearch,
  type SearchEvent,
} from './cardSearch';

/**
 * Without a number, the spread adds nothing and the card has no description.
 */
const card = (text: string, number?: string): SearchResultCard => ({
  title: { value: { text } },
  ...(number && { description: { value: { text: number } } }),
});
/**
 * A card without a title adds an empty name, which is why the names of `banks` end in ", , ".
 */
const names = (cards: readonly SearchResultCard[]) =>
  cards.map(({ title }) => title?.value?.text).join(', ');

const searchAction = { type: 'NAVIGATION', url: '/txn/amt/v3' };
/**
 * The double space in "Axis  Bank" survives in the result, as spaces are dropped just for
 * comparing. The last card has no text at all, so it is listed for an empty query but matches no
 * typed one.
 */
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
/**
 * The pattern accepts "meera@kavora" and rejects "meera", which has no "@".
 */
const server: SearchDataProvider = {
  type: 'SERVER',
  regex: '^[\\w.-]+@[a-z]{3,}$',
  searchAction,
  serverAction: { type: 'FIND', params: { searchTypes: ['VPA'] } },
};

/** Types each text with a pause after it. Then the server answers, if an answer is given. */
function searchFor(
  providers: readonly SearchDataProvider[],
  texts: readonly string[],
  answer?: readonly SearchResultCard[] | 'NONE',
): CardSearch {
  let search = newSearch;
  const take = (event: SearchEvent) => {
    search = cardSearchReducer(search, event);
  };
  for (const text of texts) {
    take({ type: 'TYPED', text });
    take({ type: 'PAUSED', providers });
  }
  // Belongs to the last text. It is undefined if the pattern rejected that text, and an answer is
  // then not sent.
  const { question } = search;
  if (question && answer) {
    // "NONE" becomes undefined, which the reducer stores as null. That lets the cards of the page
    // through, whereas an empty array counts as an answer and hides them.
    take({ type: 'ANSWERED', question, found: answer === 'NONE' ? undefined : answer });
  }
  return search;
}

/**
 * Shared by the tests, because the reducer accepts a payment only for the very array that it has
 * stored.
 */
const found = [card('Meera Iyer'), card('Ravi Menon')];

// The columns are the name of the case, the providers, the typed texts, the answer, and the
// expected state and card names. Without the last one, no names are expected.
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
    'all cards of the page are listed before anything is typed',
    [banks],
    [],
    undefined,
    'CARDS',
    'Kotak Bank, Axis  Bank, Meera, , ',
  ],
  ['a name is found without its space', [banks], ['kotakB'], undefined, 'CARDS', 'Kotak Bank'],
  ['a number is found by its first digits', [banks], ['98765'], undefined, 'CARDS', 'Meera'],
  ['a number is found by its last digits', [banks], ['0002'], undefined, 'CARDS', 'Meera'],
  [
    'a number is found however it is written',
    [banks],
    ['+91 98765 00002'],
    undefined,
    'CARDS',
    'Meera',
  ],
  ['a number is not found by digits from its middle', [banks], ['7650'], undefined, 'NO_RESULT'],
  [
    'a card without a title is found by its description',
    [banks],
    ['title'],
    undefined,
    'CARDS',
    '',
  ],
  ['a text that no card matches gives no result', [banks], ['zzz'], undefined, 'NO_RESULT'],
  ['a server search has no query before anything is typed', [server], [], undefined, 'NO_QUERY'],
  [
    'the server is not asked for a text that its pattern rejects',
    [server],
    ['meera'],
    undefined,
    'NO_RESULT',
  ],
  [
    'the server is not asked if its pattern is invalid',
    [{ ...server, regex: '(' }],
    ['('],
    undefined,
    'NO_RESULT',
  ],
  [
    'the search goes on until the server answers',
    [server],
    ['meera@kavora'],
    undefined,
    'SEARCHING',
  ],
  [
    'the cards that the server finds are listed',
    [server],
    ['meera@kavora'],
    found,
    'CARDS',
    'Meera Iyer, Ravi Menon',
  ],
  [
    'a pasted address may have spaces around it',
    [server],
    [' meera@kavora '],
    found,
    'CARDS',
    'Meera Iyer, Ravi Menon',
  ],
  [
    'an empty answer gives no result, even if a card of the page matches',
    [{ ...server, regex: '^k' }, banks],
    ['kotak'],
    [],
    'NO_RESULT',
  ],
  [
    'without an answer, the matching cards of the page are listed',
    [banks, { ...server, regex: '^k' }],
    ['kotak'],
    'NONE',
    'CARDS',
    'Kotak Bank',
  ],
  [
    'a second text starts a new search on the server',
    [server],
    ['meera@kavora', 'ravi@kavora'],
    undefined,
    'SEARCHING',
  ],
])('%s', (_, providers, texts, answer, shows, cards = '') => {
  const results = searchResults(searchFor(providers, texts, answer), providers);
  // One untitled card and no card both give an empty text, so `shows` is needed to tell them
  // apart.
  expect([results.shows, names(results.cards)]).toEqual([shows, cards]);
});

test('an answer is ignored if the text was changed after the question', () => {
  const asked = searchFor([server], ['meera@kavora']);
  // Holds the question object of the first search, not a copy, since the reducer compares by
  // identity.
  const answered = { type: 'ANSWERED', question: asked.question!, found } as const;
  const changed = cardSearchReducer(asked, { type: 'TYPED', text: 'ravi@kavora' });
  // `toBe` checks that the reducer returns the very same state, so a late answer causes no new
  // render.
  expect(cardSearchReducer(changed, answered)).toBe(changed);

  // When the first text is typed again, the server is asked again.
  const back = cardSearchReducer(changed, { type: 'TYPED', text: 'meera@kavora' });
  // The pause creates a new question for the same text. The texts now agree, and just the identity
  // of the question shows that the answer is old.
  const askedAgain = cardSearchReducer(back, { type: 'PAUSED', providers: [server] });
  expect(cardSearchReducer(askedAgain, answered)).toBe(askedAgain);
  expect(searchResults(askedAgain, [server]).shows).toBe('SEARCHING');
});

test('the list gets a new key when its cards change places', () => {
  // With an empty query all cards match, so both lists hold the same two cards and differ in their
  // order alone.
  const [opened, refreshed] = [
    ['Axis', 'Kotak'],
    ['Kotak', 'Axis'],
  ].map((texts) =>
    searchResults(newSearch, [{ ...banks, searchValues: texts.map((text) => card(text)) }]),
  );
  expect(refreshed?.listKey).not.toBe(opened?.listKey);
});

test('the first payee is shown alone with their last payment, unless the text has changed', () => {
  // The reducer keeps the array `found` itself, which the event below must name.
  const search = searchFor([server], ['meera@kavora'], found);
  const payee = { ...found[0], body: [{}] };
  const read = { type: 'PAYMENT_READ', found, payee } as const;
  const results = searchResults(cardSearchReducer(search, read), [server]);
  expect(results.cards).toEqual([payee]);
  // The list keeps its key, so a press that has begun on the payee still counts.
  expect(results.listKey).toBe(searchResults(search, [server]).listKey);

  // The stored cards are still the same here, so it is the changed text that makes the reducer
  // ignore the payment.
  const changed = cardSearchReducer(search, { type: 'TYPED', text: 'ravi' });
  expect(cardSearchReducer(changed, read)).toBe(changed);
});

test.each([
  ['UPI addresses', true, [server]],
  [
    'UPI numbers',
    true,
    [{ serverAction: { type: 'FIND', params: { searchTypes: ['UPI_NUMBER'] } } }],
  ],
  ['banks and then UPI addresses', false, [banks, server]],
  ['nothing', false, []],
])('a search for %s finds payees: %s', (_, expected, providers) => {
  // The first provider decides. `banks` has no server action, so a search that starts with it
  // isn't one for payees, even with `server` behind it.
  expect(findsPayees(providers)).toBe(expected);
});

test('a chosen card runs the action of the first provider, and the card names the payee', () => {
  // The field of the card holds the whole params object, which has a key of the same name inside.
  const requestContext = { requestContext: { paymentAddress: 'meera@kavora' } };
  const chosen = { ...card('Meera Iyer'), requestContext };
  const pay = { ...searchAction, screenType: 'AmountInputV2', params: { requestContext: {} } };
  // The second provider has an action, but the first has none, so there is nothing to run.
  expect(actionForCard(chosen, [{}, server])).toBeUndefined();
  // The payment action of the second provider is ignored, and the action of the first is passed on
  // unchanged.
  expect(actionForCard(chosen, [banks, { ...server, searchAction: pay }])).toEqual({
    action: searchAction,
    params: requestContext,
    isPayment: false,
  });
  // The payment address must arrive in the params of the action, although `pay` brings an empty
  // `requestContext`. The match is partial, as those params hold the fields of the action too.
  expect(actionForCard(chosen, [{ searchAction: pay }])).toMatchObject({
    action: { ...searchAction, params: requestContext },
    params: requestContext,
    isPayment: true,
  });
});

const handles = ['@kavora', '@okbizaxis'].map((title) => ({
  value: { title, actualTitle: title },
}));

// Without an "@" nothing is suggested, and right after it all handles are. "KA " is trimmed and
// lowercased to "ka", and a second "@" ends the part that is compared.
test.each([
  ['meera', []],
  ['meera@', ['@kavora', '@okbizaxis']],
  ['meera@KA ', ['@kavora']],
  ['meera@ka@zz', ['@kavora']],
])('the text %j can be completed with the handles %j', (text, expected) => {
  const suggestions = { type: 'VPA_HANDLE', suggestionsComponents: handles };
  const matching = matchingHandles(suggestions, text);
  expect(matching.map(({ title }) => title)).toEqual(expected);
  // What was typed after the "@" is replaced, not extended: "meera@KA " becomes "meera@kavora".
  expect(matching.map((handle) => withHandle(text, handle))).toEqual(
    expected.map((handle) => `meera${handle}`),
  );
  expect(matchingHandles({ ...suggestions, type: 'OTHER' }, text)).toEqual([]);
});
