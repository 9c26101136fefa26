import { NavigationContext } from '@react-navigation/native';
import { useContext, useEffect, useEffectEvent, useState } from 'react';
import type { Action } from '@/network/wire/action';
import type { RechargePlanCard } from '@/network/wire/recharge';
import { EventManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE, EVENT_TYPE } from '@/platform/analytics/eventNames';
import { limitWait } from '@/platform/async';
import { useActionHandler } from '@/serverPages/actions/useActionHandler';
import { useOneAtATime } from '@/serverPages/actions/useTapAction';
import { useCardListLoader } from '@/serverPages/pages/list/CardList';

interface Recharge {
  /** Buys the plan, unless another one is on its way. */
  recharge: (plan: RechargePlanCard) => void;
  /** From the press until the call has ended. */
  planOnItsWay?: RechargePlanCard;
}

/** For all cards of a page: the loader covers it while one of them waits for its answer. */
export function useRechargeFromCards(rechargeAction?: Action): Recharge {
  const { recharge, planOnItsWay, isLoading } = useRecharge(rechargeAction);
  useCardListLoader(isLoading);
  return { recharge: (plan) => rechargeAction && recharge(plan), planOnItsWay };
}

/** For one view, which shows by itself how its plan fares. */
export function useRecharge(rechargeAction?: Action): Recharge & { isLoading: boolean } {
  const navigation = useContext(NavigationContext);
  const { handler, actionState, isCalling, giveUp } = useActionHandler();
  const startAlone = useOneAtATime();
  const [plan, setPlan] = useState<RechargePlanCard>();
  const [isStarting, setStarting] = useState(false);

  // A late answer would open its amount page over that of another plan.
  const leave = useEffectEvent(giveUp);
  useEffect(() => () => leave(), []);

  async function start(chosen: RechargePlanCard): Promise<void> {
    reportPlan('RECHARGE_PLAN_RECHARGE_CLICKED', chosen);
    if (!rechargeAction) {
      return;
    }
    setPlan(chosen);
    setStarting(true);
    await limitWait(handler(actionForPlan(rechargeAction, chosen))).finally(() =>
      setStarting(false),
    );
  }

  return {
    recharge: (chosen) => {
      // The page that the answer opens may still be on its way in: a tap then is a second one.
      if (isForSale(chosen) && !isCalling() && navigation?.isFocused() !== false) {
        startAlone(() => start(chosen));
      }
    },
    planOnItsWay: isStarting || actionState.isLoading ? plan : undefined,
    isLoading: actionState.isLoading,
  };
}

const priceOf = ({ rechargePlanDetail }: RechargePlanCard) =>
  rechargePlanDetail?.amountDetail?.value;

/** Without its id or a price nobody could tell what is bought. */
const isForSale = (plan: RechargePlanCard) => Boolean(plan.rechargePlanId && priceOf(plan));

/** The page's action for one of its plans. */
const actionForPlan = (action: Action, plan: RechargePlanCard): Action => ({
  ...action,
  params: {
    ...action.params,
    rechargePlanId: plan.rechargePlanId,
    rechargeAmount: priceOf(plan),
  },
});

type PlanEvent = 'RECHARGE_PLAN_RECHARGE_CLICKED' | 'RECHARGE_PLAN_VIEW_DETAILS_CLICKED';

/** Tells of a press on one of a plan's buttons. */
export function reportPlan(event: PlanEvent, plan: RechargePlanCard): void {
  const { validityDetail, dataDetail, specialBenefits } = plan.rechargePlanDetail ?? {};
  EventManager.triggerGenericClientEvent(
    {
      eventType: CLIENT_EVENT_TYPE.ACTION_CLICKED,
      eventName: EVENT_TYPE[event],
      params: {
        planId: plan.rechargePlanId,
        planTag: plan.tags,
        planCategory: plan.categories,
        planCost: priceOf(plan),
        planValidity: validityDetail?.value,
        planData: dataDetail?.value,
        planBenefits: specialBenefits,
      },
    },
    ['ALL'],
  );
}
