import { sameText } from '@/platform/text/sameText';
import type { Action } from './action';
import type { OrientationType, PrimitiveCard, RichActionCard, RichCard } from './card';
import type { ButtonValue, ImageValue, RenderableComponent } from './value';

/** Data of the search widget, which is a bar or a whole page. */
export interface SearchWidgetData {
  /** "CONTACTS" and "CLIENT_CONTACT_WHITELIST" search the phone's contacts. */
  dataProviderType?: string;
  dataProviders?: SearchDataProvider[];
  searchBar?: { value?: SearchBarValue };
  suggestions?: SearchSuggestions;
  /** Shown in the list of people to invite if the search finds nobody. */
  noMatchCard?: RichCard;
  /** Shown in the same list if there is nobody to invite. */
  noCollectionCard?: RichActionCard;
  /** Shown above a contact search, and disappears as the user scrolls. */
  topContent?: RenderableComponent<ImageValue | PrimitiveCard>[];
  topContentHeight?: number;
}

export interface SearchBarValue {
  searchIcon?: ImageValue;
  backgroundColor?: string;
  /** The colour while the field doesn't have the focus. */
  borderColor?: string;
  searchHint?: { text?: string };
}

/** Texts that can complete what the user has typed. */
export interface SearchSuggestions {
  /** The app supports "VPA_HANDLE": suggestions for the part after the "@" of a UPI address. */
  type?: string;
  orientation?: OrientationType;
  /** A tap on a suggestion enters its `actualTitle`. */
  suggestionsComponents?: RenderableComponent<ButtonValue>[];
}

/** One of the sources that a search uses. */
export interface SearchDataProvider {
  /** A `SearchDataProviderType`. */
  type?: string;
  /** The source is only used for texts that match this pattern. */
  regex?: string;
  /** The cards that were sent with the page. */
  searchValues?: SearchResultCard[];
  /** Runs when the user chooses a result. */
  searchAction?: Action;
  /** Searches on the server. The `searchResults` of the answer are cards. */
  serverAction?: Action;
  /** The title above the results of this source in a contact search. */
  sectionLabel?: string;
}

export interface SearchResultCard extends RichCard {
  /** Sent with `searchAction` when the user chooses the card. */
  requestContext?: Record<string, unknown>;
}

export const SearchDataProviderType = sameText(
  'LOCAL',
  'LOCAL_REGEX',
  'SERVER',
  'PRE_FETCHED',
  'HYBRID_CONTACT_SEARCH',
  'CLIENT_CONTACT_PREFETCHED',
  'CLIENT_CONTACT_WHITELIST',
);
export type SearchDataProviderType = keyof typeof SearchDataProviderType;
