import { sameText } from '@/platform/text/sameText';
import type { Action } from './action';
import type { OrientationType, PrimitiveCard, RichActionCard, RichCard } from './card';
import type { ButtonValue, ImageValue, RenderableComponent } from './value';

/** Data of the search widget, collapsed into a bar or spread over a page. */
export interface SearchWidgetData {
  /** "CONTACTS" and "CLIENT_CONTACT_WHITELIST" search the phone's contacts. */
  dataProviderType?: string;
  dataProviders?: SearchDataProvider[];
  searchBar?: { value?: SearchBarValue };
  suggestions?: SearchSuggestions;
  /** Stand in for the people to invite: where none fits the text, and where there are none. */
  noMatchCard?: RichCard;
  noCollectionCard?: RichActionCard;
  /** Stands above a search of contacts and gives way to it. */
  topContent?: RenderableComponent<ImageValue | PrimitiveCard>[];
  topContentHeight?: number;
}

export interface SearchBarValue {
  searchIcon?: ImageValue;
  backgroundColor?: string;
  /** While the field has no focus. */
  borderColor?: string;
  searchHint?: { text?: string };
}

/** Texts to complete the typed one with. */
export interface SearchSuggestions {
  /** The app knows "VPA_HANDLE": what may follow the "@" of a UPI address. */
  type?: string;
  orientation?: OrientationType;
  /** Choosing one puts its `actualTitle` into the field. */
  suggestionsComponents?: RenderableComponent<ButtonValue>[];
}

/** One source of what a search finds. */
export interface SearchDataProvider {
  /** A `SearchDataProviderType`. */
  type?: string;
  /** Who or what else can be looked up: a typed text in which this pattern occurs. */
  regex?: string;
  /** What the page brought along. */
  searchValues?: SearchResultCard[];
  /** Runs for whom or what is chosen. */
  searchAction?: Action;
  /** Asks the server; its answer's `searchResults` are cards. */
  serverAction?: Action;
  /** Heads what comes from here among contacts. */
  sectionLabel?: string;
}

export interface SearchResultCard extends RichCard {
  /** Goes with the action of the search when the card is chosen. */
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
