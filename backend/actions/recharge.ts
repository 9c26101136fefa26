import type { ActionSource } from '../answers/sources.ts';
import { runAction, showMessage } from '../builders/answer.ts';
import { payeeAt } from '../dataSync/payees.ts';
import { placeOrder } from '../orders/orders.ts';
import { findPlan } from '../pages/rechargePlans.ts';
import { operatorWithId } from '../recharges/operators.ts';
import { answersByPrice } from '../recharges/plans.ts';
import type { RechargedPhone } from '../recharges/recharges.ts';
import { readMobileNumber } from '../session/users.ts';

/** Places an order for a plan, and opens the page that pays it. */
export const recharge: ActionSource = {
  answer: ({ state, user, origin, params }) => {
    const { rechargePlanId } = params;
    const { name, operator: id, circle } = params as RechargedPhone;
    const mobileNumber = readMobileNumber(params.mobileNumber);
    const operator = operatorWithId(id);
    const plan = operator && findPlan(operator, origin, rechargePlanId)?.rechargePlanDetail;
    const price = plan?.amountDetail?.value;
    if (!operator || !mobileNumber || !price) {
      return showMessage('Nobody offers this plan any more', false);
    }
    return runAction(
      placeOrder(state, user, {
        payee: { ...payeeAt(state, user.records, operator.vpa), answer: answersByPrice[price] },
        amount: price,
        description: `${mobileNumber.slice(0, 5)} ${mobileNumber.slice(5)}`,
        recharge: { phone: { mobileNumber, name, operator: id, circle }, plan },
      }),
    );
  },
};
