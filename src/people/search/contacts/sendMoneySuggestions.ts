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

/** Who stands above the contacts. */
export interface Suggestions {
  type: SearchDataProviderType;
  cards: readonly SearchResultCard[];
  /** The last so many cards are people whom the user paid. */
  ownCards: number;
}

/**
 * The server's cards, or its first one before the people whom the user paid last, where the page lets
 * the app choose. `recent` is oldest first.
 */
export function chooseSuggestions(
  dataProviders: SearchWidgetData['dataProviders'],
  recent: readonly SuggestedContactEntry[],
  { minCount, maxCount }: SuggestedCountConfig,
): Suggestions | undefined {
  const { PRE_FETCHED, CLIENT_CONTACT_PREFETCHED } = SearchDataProviderType;
  const fixed = findDataProviderByType(dataProviders, PRE_FETCHED);
  if (fixed) {
    return { type: PRE_FETCHED, cards: listOf(fixed.searchValues), ownCards: 0 };
  }
  const open = findDataProviderByType(dataProviders, CLIENT_CONTACT_PREFETCHED);
  if (!open) {
    return undefined;
  }
  const type = CLIENT_CONTACT_PREFETCHED;
  const cards = listOf(open.searchValues);
  if (recent.length < Math.max(minCount, 1)) {
    return { type, cards, ownCards: 0 };
  }
  const own = buildRecentContactsListWidgetData([...recent].reverse().slice(0, maxCount));
  return { type, cards: [...cards.slice(0, 1), ...own], ownCards: own.length };
}
