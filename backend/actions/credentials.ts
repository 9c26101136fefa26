import type { Action } from '@/network/wire/action';
import type { ActionResponse } from '@/network/wire/answer';
import type { ClLibraryAction, CredDetails } from '@/network/wire/npci';
import type { ActionCall, ActionSource } from '../answers/sources.ts';
import { action } from '../builders/action.ts';
import { runAction, showMessage } from '../builders/answer.ts';
import { isRightBlock, type Transaction } from '../ledger/transactions.ts';
import { activateUPI } from '../pages/onboarding.ts';
import { partyOf, type User } from '../session/users.ts';

export type UserCall = ActionCall & { user: User };

interface CredentialRequest extends Pick<Transaction, 'next' | 'settle'> {
  /** Of a payment that may have been tried before; otherwise a new one. */
  id?: string;
  /** A payment's own fields, or another kind of credential. */
  credDetails?: CredDetails;
  isByWallet?: boolean;
  refuse?: Transaction['refuse'];
  /** What the phone has to do beside asking for the credential. */
  type?:
    | 'KVUPI__CL_ACTION'
    | 'KVUPI__BANK_ACCOUNT_PIN_MANAGEMENT'
    | 'KVUPI_LITE_DEREGISTER_CRED_BLOCK'
    | 'CLIENT_REGISTER_CL_CREATE_TOPUP_ACTION'
    | 'UPI_LITE_KEYS_ROTATION_INIT'
    | 'SYNC_LITE_ARPC_AND_CL_ACTION'
    | 'CLIENT_CREATE_REGISTER_LITE_CRED_BLOCK_FOR_MANUAL_REACTIVATION';
  /** More for the phone's library. */
  library?: ClLibraryAction['params'];
  resendOtpAction?: Action;
}

/**
 * Opens a transaction, for which the phone then gets the user's credential. Nothing is done before
 * that arrives with the action `next`, which `takeCredential` has to answer. Whoever has not activated
 * UPI yet is led there instead.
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
          },
        },
      },
      postExecuteAction: action(next, { params: { upiRequestId: id } }),
      resendOtpAction,
    },
  };
}

const refusePin = () => showMessage('Wrong UPI PIN', false);

/**
 * The first call with the right credential settles its transaction, in one step without a pause. Each
 * later one gets the same answer.
 */
export const takeCredential: ActionSource = {
  answer: ({ state, user, params: { type, upiRequestId, credBlock } }) => {
    const transaction = state.transactions.get(String(upiRequestId));
    if (transaction?.user !== user || transaction.next !== type) {
      return { actionSuccess: false, errorMessage: 'There is no such transaction' };
    }
    const { id, isByWallet, settle, refuse } = transaction;
    if (!transaction.outcome && !isRightBlock(id, credBlock, isByWallet)) {
      return refuse();
    }
    transaction.outcome ??= settle(id);
    return transaction.outcome;
  },
};
