import type { ActionResponse } from '@/network/wire/answer';
import type { SendMoneyInitParams } from '@/network/wire/payment';
import type { ActionSource } from '../answers/sources.ts';
import { runAction, showMessage } from '../builders/answer.ts';
import { acceptedRupees, readPaymentText } from '../codes/paymentText.ts';
import { payeeOf } from '../dataSync/payees.ts';
import type { Payment } from '../ledger/createLedger.ts';
import { accountName, SELF_PAY, WALLET_NAME } from '../ledger/parties.ts';
import { accountAt, pay, type Transfer } from '../ledger/pay.ts';
import { loadByItself } from '../ledger/topUps.ts';
import { consentOf, syncFirst, updateAfter, walletWithId, type Wallet } from '../ledger/wallets.ts';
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
      // Its answer was lost, and the user has begun anew.
      tellBalance(call, paid.upiRequestId);
      return runAction(openNewReceipt(paid, { mode: 'persist_homepage' }));
    }
    const wallet = walletWithId(call.user, call.params.selectedBankAccountId);
    return transfer
      ? askToPay(call, transfer, wallet && byWallet(call, wallet))
      : showMessage('This payment can’t be made. No money was taken', false);
  },
};

const byWallet = ({ header }: UserCall, wallet: Wallet) => ({
  isByWallet: true,
  credDetails: consentOf(wallet),
  ...syncFirst(wallet, header),
});

const finishPayment: ActionSource = {
  answer: (call) => {
    const answer = takeCredential.answer(call);
    tellBalance(call, String(call.params.upiRequestId));
    return answer;
  },
};

/** The phone hears what is in its wallet where this payment has changed that. */
function tellBalance({ state, user, setHeader }: UserCall, id: string): void {
  const update = updateAfter(id, state, user);
  if (update) {
    setHeader('arpc', update);
  }
}

/** Has the phone ask for the credential that moves the money. */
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
        loadByItself(state, user);
      }
      return outcomeOf(payment, call.params);
    },
    refuse: () => decline(call, declines.wrongPin),
    ...request,
    credDetails: {
      payerAccount: accountName(payer),
      payeeAddr: payee.vpa,
      payeeName: payee.name.toUpperCase(),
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

/** The way of the money that is to be paid, or nothing if such a payment can't be made. */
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
    : // A bill without its order would be paid and yet stay open.
      (order?.payee ?? (mode !== 'BILLS' && paymentAddress && payeeOf(mode, paymentAddress)));
  // What an order costs is no matter of the phone's.
  const amount = Math.round(Number(order?.amount ?? params.amount) * 100);
  if (!payer || !payee || !(amount > 0) || !keepsToTerms(amount / 100, mode, paymentAddress)) {
    return undefined;
  }
  const from = (wallet ?? payer).money;
  const to = own?.money ?? order?.to ?? accountAt(state, payee);
  // A credit card can't pay its own bill, nor an account itself by its user's code.
  return from === to
    ? undefined
    : {
        payer: { ...partyOf(user), ...payer.lasting, ...(wallet && { bankName: WALLET_NAME }) },
        from,
        payee,
        to,
        amount,
        purposeCode: wallet && '44',
        note,
        order,
      };
}

/** Whether the payee accepts this amount. The app's own page lets nobody type another one. */
function keepsToTerms(rupees: number, mode: unknown, paymentAddress: string): boolean {
  const terms = readPaymentText(mode, paymentAddress);
  const { least, most } = terms ? acceptedRupees(terms) : { least: 0, most: Infinity };
  return least <= rupees && rupees <= most;
}

const paramsOf = (params: UserCall['params']) => params as Partial<SendMoneyInitParams>;

/** Payments of money, from the amount page to their end. */
export const paymentActions: readonly [string, ActionSource][] = [
  ['KVUPI__SEND_MONEY_INIT_V2', startPayment],
  ['KVUPI__SEND_MONEY_INIT', startPayment],
  ['KVUPI__SEND_MONEY', finishPayment],
];
