import type { ActionResponse } from '@/network/wire/answer';
import type { SendMoneyMode } from '@/network/wire/payment';
import type { ActionSource } from '../answers/sources.ts';
import type { BackendState } from '../BackendState.ts';
import { openPage, showMessage } from '../builders/answer.ts';
import { isMandate, readPaymentText } from '../codes/paymentText.ts';
import { payeeOf } from '../dataSync/payees.ts';
import type { User } from '../session/users.ts';

/** Opens the payment for a scanned code that the app leaves to the server. */
export const readScan: ActionSource = {
  answer: ({ state, user, params }) =>
    openPayment(state, user, String(params.qrScannedData), 'SCAN'),
};

/** Opens the payment for a link by which another app asks for money. */
export const readIntent: ActionSource = {
  answer: ({ state, user, params }) =>
    openPayment(state, user, String(params.intentPayUrl), 'INTENT'),
};

function openPayment(
  state: BackendState,
  user: User,
  text: string,
  mode: SendMoneyMode,
): ActionResponse {
  if (isMandate(text)) {
    return openPage('/upi/mandate');
  }
  const payee = readPaymentText(mode, text) && payeeOf(state, user.records, mode, text);
  return payee
    ? openPage(`/txn/amt?pa=${encodeURIComponent(payee.vpa)}`, {
        requestContext: { type: 'KVUPI__SEND_MONEY', mode, paymentAddress: text },
      })
    : showMessage('This is no code for a payment', false);
}
