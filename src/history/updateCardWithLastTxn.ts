import type { PrimitiveCard } from '@/network/wire/CardValue';
import { callService } from '@/platform/services/callService';
import { getRecentTxnBody } from './getRecentTxnBody';

/**
 * The card of a payee, with a line about the last transaction with them. The payee is known by the
 * UPI address that the card describes them with, and by the mobile number that belongs to it.
 */
export async function updateCardWithLastTxn<Card extends PrimitiveCard>(card: Card): Promise<Card> {
  const vpa = card.description?.value?.text ?? '';
  const record = await callService('readMobileFromVpa', vpa);
  if (!vpa) {
    return card;
  }
  const transactions = await callService('getTransactionByVpaORMobileNumber', vpa, record?.mobile);
  const lastLine = getRecentTxnBody(transactions?.[0]);
  return lastLine ? { ...card, body: [lastLine] } : card;
}
