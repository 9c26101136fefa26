import { useEffectEvent, useLayoutEffect, useState } from 'react';
import type { CardSummaryListData, WidgetProps } from '@/network/wire/widget';
import { listOf } from '@/platform/json';
import {
  fetchSelfPayData,
  fetchSuggestedVpasCountToDisplay,
} from '@/platform/remoteConfig/getters';
import { useSetting } from '@/platform/remoteConfig/useSetting';
import { currentState } from '@/platform/storeRef';
import { usePageWait } from '@/platform/ui/lazyView';
import { CardSummaryList } from '@/widgets/CardSummaryList';
import { chooseGrid, type GridChoice } from './chooseGrid';
import {
  buildSuggestedVPAListShimmerData,
  buildSuggestedVPAListWidgetData,
  fetchContactNameForVPAsIfExists,
} from './suggestedCards';
import { oncePayeesAreKnown, reportSuggestions } from './suggesting';

/** The people whom the user paid last; the server's while there are too few. */
export function ClientSuggestedContactsList({
  widgetData,
  ...place
}: WidgetProps<CardSummaryListData>) {
  const choice = useGridChoice(widgetData);
  const selfPay = useSetting(fetchSelfPayData);
  const { maxCount } = useSetting(fetchSuggestedVpasCountToDisplay);

  // Its page is out of sight meanwhile.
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

/** Made once: nobody changes their place while the page is open. */
function useGridChoice(widgetData: CardSummaryListData): GridChoice | undefined {
  const [choice, setChoice] = useState<GridChoice>();
  usePageWait(choice === undefined);

  const choose = useEffectEvent(() => {
    const { recentPayees, suggestedContacts } = currentState()?.RecentPayees ?? {};
    const payees = fetchContactNameForVPAsIfExists(
      [...(recentPayees?.values() ?? [])],
      suggestedContacts,
    );
    const chosen = chooseGrid(payees, widgetData, fetchSuggestedVpasCountToDisplay());
    setChoice(chosen);
    if (chosen !== 'NOBODY') {
      const cards = listOf(widgetData.renderableComponents);
      reportSuggestions('home', chosen === 'SERVER' ? cards.length : undefined);
    }
  });
  useLayoutEffect(() => oncePayeesAreKnown(choose), []);
  return choice;
}
