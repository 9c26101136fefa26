import { NavigationContext } from '@react-navigation/native';
import { useContext, useEffect, useEffectEvent, useState } from 'react';
import type { Action } from '@/network/wire/action';
import type { RechargePlanCard } from '@/network/wire/recharge';
import { reportEvent } from '@/platform/analytics/EventManager';
import { EVENT_TYPE } from '@/platform/analytics/eventNames';
import { limitWait } from '@/platform/async';
import { useActionHandler } from '@/serverPages/actions/useActionHandler';
import { useOneAtATime } from '@/serverPages/actions/useTapAction';
import { useCardListLoader } from '@/serverPages/pages/list/CardList';

interface Recharge {
  /** Starts to buy the plan, unless the call for a plan is still running. */
  recharge: (plan: RechargePlanCard) => void;
  /** The plan that the user is buying, from the tap until the call has ended. */
  pendingPlan?: RechargePlanCard;
}

/** For a page with a list of plans. A loader covers the page while a call runs. */
export function useRechargeFromCards(rechargeAction?: Action): Recharge {
  const { recharge, pendingPlan, isLoading } = useRecharge(rechargeAction);
  useCardListLoader(isLoading);
  return { recharge: (plan) => rechargeAction && recharge(plan), pendingPlan };
}

/** For a view with a single plan, which shows by itself that a call runs. */
export function useRecharge(rechargeAction?: Action): Recharge & { isLoading: boolean } {
  const navigation = useContext(NavigationContext);
  const { handler, actionState, isCalling, giveUp } = useActionHandler();
  const startAlone = useOneAtATime();
  const [plan, setPlan] = useState<RechargePlanCard>();
  const [isStarting, setStarting] = useState(false);

  // Without this, a late answer would open its amount page over that of another plan.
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
      // While the next page slides in, the buttons here can still be tapped. Such taps do nothing.
      if (isForSale(chosen) && !isCalling() && navigation?.isFocused() !== false) {
        startAlone(() => start(chosen));
      }
    },
    pendingPlan: isStarting || actionState.isLoading ? plan : undefined,
    isLoading: actionState.isLoading,
  };
}

const priceOf = ({ rechargePlanDetail }: RechargePlanCard) =>
  rechargePlanDetail?.amountDetail?.value;

/** Without an id and a price, the call couldn't say what is bought. */
const isForSale = (plan: RechargePlanCard) => Boolean(plan.rechargePlanId && priceOf(plan));

/** The page's recharge action, with the id and price of the plan. */
const actionForPlan = (action: Action, plan: RechargePlanCard): Action => ({
  ...action,
  params: {
    ...action.params,
    rechargePlanId: plan.rechargePlanId,
    rechargeAmount: priceOf(plan),
  },
});

type PlanEvent = 'RECHARGE_PLAN_RECHARGE_CLICKED' | 'RECHARGE_PLAN_VIEW_DETAILS_CLICKED';

/** Reports a tap on one of a plan's buttons. */
export function reportPlan(event: PlanEvent, plan: RechargePlanCard): void {
  const { validityDetail, dataDetail, specialBenefits } = plan.rechargePlanDetail ?? {};
  reportEvent('ACTION_CLICKED', EVENT_TYPE[event], ['ALL'], {
    planId: plan.rechargePlanId,
    planTag: plan.tags,
    planCategory: plan.categories,
    planCost: priceOf(plan),
    planValidity: validityDetail?.value,
    planData: dataDetail?.value,
    planBenefits: specialBenefits,
  });
}
