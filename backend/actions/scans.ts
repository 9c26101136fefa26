import type { ActionSource } from '../answers/sources.ts';
import { openPage, showMessage } from '../builders/answer.ts';

/** A code that the app has scanned and leaves to the server. */
export const readScan: ActionSource = {
  answer: ({ params: { qrScannedData } }) => {
    const text = String(qrScannedData);
    if (text.startsWith('upi://mandate')) {
      return openPage('/upi/mandate');
    }
    const paymentAddress = addressIn(text);
    return paymentAddress
      ? openPage(`/txn/amt?pa=${paymentAddress}`, {
          requestContext: { type: 'KVUPI__SEND_MONEY', mode: 'SCAN', paymentAddress },
        })
      : showMessage('This is no code for a payment', false);
  },
};

/** The payee of a UPI link, or of a printed code, where two digits before it give its length. */
function addressIn(text: string): string | null | undefined {
  if (text.startsWith('upi://pay')) {
    return new URLSearchParams(text.split('?')[1]).get('pa');
  }
  const [, length, rest] = /^000201.*?A00000052401(\d\d)(.*)/.exec(text) ?? [];
  return rest?.slice(0, Number(length));
}
