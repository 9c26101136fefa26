import { FlashList, type FlashListRef, type ListRenderItemInfo } from '@shopify/flash-list';
import { useDeferredValue, type RefObject } from 'react';
import type { Animated } from 'react-native';
import { ErrorBoundary } from '@/designsystem/layout/ErrorBoundary';
import { firstRowsAtOnce } from '@/designsystem/layout/firstRowsAtOnce';
import { FollowedScrollView, ScrollOffsetContext } from '@/designsystem/layout/FollowedScrollView';
import { WhileSized } from '@/designsystem/layout/WhileSized';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import type { RechargeCardsSearchWidgetData, RechargePlanCard } from '@/network/wire/recharge';
import { listOf } from '@/platform/json';
import { RechargeCard } from './PlanCard';
import { useRechargeFromCards } from './useRecharge';

export type PlanScroller = FlashListRef<RechargePlanCard>;

interface Props {
  plans: readonly RechargePlanCard[];
  widgetData: RechargeCardsSearchWidgetData;
  onDetailsClick: (planId: string | number) => void;
  scroller: RefObject<PlanScroller | null>;
  /** Follows the list as it is scrolled. */
  scrollOffset: Animated.Value;
  /** The height of the list's lower part that is off the screen while the full header shows. */
  hiddenHeight: number;
  hasFilters: boolean;
}

/** The plans to choose from. Only those near the visible part are rendered. */
export function PlanList({
  plans,
  widgetData: { data, style, rechargeAction },
  onDetailsClick,
  scroller,
  scrollOffset,
  hiddenHeight,
  hasFilters,
}: Props) {
  const { recharge, pendingPlan } = useRechargeFromCards(rechargeAction);
  const renderItem = ({ item }: ListRenderItemInfo<RechargePlanCard>) => (
    <ErrorBoundary resetKey={item}>
      <RechargeCard
        rechargeCardData={item}
        tags={data?.tags}
        rechargeStyles={style}
        isLoading={item === pendingPlan}
        onRecharge={recharge}
        onDetailsClick={onDetailsClick}
      />
    </ErrorBoundary>
  );
  // Rows are identified by the plan's place among all plans, so that a plan keeps its row while the
  // user types. Plan ids wouldn't do: they may be missing, or come twice.
  const places = new Map(listOf(data?.rechargePlanCards).map((plan, place) => [plan, place]));
  // After a key press, only the visible plans are rendered. Those below follow once these are
  // painted.
  const isPainted = useDeferredValue(plans) === plans;
  const roomBelow = hasFilters ? ROOM_BELOW.pills : ROOM_BELOW.categories;
  return (
    <ScrollOffsetContext value={scrollOffset}>
      <WhileSized>
        <FlashList
          ref={scroller}
          data={plans}
          keyExtractor={(plan) => String(places.get(plan))}
          renderItem={renderItem}
          renderScrollComponent={FollowedScrollView}
          maintainVisibleContentPosition={dontKeepPosition}
          drawDistance={isPainted ? DRAW_DISTANCE : 0}
          overrideProps={firstRowsAtOnce}
          // Otherwise the list keeps rows that are out of sight, and renders them too after a key
          // press.
          maxItemsInRecyclePool={0}
          keyboardShouldPersistTaps="handled"
          automaticallyAdjustKeyboardInsets
          scrollEventThrottle={16}
          showsVerticalScrollIndicator={false}
          contentContainerStyle={{ paddingBottom: Math.max(roomBelow, hiddenHeight) }}
        />
      </WhileSized>
    </ScrollOffsetContext>
  );
}

/** How far outside the visible part plans are rendered, in points. */
const DRAW_DISTANCE = 500;
const dontKeepPosition = { disabled: true };
const ROOM_BELOW = {
  categories: tesselDimension.normalizeVertical(100),
  pills: tesselDimension.normalizeVertical(120),
};
