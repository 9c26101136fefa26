import { createHash } from 'node:crypto';
import type { ActionSource } from '../answers/sources.ts';
import { navigate } from '../builders/action.ts';
import { BALANCE_PAGE } from '../pages/bankAccounts.ts';

/** Of every account. */
const UPI_PIN = '123456';

/** Takes the credential that the phone's library has made of the PIN for this one transaction. */
export const checkBalance: ActionSource = {
  answer: ({ user, params }) => {
    const txnId = String(params.txnId);
    if (!params.credBlock) {
      return { actionSuccess: false, errorMessage: 'A UPI PIN is needed' };
    }
    const expected = createHash('sha256').update(`${txnId} ${UPI_PIN}`).digest('hex');
    if (params.credBlock !== expected) {
      return {
        actionSuccess: false,
        actionResponseContext: {
          type: 'TOAST_MESSAGE',
          toastMessage: 'Wrong UPI PIN',
          toastType: 'ERROR',
        },
      };
    }
    user.records.openedBalances.add(txnId);
    return {
      actionSuccess: true,
      actionResponseContext: {
        type: 'DEFAULT_ACTION_RESPONSE',
        action: navigate(BALANCE_PAGE, { params: { requestContext: { txnId } } }),
      },
    };
  },
};
