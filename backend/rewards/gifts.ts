import type { BackendState } from '../BackendState.ts';
import { payerOf } from '../dataSync/userRecords.ts';
import type { Payment } from '../ledger/createLedger.ts';
import { between, cardBillsDesk, depositsDesk, type Party } from '../ledger/parties.ts';
import { accountAt } from '../ledger/pay.ts';
import { partyOf, type User } from '../session/users.ts';

const DAY = 24 * 60 * 60_000;
const giver: Party = { name: 'Kavora Rewards', vpa: 'rewards@kavora' };

/** A gift contains a tenth of the payment, but at least ₹1 and no more than this many rupees. */
export const MOST_IN_GIFT = 50;

/** The cashback that a payment has earned, in rupees. */
export function cashbackOf(payment: Payment): number {
  const { status, amount = 0, rewardsCashback = 0, rewardsCashbackPercent } = payment;
  if (status !== 'SUCCESS') {
    return 0;
  }
  return rewardsCashbackPercent ? (amount * rewardsCashback) / 100 : rewardsCashback;
}

const ownDesks: unknown[] = [depositsDesk.vpa, cardBillsDesk.vpa];

/**
 * Whether the payment has a gift that can be opened. A gift lasts for a week. Opening it turns it
 * into cashback, and a payment with cashback has no gift.
 */
export function hasGift(payment: Payment): boolean {
  const { entryType, status, payerVpa, payeeVpa, rewardsCashback, epochTimestamp } = payment;
  const isToOthers = payerVpa !== payeeVpa && !ownDesks.includes(payeeVpa);
  return (
    entryType === 'DEBIT' &&
    status === 'SUCCESS' &&
    isToOthers &&
    !rewardsCashback &&
    epochTimestamp > Date.now() - 7 * DAY
  );
}

/**
 * Pays the user what the gift of this payment contains, or the newest gift if no id is given.
 * Returns the payment that the gift belongs to. An opened gift isn't paid out again.
 */
export function openGift(state: BackendState, user: User, id?: string): Payment | undefined {
  const { ledger } = user.records;
  const payment = id ? ledger.find([id])[0] : ledger.list().find(hasGift);
  if (!payment || !hasGift(payment)) {
    return payment && cashbackOf(payment) > 0 ? payment : undefined;
  }
  const tenth = Math.floor((payment.amount ?? 0) / 10);
  const amount = Math.min(Math.max(tenth, 1), MOST_IN_GIFT);
  const receiver = partyOf(user);
  const transactionId = state.bank.newTransactionId();
  const from = accountAt(state, giver).id;
  const to = accountAt(state, receiver).id;
  if (!state.bank.move({ transactionId, from, to, amount: amount * 100 })) {
    return undefined;
  }
  payment.rewardsCashback = amount;
  ledger.add({
    ...between(giver, payerOf(receiver, user.records)),
    upiRequestId: transactionId,
    amount,
    currency: 'INR',
    status: 'SUCCESS',
    statusCode: '00',
    entryType: 'CREDIT',
    transactionType: 'PAY',
    purposeCode: '00',
    rewardsCashback: 0,
    remarks: 'Cashback',
  });
  return payment;
}
