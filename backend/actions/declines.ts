import type { ActionResponse } from '@/network/wire/answer';
import type { FailedTxnResponseContext, SendMoneyInitParams } from '@/network/wire/payment';
import { showMessage } from '../builders/answer.ts';
import type { UserCall } from './credentials.ts';

const tooLittleMoney = {
  errorTitle: 'Not enough money',
  errorDescription: 'There is less in this account than you want to pay.',
  errorCode: 'Z9',
} as const;

/** Why no money was taken, and what the user can do about it. */
export const declines = {
  wrongPin: {
    errorTitle: 'Wrong UPI PIN',
    errorDescription: 'No money was taken.',
    errorCode: 'ZM',
    primaryCta: 'TRY_AGAIN',
    secondaryCta: 'RESET_PIN',
    tertiaryCta: 'CHANGE_PAYMENT_METHOD',
  },
  tooLittleMoney: {
    ...tooLittleMoney,
    primaryCta: 'RETRY_WITH_LESS_AMOUNT',
    secondaryCta: 'ADD_BANK_ACCOUNT',
    tertiaryCta: 'CHECK_BALANCE',
  },
  // Its price is fixed.
  tooLittleForOrder: {
    ...tooLittleMoney,
    primaryCta: 'CHANGE_PAYMENT_METHOD',
    secondaryCta: 'ADD_BANK_ACCOUNT',
    tertiaryCta: 'CHECK_BALANCE',
  },
  byPayee: {
    errorTitle: 'Declined by their bank',
    errorDescription: 'No money was taken.',
    errorCode: 'ZH',
    primaryCta: 'TRY_AGAIN',
    secondaryCta: 'CHANGE_PAYMENT_METHOD',
    tertiaryCta: 'DONE',
  },
} satisfies Record<string, FailedTxnResponseContext>;

export function decline(
  { params }: UserCall,
  reason: (typeof declines)[keyof typeof declines],
): ActionResponse {
  const {
    paymentAddress,
    mode,
    note = '',
    selectedBankAccountId,
  } = params as Partial<SendMoneyInitParams>;
  if (!mode) {
    // To an own account: the app's amount page, which offers the ways out, can't pay into one.
    return showMessage(reason.errorTitle, false);
  }
  return {
    actionSuccess: true,
    actionResponseContext: {
      type: 'FAILED_TXN_RESPONSE',
      ...reason,
      remarks: note,
      bankAccountUniqueId: selectedBankAccountId,
      dataMap: { paymentAddress, mode },
    },
  };
}
