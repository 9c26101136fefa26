/*
 * Shows a search field, suggestions and results, and runs the action of the card that is pressed.
 * Typed text goes into the reducer of `cardSearch`, and `searchResults` turns its state into what
 * is drawn. Effects in `useCardSearch` send the other events: a timer reports a pause in typing, a
 * question goes to the server, and the found cards may lead to reading the last payment of the
 * first one. An answer comes back with the question or cards that it belongs to, so the reducer
 * can drop it when it is late.
 */
import { NavigationContext } from '@react-navigation/native';
import { use, useEffect, useEffectEvent, useReducer, useState, type ComponentProps } from 'react';
import { StyleSheet, View } from 'react-native';
import { LoadingComponent } from '@/designsystem/animation/LoadingComponent';
import { SearchBar } from '@/designsystem/search/SearchBar';
import {
  EmptyComponent,
  NO_BANK_FOUND,
  NO_RESULT_FOUND,
  NoResult,
  SearchLoading,
} from '@/designsystem/search/SearchStates';
import { tesselPalette } from '@/designsystem/tokens/colors';
import type { PrimitiveCard } from '@/network/wire/card';
import type { SearchDataProvider, SearchResultCard, SearchWidgetData } from '@/network/wire/search';
import type { WidgetProps } from '@/network/wire/widget';
import { updateCardWithLastTxn } from '@/people/payees/transactionLines';
import { TimeTracker, TrackerEventNames } from '@/platform/analytics/TimeTracker';
import { listOf, textOf } from '@/platform/json';
import { useTxnLedgerRemoteConfig } from '@/platform/remoteConfig/FirebaseRemoteConfigProvider';
import { useActionHandler } from '@/serverPages/actions/useActionHandler';
import { useSingleTap } from '@/serverPages/actions/useTapAction';
import { CardList } from '@/serverPages/pages/list/CardList';
import { findOnServer } from '../findOnServer';
import {
  actionForCard,
  cardSearchReducer,
  findsPayees,
  newSearch,
  searchResults,
  type SearchResults,
} from './cardSearch';
import { SearchSuggestion } from './SearchSuggestion';

/**
 * A search over cards. They come with the page, or the server finds them for a text such as a UPI
 * address.
 */
export function SearchPageWidget({
  widgetData,
}: Pick<WidgetProps<SearchWidgetData>, 'widgetData'>) {
  const providers = listOf(widgetData.dataProviders);
  const { text, setText, results, clear } = useCardSearch(providers);
  const { handleCardPress, isLoading } = useCardPress(providers);
  const { searchIcon, searchHint, backgroundColor, borderColor } =
    widgetData.searchBar?.value ?? {};
  // If it is empty, the field shows "Search", but the empty state below gets it unchanged.
  const hint = textOf(searchHint?.text);

  return (
    <View style={styles.page}>
      <SearchBar
        searchIcon={searchIcon}
        containerStyle={[styles.bar, { backgroundColor }]}
        inputBorderColor={borderColor}
        placeholder={hint || 'Search'}
        autoCapitalize="none"
        autoCorrect={false}
        value={text}
        onChangeText={setText}
        handleInputCancel={clear}
      />
      <SearchSuggestion
        searchSuggestions={widgetData.suggestions}
        searchInput={text}
        setSearchInput={setText}
        resultSize={results.cards.length}
      />
      <Results {...{ results, providers, hint, handleCardPress }} />
      {isLoading ? (
        <View style={styles.loader}>
          <LoadingComponent noNavBarChange />
        </View>
      ) : null}
    </View>
  );
}

interface ResultsProps {
  results: SearchResults;
  providers: readonly SearchDataProvider[];
  hint: string;
  handleCardPress: (position: number, value: PrimitiveCard) => void;
}

function Results({ results, providers, hint, handleCardPress }: ResultsProps) {
  switch (results.shows) {
    // Reached when the page brought no cards. An empty query matches all cards of the page, so a
    // list that came with it is shown at once.
    case 'NO_QUERY':
      return <EmptyComponent title={hint} />;
    case 'SEARCHING':
      return <SearchLoading />;
    case 'NO_RESULT':
      // The first provider alone decides the wording, also when a later one was asked.
      return (
        <NoResult title={providers[0]?.type === 'PRE_FETCHED' ? NO_BANK_FOUND : NO_RESULT_FOUND} />
      );
    case 'CARDS':
      return (
        <View style={styles.results}>
          {/* With a new key, the list for another text starts at its top. */}
          <FoundCards key={results.query} {...results} onCardPress={handleCardPress} />
        </View>
      );
  }
}

