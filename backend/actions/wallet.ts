import type { ActionResponse } from '@/network/wire/answer';
import type { CredDetails } from '@/network/wire/npci';
import type { ActionSource } from '../answers/sources.ts';
import { action, navigate } from '../builders/action.ts';
import { showMessage } from '../builders/answer.ts';
import { pay, type Order } from '../ledger/pay.ts';
import { consentOf, syncFirst, updateOf, walletOf, type Wallet } from '../ledger/wallets.ts';
import { accountOf, ACCOUNTS_PAGE } from '../pages/bankAccounts.ts';
import { openReceipt, resultOf } from '../pages/receipt.ts';
import { partyOf, type User } from '../session/users.ts';
import { askForCredential, takeCredential } from './credentials.ts';

const CLOSE = 'KVUPI__UPI_LITE_DEREGISTRATION_CRED_BLOCK';
const ROTATE = 'KVUPI__LITE_ROTATE_KEYS_ACTION';
const NEW_KEYS = '<lite/>';

/** Loads the wallet; a phone that has none makes it first. */
const addMoney: ActionSource = {
  answer: (call) => {
    const { state, user, params, header } = call;
    const amount = Math.round(Number(params.amount) * 100);
    const wallet = walletOf(state.bank, user);
    const isBound = header('x-is-upi-lite-bound') === 'true';
    const chosen = accountOf(user, params);
    if (chosen && !isBound) {
      wallet.bankAccountUniqueId = chosen.lasting.bankAccountUniqueId;
    }
    const order = loading(user, wallet, amount);
    if (!order || !(amount > 0)) {
      return { actionSuccess: false };
    }
    const { mobileNumber } = user;
    const { bankAccountUniqueId: accountRef } = wallet;
    return askForCredential(call, {
      next: 'KVUPI__SEND_MONEY',
      credDetails: paymentOf(order),
      ...(isBound
        ? syncFirst(wallet, header)
        : {
            type: 'CLIENT_REGISTER_CL_CREATE_TOPUP_ACTION',
            library: { purposeCode: '41', mobileNumber, accountRef, xmlPayload: NEW_KEYS },
          }),
      settle: (id) => {
        const payment = pay(state, user, id, { ...order, purposeCode: isBound ? '42' : '41' });
        if (!payment) {
          return showMessage('There is less in your bank account', false);
        }
        Object.assign(wallet, { isOpen: true, returnedBy: undefined });
        return { actionSuccess: true, actionResponseContext: resultOf(payment) };
      },
      refuse: () => showMessage('Wrong UPI PIN', false),
    });
  },
};

/** What is left goes back to the bank, once; then the phone gives the wallet up. */
const startClosing: ActionSource = {
  answer: (call) => {
    const { state, user, header } = call;
    const { wallet } = user.records;
    const order = wallet && returning(user, wallet);
    if (!order) {
      return { actionSuccess: false };
    }
    return askForCredential(call, {
      next: CLOSE,
      isByWallet: true,
      type: 'KVUPI_LITE_DEREGISTER_CRED_BLOCK',
      ...syncFirst(wallet, header),
      credDetails: { ...paymentOf(order), ...consentOf(wallet) },
      settle: (id) => {
        // The wallet may have paid since then.
        const amount = wallet.money.balance;
        if (amount > 0) {
          pay(state, user, id, { ...order, amount, purposeCode: '43' });
          wallet.returnedBy = id;
        }
        wallet.isOpen = false;
        return { actionSuccess: true };
      },
    });
  },
};

/** However often it is asked, the phone gets an update that its library still takes. */
const finishClosing: ActionSource = {
  answer: (call) => {
    const { wallet } = call.user.records;
    const answer = takeCredential.answer(call);
    return wallet && answer.actionSuccess ? giveUp(wallet) : answer;
  },
};

function giveUp(wallet: Wallet): ActionResponse {
  const params = { mode: 'persist_homepage' };
  return {
    actionSuccess: true,
    actionResponseContext: {
      type: 'CLIENT_DEREGISTER_LITE_CL_ACTION',
      clLibraryAction: { params: { arpc: updateOf(wallet) } },
      postExecuteAction: wallet.returnedBy
        ? openReceipt(wallet.returnedBy, 'TRANSACTION', params)
        : navigate(ACCOUNTS_PAGE, { params }),
    },
  };
}

/** The way of the money from the user's bank account into the wallet; nothing without an account. */
function loading(user: User, wallet: Wallet, amount: number): Order | undefined {
  const account = accountOf(user, { bankAccountUniqueId: wallet.bankAccountUniqueId });
  const payer = account && { ...partyOf(user), ...account.lasting };
  return (
    payer && {
      payer,
      from: account.money,
      payee: { ...payer, name: 'UPI Lite', bankName: 'UPI Lite' },
      to: wallet.money,
      amount,
    }
  );
}

/** The way back, for all that is left. */
function returning(user: User, wallet: Wallet): Order | undefined {
  const way = loading(user, wallet, wallet.money.balance);
  return (
    way && {
      payer: way.payee,
      from: way.to,
      payee: { ...way.payer, name: way.payer.bankName ?? '' },
      to: way.from,
      amount: way.amount,
    }
  );
}

const paymentOf = ({ payee, amount }: Order): CredDetails => ({
  payeeAddr: payee.vpa,
  payeeName: payee.name.toUpperCase(),
  txnAmount: (amount / 100).toFixed(2),
});

const sync: ActionSource = {
  answer: ({ user: { records } }) =>
    tell('UPI_LITE_CLIENT_INIT_SYNC', { arpc: records.wallet && updateOf(records.wallet) }),
};

const startRotation: ActionSource = {
  answer: (call) =>
    askForCredential(call, {
      type: 'UPI_LITE_KEYS_ROTATION_INIT',
      next: ROTATE,
      credDetails: { payeeName: 'UPI LITE', txnAmount: '0.00' },
      settle: () => tell('UPI_LITE_KEYS_ROTATION', { xmlPayload: NEW_KEYS }),
    }),
};

/** What the phone's library needs stands in the parameters of an action that is never run. */
function tell(
  type: 'UPI_LITE_CLIENT_INIT_SYNC' | 'UPI_LITE_KEYS_ROTATION',
  params: Record<string, unknown>,
): ActionResponse {
  return {
    actionSuccess: true,
    actionResponseContext: { type, action: action(type, { params }) },
  };
}

/** The life of a UPI Lite wallet. What it pays is a payment like any other. */
export const walletActions: readonly [string, ActionSource][] = [
  ['KVUPI__UPI_LITE_ADD_MONEY_INIT', addMoney],
  ['KVUPI__UPI_LITE_DEREGISTRATION', startClosing],
  [CLOSE, finishClosing],
  ['KVUPI__CLIENT_INIT_SYNC_CL_ACTION', sync],
  ['KVUPI__LITE_ROTATE_KEYS_INIT_ACTION', startRotation],
  [ROTATE, takeCredential],
];
