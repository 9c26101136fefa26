import type { Slot } from '@/network/wire/page';
import type { UserVisit } from '../answers/sources.ts';
import { dayOf } from '../builders/day.ts';
import {
  button,
  card,
  cardSlot,
  header,
  homeAvatar,
  picture,
  amountAtEnd,
  type Card,
} from '../builders/widgets.ts';
import type { Payment } from '../ledger/createLedger.ts';
import { PAY_CONTACT_PAGE } from './contactSearch.ts';
import { openFromHome } from './homeLink.ts';
import { PAYMENT_PAGE } from './paymentDetails.ts';
import { wordsFor } from './paymentWords.ts';

/** The three newest payments for the home page, or an invitation to make the first one. */
export function lastPayments({ user, origin }: UserVisit): Slot {
  const payments = user.records.ledger
    .list()
    .filter(({ entryType }) => entryType !== 'REQUESTED')
    .slice(0, 3);
  if (payments.length === 0) {
    return cardSlot('payments', [
      card(
        'Make your first payment',
        'To a contact, a UPI ID or a QR code',
        openFromHome(PAY_CONTACT_PAGE, 'FirstPayment', { screenType: 'Search' }),
        {
          icon: picture(origin, 'transaction/send_money/sendmoney_contact.png', {
            width: 40,
            height: 40,
          }),
        },
      ),
    ]);
  }
  const seeAll = button('See all', openFromHome('/txn/history_v3', 'TransactionHistory'), {
    buttonViewType: 'LINK',
  });
  return cardSlot('payments', payments.map(paymentCard), {
    header: header('Last payments', { actionButton: seeAll, showActionButton: true }),
  });
}

function paymentCard(payment: Payment): Card {
  const { transactionId, epochTimestamp, entryType, status } = payment;
  const { other, sum } = wordsFor(payment);
  const when = dayOf(epochTimestamp);
  const stand = { PENDING: 'Pending', FAILED: 'Failed' }[status];
  return card(
    other,
    stand ? `${when} · ${stand}` : when,
    openFromHome(`${PAYMENT_PAGE}?transactionId=${transactionId}`, 'Payment'),
    {
      avatar: homeAvatar(other),
      ...(entryType === 'CREDIT' ? amountAtEnd(`+${sum}`, '#027A48') : amountAtEnd(sum)),
    },
  );
}
