import { FlashList, type FlashListRef, type ListRenderItemInfo } from '@shopify/flash-list';
import { useDeferredValue, type RefObject } from 'react';
import type { Animated } from 'react-native';
import { ErrorBoundary } from '@/designsystem/layout/ErrorBoundary';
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
  /** The part of the list that may lie below the screen while it stands at its top. */
  hiddenHeight: number;
  hasFilters: boolean;
}

/** The plans to choose from. However many they are, only those near the screen are drawn. */
export function PlanList({
  plans,
  widgetData: { data, style, rechargeAction },
  onDetailsClick,
  scroller,
  scrollOffset,
  hiddenHeight,
  hasFilters,
}: Props) {
  const { recharge, planOnItsWay } = useRechargeFromCards(rechargeAction);
  const renderItem = ({ item }: ListRenderItemInfo<RechargePlanCard>) => (
    <ErrorBoundary resetKey={item}>
      <RechargeCard
        rechargeCardData={item}
        tags={data?.tags}
        rechargeStyles={style}
        isLoading={item === planOnItsWay}
        onRecharge={recharge}
        onDetailsClick={onDetailsClick}
      />
    </ErrorBoundary>
  );
  // A plan that a letter leaves in the list keeps its row. Ids may be missing, or come twice.
  const places = new Map(listOf(data?.rechargePlanCards).map((plan, place) => [plan, place]));
  // A letter draws what is in sight. The plans below that follow once it is painted.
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
          maintainVisibleContentPosition={moving}
          drawDistance={isPainted ? DRAW_DISTANCE : 0}
          // Else rows that lie out of sight are kept, and a letter draws them too.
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

/** In points. */
const DRAW_DISTANCE = 500;
const moving = { disabled: true };
const ROOM_BELOW = {
  categories: tesselDimension.normalizeVertical(100),
  pills: tesselDimension.normalizeVertical(120),
};
