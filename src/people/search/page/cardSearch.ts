import type { Action } from '@/network/wire/action';
import type { ActionRequestParams } from '@/network/wire/actionCall';
import {
  SearchDataProviderType,
  type SearchDataProvider,
  type SearchResultCard,
  type SearchSuggestions,
} from '@/network/wire/search';
import type { ButtonValue } from '@/network/wire/value';
import { isRecord, listOf, textOf } from '@/platform/json';
import { readPattern } from '@/platform/text/matches';
import { digitsToFind, INDIAN_MOBILE_NUMBER_REGEX } from '@/platform/text/numbers';

type Providers = readonly SearchDataProvider[];
type Cards = readonly SearchResultCard[];

/** The state of a search over the server's cards. */
export interface CardSearch {
  /** The text in the search field. */
  text: string;
  /** The trimmed text that the results are for. It follows `text` when the user pauses. */
  query: string;
  /** The question to the server. Each one is a new object, even for the same text. */
  question?: Question;
  /** The cards that the server has found, or null if it gave no answer. */
  found?: Cards | null;
  /** The first found card with the last payment added. If it is set, it is the only result. */
  payee?: SearchResultCard;
}

interface Question {
  query: string;
  provider: SearchDataProvider;
}

export type SearchEvent =
  | { type: 'TYPED'; text: string }
  /** The user has pressed the cross in the search field. */
  | { type: 'CLEARED' }
  | { type: 'PAUSED'; providers: Providers }
  | { type: 'ANSWERED'; question: Question; found?: Cards }
  | { type: 'PAYMENT_READ'; found: Cards; payee: SearchResultCard };

export const newSearch: CardSearch = { text: '', query: '' };

export function cardSearchReducer(search: CardSearch, event: SearchEvent): CardSearch {
  const { question } = search;
  // Pasted texts often end with a space, and keyboards add one after a suggested word.
  const text = search.text.trim();
  // The answer to a question for another text may name a different person.
  const isCurrent = question?.query === text;
  switch (event.type) {
    case 'TYPED':
      return { ...search, text: event.text };
    case 'CLEARED':
      return newSearch;
    case 'PAUSED':
      return text || search.query
        ? { text: search.text, query: text, question: questionFor(text, event.providers) }
        : search;
    case 'ANSWERED':
      return isCurrent && question === event.question
        ? { ...search, found: event.found ?? null }
        : search;
    case 'PAYMENT_READ':
      return isCurrent && search.found === event.found ? { ...search, payee: event.payee } : search;
  }
}

/** Asks the last provider of type "SERVER", if the text matches its pattern. */
function questionFor(query: string, providers: Providers): Question | undefined {
  const provider = providers.findLast(({ type }) => type === SearchDataProviderType.SERVER);
  return query && provider?.searchAction && readPattern(provider.regex)?.test(query)
    ? { query, provider }
    : undefined;
}

export interface SearchResults {
  shows: 'CARDS' | 'NO_QUERY' | 'SEARCHING' | 'NO_RESULT';
  cards: Cards;
  /** The text for which the cards were found. */
  query: string;
  /** Changes whenever the cards do. */
  listKey: string;
}

/** Decides what is shown below the search field. */
export function searchResults(
  { query, question, found, payee }: Omit<CardSearch, 'text'>,
  providers: Providers,
): SearchResults {
  const matches = found ?? cardsOfPage(providers).filter((card) => isMatch(card, query));
  const cards = payee ? [payee] : matches;
  const isAsking = question && found === undefined;
  const placeholder = !query ? 'NO_QUERY' : isAsking ? 'SEARCHING' : 'NO_RESULT';
  return {
    shows: cards.length > 0 ? 'CARDS' : placeholder,
    cards,
    query,
    listKey: JSON.stringify(matches),
  };
}

/** The cards that came with the page. */
const cardsOfPage = (providers: Providers): Cards =>
  providers
    .filter(({ type }) => type === SearchDataProviderType.PRE_FETCHED)
    .map(({ searchValues }) => listOf(searchValues))
    .find(({ length }) => length > 0) ?? [];

/**
 * Whether the name of a card contains the text, or its mobile number starts or ends with the text.
 * Spaces and capitals in a name don't matter.
 */
function isMatch({ title, description, superTitle }: SearchResultCard, text: string): boolean {
  const number = textOf(description?.value?.text);
  const name = [textOf(title?.value?.text), number, textOf(superTitle?.text)].find(Boolean);
  const digits = digitsToFind(text);
  return (
    !text ||
    (name !== undefined && simplify(name).includes(simplify(text))) ||
    (digits !== undefined &&
      INDIAN_MOBILE_NUMBER_REGEX.test(number) &&
      (number.startsWith(digits) || number.endsWith(digits)))
  );
}

const simplify = (text: string) => text.toLowerCase().replace(/\s/g, '');

/** Whether the search is for people to pay by their UPI address or UPI number. */
export function findsPayees([first]: Providers): boolean {
  const types: unknown = first?.serverAction?.params?.searchTypes;
  return Array.isArray(types) && (types.includes('VPA') || types.includes('UPI_NUMBER'));
}

/**
 * Returns the action that choosing a card runs. It comes from the first provider, also for the
 * cards of the others. If it opens the amount page, the payee is added from the card.
 */
export function actionForCard(
  { requestContext }: SearchResultCard,
  [first]: Providers,
): { action: Action; params?: ActionRequestParams; isPayment: boolean } | undefined {
  const action = first?.searchAction;
  if (!action) {
    return undefined;
  }
  const params = isRecord(requestContext) ? requestContext : undefined;
  const isPayment = action.screenType === 'AmountInputV2';
  return {
    action: isPayment ? { ...action, params: { ...params, ...action } } : action,
    params,
    isPayment,
  };
}

/** The handles that can complete a UPI address. They contain what was typed after the "@". */
export function matchingHandles(
  suggestions: SearchSuggestions | undefined,
  text: string,
): readonly ButtonValue[] {
  const typed = text.split('@')[1]?.trim().toLowerCase();
  return typed === undefined || suggestions?.type !== 'VPA_HANDLE'
    ? []
    : listOf(suggestions.suggestionsComponents)
        .flatMap(({ value }) => value ?? [])
        .filter(({ actualTitle }) => textOf(actualTitle).toLowerCase().includes(typed));
}

export const withHandle = (text: string, { actualTitle }: ButtonValue): string =>
  `${text.split('@')[0]}${textOf(actualTitle)}`;
