import type { ActionResponse } from '@/network/wire/answer';
import type { FailedTxnResponseContext, SendMoneyInitParams } from '@/network/wire/payment';
import { showMessage } from '../builders/answer.ts';
import type { UserCall } from './credentials.ts';

const tooLittleMoney = {
  errorTitle: 'Not enough money',
  errorDescription: 'There is less in this account than you want to pay.',
  errorCode: 'Z9',
} as const;

/** The reasons why a payment is declined, with what the user can do next. */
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
  // An order has a fixed price, so the user can't retry with a smaller amount.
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
    // A payment into the user's own account has no mode. The app's amount page, which offers what
    // to do next, can't pay into one.
    return showMessage(reason.errorTitle, false);
  }
  return {
    // This is true for most declines, although no money has moved. The app has to recognise a
    // decline by the type of the answer.
    actionSuccess: reason !== declines.wrongPin,
    actionResponseContext: {
      type: 'FAILED_TXN_RESPONSE',
      ...reason,
      remarks: note,
      bankAccountUniqueId: selectedBankAccountId,
      dataMap: { paymentAddress, mode },
    },
  };
}
