import type { ActionSource } from '../answers/sources.ts';
import { showMessage } from '../builders/answer.ts';
import { askAmount } from '../pages/amount.ts';
import { findPlan } from '../pages/rechargePlans.ts';
import { operatorWithId } from '../recharges/operators.ts';
import type { RechargedPhone } from '../recharges/recharges.ts';

/** Makes an order for a plan, and leads to the page that pays it. */
export const recharge: ActionSource = {
  answer: ({ state, origin, params }) => {
    const { rechargePlanId } = params;
    const { mobileNumber, name, operator: id, circle } = params as RechargedPhone;
    const operator = operatorWithId(id);
    const plan = operator && findPlan(operator, origin, rechargePlanId)?.rechargePlanDetail;
    const price = plan?.amountDetail?.value;
    if (!operator || !mobileNumber || !price) {
      return showMessage('Nobody offers this plan any more', false);
    }
    const upiRequestId = state.bank.newTransactionId().replace('KV', 'KVB');
    state.recharges.set(upiRequestId, {
      upiRequestId,
      operator,
      phone: { mobileNumber, name, operator: id, circle },
      price,
      plan,
    });
    return {
      actionSuccess: true,
      actionResponseContext: {
        type: 'DEFAULT_ACTION_RESPONSE',
        action: askAmount('BILLS', operator.vpa, {
          payeeName: `${operator.name} prepaid`,
          description: `${mobileNumber.slice(0, 5)} ${mobileNumber.slice(5)}`,
          amount: price,
          editable: false,
          upiRequestId,
          mcc: '4814',
        }),
      },
    };
  },
};
