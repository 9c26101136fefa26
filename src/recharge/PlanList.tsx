import { FlashList, type FlashListRef, type ListRenderItemInfo } from '@shopify/flash-list';
import type { RefObject } from 'react';
import type { Animated } from 'react-native';
import { ErrorBoundary } from '@/designsystem/layout/ErrorBoundary';
import { FollowedScrollView, ScrollOffsetContext } from '@/designsystem/layout/FollowedScrollView';
import { WhileSized } from '@/designsystem/layout/WhileSized';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import type { RechargeCardsSearchWidgetData, RechargePlanCard } from '@/network/wire/recharge';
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
  const roomBelow = hasFilters ? ROOM_BELOW.pills : ROOM_BELOW.categories;
  return (
    <ScrollOffsetContext value={scrollOffset}>
      <WhileSized>
        <FlashList
          ref={scroller}
          data={plans}
          keyExtractor={keyOf}
          renderItem={renderItem}
          renderScrollComponent={FollowedScrollView}
          maintainVisibleContentPosition={moving}
          drawDistance={DRAW_DISTANCE}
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

/** Server data may bring one plan twice. */
const keyOf = ({ rechargePlanId }: RechargePlanCard, index: number) => `${rechargePlanId}-${index}`;
