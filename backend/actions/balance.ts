import type { ActionSource } from '../answers/sources.ts';
import { openPage, showMessage } from '../builders/answer.ts';
import { isRightBlock } from '../ledger/transactions.ts';
import { BALANCE_PAGE } from '../pages/bankAccounts.ts';

/** Takes the credential that the phone's library has made of the PIN for this one transaction. */
export const checkBalance: ActionSource = {
  answer: ({ params: { txnId, credBlock, bankAccountUniqueId } }) => {
    if (!credBlock) {
      return { actionSuccess: false, errorMessage: 'A UPI PIN is needed' };
    }
    return isRightBlock(String(txnId), credBlock)
      ? openPage(BALANCE_PAGE, { requestContext: { bankAccountUniqueId } })
      : showMessage('Wrong UPI PIN', false);
  },
};
