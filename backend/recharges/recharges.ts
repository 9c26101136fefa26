import type { Slot } from '@/network/wire/page';
import type { RechargeDetailsWidgetData, RechargePlanDetail } from '@/network/wire/recharge';
import { slot, widget } from '../builders/page.ts';
import { card } from '../builders/widgets.ts';

/** Whose phone is to be recharged, and what is known of it. */
export interface RechargedPhone {
  mobileNumber?: string;
  /** None for a number that is nobody's. */
  name?: string | null;
  /** Id */
  operator?: string;
  circle?: string;
}

/** A plan that somebody is about to buy, or has bought. */
export interface Recharge {
  phone: RechargedPhone;
  plan: RechargePlanDetail;
}

/** The plan of a recharge, where the payment is one. */
export function boughtPlan(recharge: Recharge | undefined): Slot[] {
  if (!recharge) {
    return [];
  }
  const { description, specialBenefits = [] } = recharge.plan;
  const data: RechargeDetailsWidgetData = {
    rechargeHeader: recharge.plan,
    description: {
      text: description,
      style: { fontSize: 14, lineHeight: 20, color: '#475467' },
      showMoreButton: { title: 'Show more' },
    },
    benefits: {
      renderableComponents: specialBenefits.map((benefit) =>
        card(benefit.name ?? '', benefit.description, undefined, {
          icon: { type: 'ImageValue', source: benefit.imageUrl, width: 40, height: 40 },
        }),
      ),
    },
  };
  return [slot('plan', widget('RECHARGE_DETAILS_WIDGET', data))];
}
