import type { ButtonValue, RenderableComponent } from '@/network/wire/value';
import { button } from '../builders/widgets.ts';
import type { Payment } from '../ledger/createLedger.ts';
import type { PlacedOrder } from '../orders/orders.ts';
import { askAmount } from './amount.ts';
import { openForPhone, PLAN_PAGE } from './rechargePlans.ts';

/**
 * The button that pays the same payee again, if the payment may have one. A bill is paid only once,
 * so it gets the button only after a failed payment. A pending payment must not be made twice, and
 * Autopay repeats its payments by itself.
 */
export function payAgain(
  payment: Payment,
  order?: PlacedOrder,
): RenderableComponent<ButtonValue>[] {
  const { entryType, status, paymentSource, transactionType, payerVpa, payeeVpa } = payment;
  if (order?.recharge) {
    return [
      button('Recharge', openForPhone(PLAN_PAGE, order.recharge.phone, 'Recharge'), secondary),
    ];
  }
  if (order?.tryAgain && status === 'FAILED') {
    return [button('Try again', order.tryAgain, secondary)];
  }
  const isToOthers = entryType === 'DEBIT' && payerVpa !== payeeVpa;
  const isRepeatable =
    !order && paymentSource !== 'BILLS' && transactionType !== 'MANDATE' && status !== 'PENDING';
  return isToOthers && isRepeatable
    ? [
        button(
          status === 'SUCCESS' ? 'Pay again' : 'Try again',
          askAmount('VPA', payeeVpa),
          secondary,
        ),
      ]
    : [];
}

const secondary = { buttonViewType: 'SOLID_SECONDARY' } as const;
