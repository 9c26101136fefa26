import { createHash } from 'node:crypto';
import type { ActionSource } from '../answers/sources.ts';
import { openPage, showMessage } from '../builders/answer.ts';
import { BALANCE_PAGE } from '../pages/bankAccounts.ts';

/** Of every account. */
const UPI_PIN = '123456';

/** Takes the credential that the phone's library has made of the PIN for this one transaction. */
export const checkBalance: ActionSource = {
  answer: ({ params: { txnId, credBlock, bankAccountUniqueId } }) => {
    if (!credBlock) {
      return { actionSuccess: false, errorMessage: 'A UPI PIN is needed' };
    }
    const expected = createHash('sha256')
      .update(`${String(txnId)} ${UPI_PIN}`)
      .digest('hex');
    return credBlock === expected
      ? openPage(BALANCE_PAGE, { requestContext: { bankAccountUniqueId } })
      : showMessage('Wrong UPI PIN', false);
  },
};
