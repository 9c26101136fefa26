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
import { INDIAN_MOBILE_NUMBER_REGEX } from '@/platform/text/numbers';

type Providers = readonly SearchDataProvider[];
type Cards = readonly SearchResultCard[];

/** How far a search over the server's cards has come. */
export interface CardSearch {
  /** As typed. */
  text: string;
  /** What the screen answers: the text after a pause. */
  sought: string;
  /** Put to the server. Each one is an object of its own, also for the same text. */
  question?: Question;
  /** What the server has found; null where it gave no answer. */
  found?: Cards | null;
  /** The first of them with the last payment, which then stands alone. */
  payee?: SearchResultCard;
}

interface Question {
  query: string;
  provider: SearchDataProvider;
}

export type SearchStep =
  | { type: 'TYPED'; text: string }
  /** By the cross. */
  | { type: 'CLEARED' }
  | { type: 'PAUSED'; providers: Providers }
  | { type: 'ANSWERED'; question: Question; found?: Cards }
  | { type: 'PAYMENT_READ'; found: Cards; payee: SearchResultCard };

export const newSearch: CardSearch = { text: '', sought: '' };

export function cardSearchReducer(search: CardSearch, step: SearchStep): CardSearch {
  const { text, question } = search;
  // What was asked for another text may be somebody else than the one now typed.
  const isPresent = question?.query === text;
  switch (step.type) {
    case 'TYPED':
      return { ...search, text: step.text };
    case 'CLEARED':
      return newSearch;
    case 'PAUSED':
      return text || search.sought
        ? { text, sought: text, question: ask(text, step.providers) }
        : search;
    case 'ANSWERED':
      return isPresent && question === step.question
        ? { ...search, found: step.found ?? null }
        : search;
    case 'PAYMENT_READ':
      return isPresent && search.found === step.found ? { ...search, payee: step.payee } : search;
  }
}

/** The last provider that asks the server, where the text is one that it looks for. */
function ask(query: string, providers: Providers): Question | undefined {
  const provider = providers.findLast(({ type }) => type === SearchDataProviderType.SERVER);
  return query && provider?.searchAction && readPattern(provider.regex)?.test(query)
    ? { query, provider }
    : undefined;
}

export interface SearchResults {
  shows: 'CARDS' | 'NOTHING_SOUGHT' | 'SEARCHING' | 'NO_RESULT';
  cards: Cards;
  /** The text for which the cards were found. */
  sought: string;
  /** Changes whenever the cards do. */
  listKey: string;
}

/** What stands below the field. */
export function searchResults(
  { sought, question, found, payee }: Omit<CardSearch, 'text'>,
  providers: Providers,
): SearchResults {
  const fitting = found ?? baseList(providers).filter((card) => fits(card, sought));
  const cards = payee ? [payee] : fitting;
  const isAsking = question && found === undefined;
  const standIn = !sought ? 'NOTHING_SOUGHT' : isAsking ? 'SEARCHING' : 'NO_RESULT';
  return {
    shows: cards.length > 0 ? 'CARDS' : standIn,
    cards,
    sought,
    listKey: JSON.stringify(fitting),
  };
}

/** What the page brought along. */
const baseList = (providers: Providers): Cards =>
  providers
    .filter(({ type }) => type === SearchDataProviderType.PRE_FETCHED)
    .map(({ searchValues }) => listOf(searchValues))
    .find(({ length }) => length > 0) ?? [];

/** By the name whatever its blanks and capitals, or by either end of a mobile number. */
function fits({ title, description, superTitle }: SearchResultCard, text: string): boolean {
  const number = textOf(description?.value?.text);
  const name = [textOf(title?.value?.text), number, textOf(superTitle?.text)].find(Boolean);
  return (
    !text ||
    (name !== undefined && plain(name).includes(plain(text))) ||
    (INDIAN_MOBILE_NUMBER_REGEX.test(number) && (number.startsWith(text) || number.endsWith(text)))
  );
}

const plain = (text: string) => text.toLowerCase().replace(/\s/g, '');

/** Whether the search is for somebody to pay by their address or number. */
export function findsPayees([first]: Providers): boolean {
  const types: unknown = first?.serverAction?.params?.searchTypes;
  return Array.isArray(types) && (types.includes('VPA') || types.includes('UPI_NUMBER'));
}

/**
 * What choosing a card runs. The first provider says so for the cards of all of them. The amount page
 * learns from the card whom to pay.
 */
export function choiceOf(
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

/** The handles that may complete a UPI address: those in which what follows the "@" occurs. */
export function fittingHandles(
  suggestions: SearchSuggestions | undefined,
  text: string,
): readonly ButtonValue[] {
  const begun = text.split('@')[1]?.toLowerCase();
  return begun === undefined || suggestions?.type !== 'VPA_HANDLE'
    ? []
    : listOf(suggestions.suggestionsComponents)
        .flatMap(({ value }) => value ?? [])
        .filter(({ actualTitle }) => textOf(actualTitle).toLowerCase().includes(begun));
}

export const withHandle = (text: string, { actualTitle }: ButtonValue): string =>
  `${text.split('@')[0]}${textOf(actualTitle)}`;
