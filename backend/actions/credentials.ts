import type { Action } from '@/network/wire/action';
import type { ActionResponse } from '@/network/wire/answer';
import type { ClLibraryAction, CredDetails } from '@/network/wire/npci';
import type { ActionCall, ActionSource } from '../answers/sources.ts';
import { action } from '../builders/action.ts';
import { runAction, showMessage } from '../builders/answer.ts';
import { accountName } from '../ledger/parties.ts';
import { isRightCredBlock, type Transaction } from '../ledger/transactions.ts';
import { activateUPI } from '../pages/onboarding.ts';
import { partyOf, type User } from '../session/users.ts';

export type UserCall = ActionCall & { user: User };

interface CredentialRequest extends Pick<Transaction, 'next' | 'settle'> {
  /**
   * The id of an order's payment, which may have been tried before. Other transactions get a new
   * id.
   */
  id?: string;
  /**
   * Details of the payment for the NPCI library, or the kinds of credential that it has to ask for.
   */
  credDetails?: CredDetails;
  isByWallet?: boolean;
  refuse?: Transaction['refuse'];
  /** Tells the phone what it has to do besides asking for the credential. */
  type?:
    | 'KVUPI__CL_ACTION'
    | 'KVUPI__BANK_ACCOUNT_PIN_MANAGEMENT'
    | 'KVUPI_LITE_DEREGISTER_CRED_BLOCK'
    | 'CLIENT_REGISTER_CL_CREATE_TOPUP_ACTION'
    | 'UPI_LITE_KEYS_ROTATION_INIT'
    | 'SYNC_LITE_ARPC_AND_CL_ACTION'
    | 'CLIENT_CREATE_REGISTER_LITE_CRED_BLOCK_FOR_MANUAL_REACTIVATION';
  /** Further parameters for the NPCI library. */
  library?: ClLibraryAction['params'];
  resendOtpAction?: Action;
}

/**
 * Opens a transaction, and has the phone ask the user for a credential. Nothing else is done until
 * the credential arrives with the action `next`, which `takeCredential` has to answer. Users who
 * haven't activated UPI yet are sent to its activation instead.
 */
export function askForCredential(
  { state, user, params }: UserCall,
  request: CredentialRequest,
): ActionResponse {
  if (!user.isUPISessionActive) {
    return runAction(activateUPI);
  }
  const { next, settle, refuse = refusePin, isByWallet = false } = request;
  const { credDetails, type = 'KVUPI__CL_ACTION', library, resendOtpAction } = request;
  const { id = state.bank.newTransactionId() } = request;
  state.transactions.set(id, { id, user, params, next, isByWallet, settle, refuse });
  const { mobileNumber, vpa } = partyOf(user);
  return {
    actionSuccess: true,
    actionResponseContext: {
      type,
      clLibraryAction: {
        params: {
          purposeCode: '00',
          ...library,
          credDetails: {
            credType: ['pay'],
            txnId: [id],
            mobileNumber,
            payerAddr: vpa,
            mPinLength: '6',
            txnTimestamp: '',
            ...credDetails,
            payerAccount: credDetails?.payerAccount ?? primaryAccount(user),
          },
        },
      },
      postExecuteAction: action(next, { params: { upiRequestId: id } }),
      resendOtpAction,
    },
  };
}

/** The name of the account whose PIN is asked for if the request is about no other one. */
function primaryAccount({ records: { bankAccounts } }: User): string | undefined {
  const account = bankAccounts.find(({ changing }) => changing.primary) ?? bankAccounts[0];
  return account && accountName(account.lasting);
}

const refusePin = () => showMessage('Wrong UPI PIN', false);

/**
 * Answers the action that brings a credential. The first call with the right credential settles the
 * transaction. This happens without a pause, so that no other call can settle it too. Each later
 * call gets the same answer.
 */
export const takeCredential: ActionSource = {
  answer: ({ state, user, params: { type, upiRequestId, credBlock } }) => {
    const transaction = state.transactions.get(String(upiRequestId));
    if (transaction?.user !== user || transaction.next !== type) {
      return { actionSuccess: false, errorMessage: 'There is no such transaction' };
    }
    const { id, isByWallet, settle, refuse } = transaction;
    if (!transaction.outcome && !isRightCredBlock(id, credBlock, isByWallet)) {
      return refuse(id, credBlock);
    }
    transaction.outcome ??= settle(id);
    return transaction.outcome;
  },
};
