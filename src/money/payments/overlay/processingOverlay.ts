import type { CredDetails } from '@/network/wire/npci';
import type { OverlayCard } from '@/network/wire/receipt';
import type { ServerTextStyle } from '@/network/wire/style';
import type { RichTextValue } from '@/network/wire/value';
import { textOf } from '@/platform/json';
import { CURRENCY, formattedAmount } from '@/platform/text/amounts';
import { convertStringToTitleCase } from '@/platform/text/labels';

const UPI_LITE_ACTIVATION_WITH_MANDATE = '71';
const UPI_LITE_ACTIVATION_WITHOUT_MANDATE = '41';

const walletActivations = [UPI_LITE_ACTIVATION_WITH_MANDATE, UPI_LITE_ACTIVATION_WITHOUT_MANDATE];
const payments = ['pay', 'collect'];

/**
 * The overlay of the payment page after the PIN has been typed. It shows the payee and the amount.
 */
export function getPostCLOverlayWidgetData(
  { credType, txnAmount, payeeName }: CredDetails,
  purposeCode = '',
): OverlayCard {
  // No money moves when the user sets or changes a PIN.
  if (!payments.includes(credType?.[0] ?? '') && purposeCode !== UPI_LITE_ACTIVATION_WITH_MANDATE) {
    return { ...animation, title: { value: line('', styles.payee) } };
  }
  const isActivation = walletActivations.includes(purposeCode);
  const name = textOf(payeeName);
  const payee = name && (isActivation ? 'UPI Lite' : convertStringToTitleCase(name));
  const rupees = Number(txnAmount || NaN);
  return {
    ...animation,
    superTitle: line(isActivation ? 'Activation in Process' : 'Payment in process', styles.state),
    title: { value: line(payee && `to ${payee}`, styles.payee) },
    // Showing no amount is better than showing a wrong one.
    description: Number.isNaN(rupees)
      ? undefined
      : { value: line(`${CURRENCY}${formattedAmount(rupees)}`, styles.amount) },
  };
}

const animation: OverlayCard = {
  type: 'PrimitiveCard',
  orientation: 'PORTRAIT',
  icon: { type: 'LottieValue', source: 'PROCESSING', width: 500, height: 500 },
};

const line = (text: string, style: ServerTextStyle): RichTextValue => ({ text, style });

const styles = {
  state: { fontSize: 20, lineHeight: 24, fontWeight: 'semibold' },
  payee: { fontSize: 20, lineHeight: 24, fontWeight: 'normal', textAlign: 'center' },
  amount: { fontSize: 40, lineHeight: 48, fontWeight: 'bold' },
} satisfies Record<string, ServerTextStyle>;
