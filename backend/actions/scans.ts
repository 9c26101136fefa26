import type { ActionResponse } from '@/network/wire/answer';
import type { SendMoneyMode } from '@/network/wire/payment';
import type { ActionSource } from '../answers/sources.ts';
import { openPage, showMessage } from '../builders/answer.ts';
import { isMandate, readPaymentText } from '../codes/paymentText.ts';
import { payeeOf } from '../dataSync/payees.ts';

/** A code that the app has scanned and leaves to the server. */
export const readScan: ActionSource = {
  answer: ({ params }) => payFor(String(params.qrScannedData), 'SCAN'),
};

/** The link by which another app asks for a payment. */
export const readIntent: ActionSource = {
  answer: ({ params }) => payFor(String(params.intentPayUrl), 'INTENT'),
};

function payFor(text: string, mode: SendMoneyMode): ActionResponse {
  if (isMandate(text)) {
    return openPage('/upi/mandate');
  }
  const payee = readPaymentText(mode, text) && payeeOf(mode, text);
  return payee
    ? openPage(`/txn/amt?pa=${encodeURIComponent(payee.vpa)}`, {
        requestContext: { type: 'KVUPI__SEND_MONEY', mode, paymentAddress: text },
      })
    : showMessage('This is no code for a payment', false);
}
