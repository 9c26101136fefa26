import type { ActionResponse } from '@/network/wire/answer';
import type { SendMoneyInitParams } from '@/network/wire/payment';
import type { ActionSource } from '../answers/sources.ts';
import { runAction, showMessage } from '../builders/answer.ts';
import { acceptedRupees, readPaymentText } from '../codes/paymentText.ts';
import { payeeOf } from '../dataSync/payees.ts';
import type { Payment } from '../ledger/createLedger.ts';
import { accountName, SELF_PAY, walletAccount } from '../ledger/parties.ts';
import { accountAt, canReceive, pay, type Transfer } from '../ledger/pay.ts';
import { autoLoadWallet } from '../ledger/topUps.ts';
import {
  walletCredDetails,
  syncFirst,
  balanceUpdateAfter,
  walletWithId,
  type Wallet,
} from '../ledger/wallets.ts';
import { orderWithId } from '../orders/orders.ts';
import { accountOf } from '../pages/bankAccounts.ts';
import { waitFor } from '../pages/pending.ts';
import { openNewReceipt, resultOf } from '../pages/receipt.ts';
import { partyOf } from '../session/users.ts';
import { askForCredential, takeCredential, type UserCall } from './credentials.ts';
import { decline, declines } from './declines.ts';

const startPayment: ActionSource = {
  answer: (call) => {
    const transfer = transferOf(call);
    const [paid] = call.user.records.ledger.find([transfer?.order?.upiRequestId ?? '']);
    if (paid) {
      // The order is paid already. The phone has missed the answer, so the user has started again.
      tellBalance(call, paid.upiRequestId);
      return runAction(openNewReceipt(paid, { mode: 'persist_homepage' }));
    }
    const wallet = walletWithId(call.user, call.params.selectedBankAccountId);
    return transfer
      ? askToPay(call, transfer, wallet && walletRequest(call, wallet))
      : showMessage('This payment can’t be made. No money was taken', false);
  },
};

const walletRequest = ({ header }: UserCall, wallet: Wallet) => ({
  isByWallet: true,
  credDetails: walletCredDetails(wallet),
  ...syncFirst(wallet, header),
});

const finishPayment: ActionSource = {
  answer: (call) => {
    const answer = takeCredential.answer(call);
    tellBalance(call, String(call.params.upiRequestId));
    return answer;
  },
};

/** Sends the phone the new balance of its wallet if this payment has changed it. */
function tellBalance({ state, user, setHeader }: UserCall, id: string): void {
  const update = balanceUpdateAfter(id, state, user);
  if (update) {
    setHeader('arpc', update);
  }
}

/** Has the phone ask for the credential. The money moves once that has arrived. */
function askToPay(
  call: UserCall,
  transfer: Transfer,
  request: Partial<Parameters<typeof askForCredential>[1]> = {},
): ActionResponse {
  const { state, user } = call;
  const { payer, payee, amount, order } = transfer;
  const isDue = () => order?.isDue?.() ?? true;
  if (!isDue()) {
    return notDue();
  }
  return askForCredential(call, {
    next: 'KVUPI__SEND_MONEY',
    id: order?.upiRequestId,
    settle: (id) => {
      if (!isDue()) {
        return notDue();
      }
      if (payee.answer === 'DECLINES') {
        return decline(call, declines.byPayee);
      }
      const payment = pay(state, user, id, transfer);
      if (!payment) {
        return decline(call, order ? declines.tooLittleForOrder : declines.tooLittleMoney);
      }
      if (request.isByWallet) {
        autoLoadWallet(state, user);
      }
      return outcomeOf(payment, call.params);
    },
    refuse: () => decline(call, declines.wrongPin),
    ...request,
    credDetails: {
      payerAccount: accountName(payer),
      payeeAddr: payee.vpa,
      payeeName: payee.name,
      note: payee.name === SELF_PAY ? `To ${accountName(payee)}` : undefined,
      txnAmount: (amount / 100).toFixed(2),
      ...request.credDetails,
    },
  });
}

const notDue = () => showMessage('This is not due any more. No money was taken', false);

const outcomeOf = (payment: Payment, params: UserCall['params']): ActionResponse => ({
  actionSuccess: true,
  actionResponseContext:
    payment.status === 'PENDING' ? waitFor(payment) : resultOf(payment, params),
});

/** Returns the transfer that the call asks for, or `undefined` if such a payment can't be made. */
function transferOf({ state, user, params }: UserCall): Transfer | undefined {
  const { selectedBankAccountId, paymentAddress = '', note, mode, upiRequestId } = paramsOf(params);
  const order = orderWithId(state, user, upiRequestId);
  const wallet = walletWithId(user, selectedBankAccountId);
  const payer = accountOf(user, {
    bankAccountUniqueId: wallet?.bankAccountUniqueId ?? selectedBankAccountId,
  });
  const own = order ? undefined : accountOf(user, { bankAccountUniqueId: paymentAddress });
  const payee = own
    ? { ...partyOf(user), ...own.lasting, name: SELF_PAY }
    : // A bill needs an order. Without one, the money would be taken but the bill would stay open.
      (order?.payee ??
      (mode !== 'BILLS' && paymentAddress && payeeOf(state, user.records, mode, paymentAddress)));
  // The price of an order is the server's, whatever amount the phone sends.
  const amount = Math.round(Number(order?.amount ?? params.amount) * 100);
  if (
    !payer ||
    !payee ||
    !canReceive(state, payee) ||
    !(amount > 0) ||
    !isAmountAccepted(amount / 100, mode, paymentAddress)
  ) {
    return undefined;
  }
  const from = (wallet ?? payer).money;
  const to = own?.money ?? order?.to ?? accountAt(state, payee);
  // A credit card can't pay its own bill, and an account can't pay itself when users scan their own
  // code.
  return from === to
    ? undefined
    : {
        payer: { ...partyOf(user), ...payer.lasting, ...(wallet && walletAccount) },
        from,
        payee,
        to,
        amount,
        purposeCode: wallet && '44',
        note,
        order,
      };
}

/**
 * Whether the scanned code or the link allows this amount. The app's own page lets nobody type
 * another one.
 */
function isAmountAccepted(rupees: number, mode: unknown, paymentAddress: string): boolean {
  const terms = readPaymentText(mode, paymentAddress);
  const { least, most } = terms ? acceptedRupees(terms) : { least: 0, most: Infinity };
  return least <= rupees && rupees <= most;
}

const paramsOf = (params: UserCall['params']) => params as Partial<SendMoneyInitParams>;

export const paymentActions: readonly [string, ActionSource][] = [
  ['KVUPI__SEND_MONEY_INIT_V2', startPayment],
  ['KVUPI__SEND_MONEY_INIT', startPayment],
  ['KVUPI__SEND_MONEY', finishPayment],
];
