import { useEffect, useEffectEvent, useLayoutEffect, useState } from 'react';
import type { CardSummaryListData, WidgetProps } from '@/network/wire/widget';
import { listOf } from '@/platform/json';
import {
  fetchSelfPayData,
  fetchSuggestedVpasCountToDisplay,
} from '@/platform/remoteConfig/getters';
import { useSetting } from '@/platform/remoteConfig/useSetting';
import { currentState } from '@/platform/storeRef';
import { usePageWait } from '@/platform/ui/lazyView';
import { CardSummaryList } from '@/serverPages/widgets/CardSummaryList';
import { chooseGrid, type GridChoice } from './chooseGrid';
import {
  buildSuggestedVPAListShimmerData,
  buildSuggestedVPAListWidgetData,
  fetchContactNameForVPAsIfExists,
} from './suggestedCards';
import { arePayeesKnown, oncePayeesAreKnown, reportSuggestions } from './suggesting';

/** Shows the people whom the user paid last, or the server's suggestions if there are too few. */
export function ClientSuggestedContactsList({
  widgetData,
  ...place
}: WidgetProps<CardSummaryListData>) {
  const choice = useGridChoice(widgetData);
  const selfPay = useSetting(fetchSelfPayData);
  const { maxCount } = useSetting(fetchSuggestedVpasCountToDisplay);

  // The page stays hidden until the choice is made.
  if (!choice) {
    return null;
  }
  const grid =
    choice === 'SERVER' || widgetData.failCard
      ? widgetData
      : choice === 'NOBODY'
        ? buildSuggestedVPAListShimmerData(maxCount, selfPay)
        : buildSuggestedVPAListWidgetData(choice, selfPay);
  return <CardSummaryList {...place} widgetData={grid} />;
}

/**
 * Chooses whom to show. This happens only once, so that nobody changes their place while the page
 * is open. Only an empty grid is still filled when the page is refreshed and brings people.
 */
function useGridChoice(widgetData: CardSummaryListData): GridChoice | undefined {
  const [choice, setChoice] = useState(() =>
    arePayeesKnown() ? chooseNow(widgetData) : undefined,
  );
  usePageWait(!choice);
  if (choice === 'NOBODY' && widgetData.renderableComponents) {
    setChoice(chooseNow(widgetData));
  }

  const choose = useEffectEvent(() => setChoice(chooseNow(widgetData)));
  useLayoutEffect(() => (choice ? undefined : oncePayeesAreKnown(choose)), [choice]);

  const report = useEffectEvent(() => {
    if (choice && choice !== 'NOBODY') {
      const cards = listOf(widgetData.renderableComponents);
      reportSuggestions('home', choice === 'SERVER' ? cards.length : undefined);
    }
  });
  useEffect(() => report(), [choice]);
  return choice;
}

function chooseNow(widgetData: CardSummaryListData): GridChoice {
  const { recentPayees, suggestedContacts } = currentState()?.RecentPayees ?? {};
  const payees = fetchContactNameForVPAsIfExists(
    [...(recentPayees?.values() ?? [])],
    suggestedContacts,
  );
  return chooseGrid(payees, widgetData, fetchSuggestedVpasCountToDisplay());
}
