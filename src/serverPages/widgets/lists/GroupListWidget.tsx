import { NavigationContext } from '@react-navigation/native';
import { use, useEffect, useEffectEvent, useReducer } from 'react';
import type { ActionResponse } from '@/network/wire/answer';
import { OrientationType } from '@/network/wire/card';
import type { GroupListWidgetData } from '@/network/wire/list';
import type { WidgetProps } from '@/network/wire/widget';
import { currentState } from '@/platform/storeRef';
import { askForNextPart } from '@/serverPages/actions/askBackend';
import { PrimitiveCardView } from '@/serverPages/cards/PrimitiveCardView';
import { CardList } from '@/serverPages/pages/list/CardList';
import { firstPage, groupPagesReducer, isRenewing } from './groupPages';

/** Cards in groups. The server sends more of them when the user reaches the end. */
export function GroupListWidget({ widgetData, dataId }: WidgetProps<GroupListWidgetData>) {
  const { failCard, items, orientation, paginationContext } = widgetData;
  const { cards, hasMore, isAsking, loadMore } = useGroupPages(widgetData);
  if (failCard) {
    const { title, subtitle, icon, style } = failCard.value ?? {};
    return (
      <PrimitiveCardView
        title={title}
        icon={icon}
        description={subtitle}
        orientation={OrientationType.PORTRAIT}
        style={style}
      />
    );
  }
  return items?.length ? (
    <CardList
      items={cards}
      orientation={orientation}
      dataId={dataId}
      refreshing={isAsking}
      showPaginatedFooter={isAsking || hasMore}
      // A list that is complete from the start needs no callback, and can be a plain list.
      endReachedCallback={paginationContext && loadMore}
    />
  ) : null;
}

function useGroupPages(given: GroupListWidgetData) {
  const [pages, change] = useReducer(groupPagesReducer, given, firstPage);
  if (pages.given !== given) {
    change({ type: 'GIVEN', given });
  }
  const action = pages.context?.paginationAction;

  function askForMore(): void {
    if (action) {
      const request = {};
      const end = (answer?: ActionResponse) => change({ type: 'ANSWERED', request, answer });
      change({ type: 'ASKED', request });
      askForNextPart(action).then(
        (outcome) => end(outcome?.data?.RESPONSE),
        () => end(),
      );
    }
  }
  useRetry(action && !pages.request ? pages.pause : undefined, askForMore);

  // After a refresh, the later pages are fetched again at once, even if the user isn't at the end.
  const isBehind = isRenewing(pages);
  const renewsNow = isBehind && !pages.request && !pages.pause;
  const renew = useEffectEvent(askForMore);
  useEffect(() => {
    if (renewsNow) {
      renew();
    }
  }, [renewsNow]);
  return {
    cards: pages.cards,
    hasMore: Boolean(pages.context),
    isAsking: Boolean(pages.request),
    /** Has to be called when the user reaches the end of the list. */
    loadMore: () => !isBehind && askForMore(),
  };
}

/**
 * Asks again after each pause. If the list fits the screen, the user can't scroll to its end a
 * second time, so nothing else would ask.
 */
function useRetry(pause: number | undefined, ask: () => void): void {
  const navigation = use(NavigationContext);
  const retry = useEffectEvent(() => {
    if (navigation?.isFocused() !== false && currentState()?.Device.activeInternetConnection) {
      ask();
    }
  });
  useEffect(() => {
    if (!pause) {
      return undefined;
    }
    const timer = setInterval(() => retry(), pause);
    return () => clearInterval(timer);
  }, [pause]);
}
