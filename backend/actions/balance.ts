import type { ActionSource } from '../answers/sources.ts';
import { openPage, showMessage } from '../builders/answer.ts';
import { isRightCredBlock } from '../ledger/transactions.ts';
import { BALANCE_PAGE } from '../pages/bankAccounts.ts';

/**
 * Checks the credential, which the NPCI library has made from the PIN for this transaction alone.
 */
export const checkBalance: ActionSource = {
  answer: ({ params: { txnId, credBlock, bankAccountUniqueId } }) => {
    if (!credBlock) {
      return { actionSuccess: false, errorMessage: 'A UPI PIN is needed' };
    }
    return isRightCredBlock(String(txnId), credBlock)
      ? openPage(BALANCE_PAGE, { requestContext: { bankAccountUniqueId } })
      : showMessage('Wrong UPI PIN', false);
  },
};
