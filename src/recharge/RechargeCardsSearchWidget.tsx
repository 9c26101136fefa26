import type { RechargeCardsSearchWidgetData } from '@/network/wire/recharge';
import type { PageLayoutProps } from '@/pages/pageLayouts';
import { listOf } from '@/platform/json';

/** The page on which people choose a plan for a phone. */
export function RechargeCardsSearchWidget({ page }: PageLayoutProps) {
  const [slot] = listOf(page.slots);
  const widgetData = slot?.widget?.data as RechargeCardsSearchWidgetData | undefined;
  return widgetData ? <RechargeCardsSearchComponent widgetData={widgetData} /> : null;
}

const RechargeCardsSearchComponent = (_: { widgetData: RechargeCardsSearchWidgetData }) => null;
