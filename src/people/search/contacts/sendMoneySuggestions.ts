import {
  SearchDataProviderType,
  type SearchResultCard,
  type SearchWidgetData,
} from '@/network/wire/search';
import type { SuggestedContactEntry } from '@/people/payees/RecentPayeesSlice';
import { buildRecentContactsListWidgetData } from '@/people/payees/suggested/suggestedCards';
import { listOf } from '@/platform/json';
import type { SuggestedCountConfig } from '@/platform/remoteConfig/defaults';
import { findDataProviderByType } from './contactList';

/** The people who are suggested above the contacts. */
export interface Suggestions {
  type: SearchDataProviderType;
  cards: readonly SearchResultCard[];
  /** How many cards at the end of the list are people whom the user paid recently. */
  recentCount: number;
}

/**
 * Suggests the server's cards. If the page lets the app choose, and the user has paid enough
 * people, these people replace all cards but the first. `recent` starts with the person paid
 * longest ago.
 */
export function chooseSuggestions(
  dataProviders: SearchWidgetData['dataProviders'],
  recent: readonly SuggestedContactEntry[],
  { minCount, maxCount }: SuggestedCountConfig,
): Suggestions | undefined {
  const { PRE_FETCHED, CLIENT_CONTACT_PREFETCHED } = SearchDataProviderType;
  const fixed = findDataProviderByType(dataProviders, PRE_FETCHED);
  if (fixed) {
    return { type: PRE_FETCHED, cards: listOf(fixed.searchValues), recentCount: 0 };
  }
  const changeable = findDataProviderByType(dataProviders, CLIENT_CONTACT_PREFETCHED);
  if (!changeable) {
    return undefined;
  }
  const type = CLIENT_CONTACT_PREFETCHED;
  const cards = listOf(changeable.searchValues);
  if (recent.length < Math.max(minCount, 1)) {
    return { type, cards, recentCount: 0 };
  }
  const recentCards = buildRecentContactsListWidgetData([...recent].reverse().slice(0, maxCount));
  return {
    type,
    cards: [...cards.slice(0, 1), ...recentCards],
    recentCount: recentCards.length,
  };
}