interface FoundCardsProps
  extends
    Pick<SearchResults, 'cards' | 'listKey'>,
    Pick<ComponentProps<typeof CardList>, 'onCardPress'> {}

/** Keeps its scroll position when other cards arrive for the same text. */
function FoundCards({ cards, listKey, onCardPress }: FoundCardsProps) {
  // `listKey` is the JSON text of all matches, and `version` counts its changes. For the keys A,
  // B, A the ids are 0, 1 and 2, so an old id doesn't return with the old cards.
  const [list, setList] = useState({ listKey, version: 0 });
  if (list.listKey !== listKey) {
    // Set while rendering, so React renders again before it draws the new cards under the old id.
    // The new key must be stored along with the version, or the condition would stay true and the
    // rendering would never end.
    setList({ listKey, version: list.version + 1 });
  }
  return (
    <CardList
      // With a new id, a tap that began on one card doesn't count for the card that replaced it.
      dataId={String(list.version)}
      items={cards.map((card) => ({
        value: { ...card, style: { ...card.style, alignItems: 'center' } },
      }))}
      onCardPress={onCardPress}
    />
  );
}

/** Milliseconds after the last letter was typed. */
const SEARCH_DELAY = 200;

function useCardSearch(providers: readonly SearchDataProvider[]) {
  const [search, change] = useReducer(cardSearchReducer, newSearch);
  const { text, query, question, found, payee } = search;

  // Reads the providers of the latest render when the timer fires. If the effect depended on them,
  // a new array would restart the wait although nothing was typed.
  const pause = useEffectEvent(() => change({ type: 'PAUSED', providers }));
  useEffect(() => {
    // Also runs after the first render. Without a text and a query, the reducer then returns the
    // same state.
    const timer = setTimeout(() => pause(), SEARCH_DELAY);
    // Of two letters typed within 200 ms, the first has its timer cleared here, so one pause is
    // reported.
    return () => clearTimeout(timer);
  }, [text]);

  // An earlier request keeps running when a new question is asked. The reducer ignores its answer,
  // because it compares the question objects.
  useEffect(() => {
    if (question) {
      // Without cards, it reports that no answer came. A failed request must end this way too, or
      // the search would stay at "SEARCHING". The matching cards of the page are then listed.
      const end = (cards?: readonly SearchResultCard[]) =>
        change({ type: 'ANSWERED', question, found: cards });
      findOnServer(question.provider, question.query).then(end, () => end());
    }
  }, [question]);

  const { enableP2PLedger } = useTxnLedgerRemoteConfig();
  const isPayeeAlone = enableP2PLedger && findsPayees(providers);
  useEffect(() => {
    const [first] = found ?? [];
    // After an empty or missing answer there is no first card, and no payment is read.
    if (found && first && isPayeeAlone) {
      const show = (payee: SearchResultCard) => change({ type: 'PAYMENT_READ', found, payee });
      // If the payment can't be read, the card is shown without it. Either way, the first card
      // replaces the whole list.
      updateCardWithLastTxn(first).then(show, () => show(first));
    }
  }, [found, isPayeeAlone]);

  return {
    text,
    // `text` is left out. With it, the results would be computed again for each letter.
    results: searchResults({ query, question, found, payee }, providers),
    setText: (typed: string) => change({ type: 'TYPED', text: typed }),
    clear: () => change({ type: 'CLEARED' }),
  };
}

function useCardPress(providers: readonly SearchDataProvider[]) {
  const actionHandler = useActionHandler();
  const tap = useSingleTap(actionHandler);
  // Undefined outside a navigator. The check for focus then lets the press through.
  const navigation = use(NavigationContext);

  function handleCardPress(_position: number, card: SearchResultCard): void {
    const choice = actionForCard(card, providers);
    // The user may tap again while the page that the first tap has opened is still appearing.
    if (!choice || navigation?.isFocused() === false) {
      // Also ends here if the first provider has no search action, so pressing a card does
      // nothing.
      return;
    }
    if (choice.isPayment) {
      TimeTracker.getInstance().initializeEvent(TrackerEventNames.TRANSACTION, {
        mode: 'UPI_NUMBER',
      });
    }
    tap(choice.action, choice.params);
  }
  return { handleCardPress, isLoading: actionHandler.actionState.isLoading };
}

/**
 * `loader` fills the page and is drawn last, so it lies over the field and the results.
 */
const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: tesselPalette.color_gray_50 },
  bar: { height: 56, borderRadius: 8 },
  results: { flex: 1, marginTop: 8 },
  loader: StyleSheet.absoluteFill,
});
