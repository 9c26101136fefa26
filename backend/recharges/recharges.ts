import type { Slot } from '@/network/wire/page';
import type { RechargeDetailsWidgetData, RechargePlanDetail } from '@/network/wire/recharge';
import { slot, widget } from '../builders/page.ts';
import { card } from '../builders/widgets.ts';

/** The phone that is to be recharged, as far as it is known. */
export interface RechargedPhone {
  mobileNumber?: string;
  /** The name of the contact with this number, if there is one. */
  name?: string | null;
  /** The operator's id. */
  operator?: string;
  circle?: string;
}

/** A plan that somebody is about to buy, or has bought. */
export interface Recharge {
  phone: RechargedPhone;
  plan: RechargePlanDetail;
}

/** Shows the plan of a recharge. The payment of anything else has no such slot. */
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
