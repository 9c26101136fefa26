import type { ActionResponse } from '@/network/wire/answer';
import type { CredDetails } from '@/network/wire/npci';
import type { ActionSource } from '../answers/sources.ts';
import { action, navigate } from '../builders/action.ts';
import { openPage, showMessage } from '../builders/answer.ts';
import { rupees } from '../builders/rupees.ts';
import { accountName, WALLET_NAME } from '../ledger/parties.ts';
import { pay, type Transfer } from '../ledger/pay.ts';
import { loading, returning, roomIn } from '../ledger/topUps.ts';
import {
  consentOf,
  isBound,
  syncFirst,
  updateOf,
  walletOf,
  type AutoLoad,
  type Wallet,
} from '../ledger/wallets.ts';
import { accountOf, ACCOUNTS_PAGE, SELECT_BANK_PAGE } from '../pages/bankAccounts.ts';
import { openReceipt, resultOf } from '../pages/receipt.ts';
import { ONBOARDING_PAGE } from '../pages/upiLite.ts';
import { ADD_MONEY_PAGE, MANAGEMENT_PAGE } from '../pages/walletCards.ts';
import type { User } from '../session/users.ts';
import { askForCredential, takeCredential, type UserCall } from './credentials.ts';

const CLOSE = 'KVUPI__UPI_LITE_DEREGISTRATION_CRED_BLOCK';
const ROTATE = 'KVUPI__LITE_ROTATE_KEYS_ACTION';
const REACTIVATE = 'DEV__REACTIVATE_LITE';
const CHANGE_AUTO_LOAD = 'DEV__CHANGE_AUTO_LOAD';
const NEW_KEYS = '<lite/>';

/** Without a bank account there is nothing to load a wallet from: the user links one first. */
const findBanks: ActionSource = {
  answer: ({ user }) =>
    user.records.bankAccounts.length > 0
      ? openPage(ONBOARDING_PAGE)
      : openPage(SELECT_BANK_PAGE, {
          requestContext: { redirectAction: navigate(ONBOARDING_PAGE) },
        }),
};

/** Loads the wallet; a phone that has none makes it first. */
const addMoney: ActionSource = {
  answer: (call) => {
    const { state, user, params, header } = call;
    const amount = toPaise(params.amount);
    const wallet = walletOf(state.bank, user);
    const isOnPhone = isBound(header);
    const chosen = accountOf(user, params);
    if (chosen && !isOnPhone) {
      wallet.bankAccountUniqueId = chosen.lasting.bankAccountUniqueId;
    }
    const order = loading(user, wallet, amount);
    if (!order || !(amount > 0)) {
      return { actionSuccess: false };
    }
    if (amount > roomIn(user)) {
      return tooMuch(user);
    }
    const { mobileNumber } = user;
    const { bankAccountUniqueId: accountRef } = wallet;
    return askForCredential(call, {
      next: 'KVUPI__SEND_MONEY',
      credDetails: paymentOf(order),
      ...(isOnPhone
        ? syncFirst(wallet, header)
        : {
            type: 'CLIENT_REGISTER_CL_CREATE_TOPUP_ACTION',
            library: { purposeCode: '41', mobileNumber, accountRef, xmlPayload: NEW_KEYS },
          }),
      settle: (id) => {
        // More may have come since then.
        if (amount > roomIn(user)) {
          return tooMuch(user);
        }
        const payment = pay(state, user, id, { ...order, purposeCode: isOnPhone ? '42' : '41' });
        if (!payment) {
          return showMessage('There is less in your bank account', false);
        }
        Object.assign(wallet, { isOpen: true, returnedBy: undefined });
        if (params.autoLoadEnabled === true) {
          turnOn(user, params);
        }
        return { actionSuccess: true, actionResponseContext: resultOf(payment) };
      },
    });
  },
};

const tooMuch = (user: User) =>
  showMessage(`You can add up to ${rupees.format(roomIn(user) / 100)}`, false);

/** People write "1,000". */
const toPaise = (amount: unknown) => Math.round(Number(String(amount).replaceAll(',', '')) * 100);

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
        user.records.autoLoad = { ...user.records.autoLoad, state: 'OFF' };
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

const paymentOf = ({ payer, payee, amount }: Transfer): CredDetails => ({
  payerAccount: accountName(payer),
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
      credDetails: { payeeName: WALLET_NAME.toUpperCase(), txnAmount: '0.00' },
      settle: () => tell('UPI_LITE_KEYS_ROTATION', { xmlPayload: NEW_KEYS }),
    }),
};

/** Notes when the wallet is to load itself, and leads back to the page that asks for that. */
const chooseAutoLoad: ActionSource = {
  answer: ({ user, params: { formData, from, amount } }) => {
    const { autoLoad } = (formData ?? {}) as { autoLoad?: { trigger?: string; load?: string } };
    if (user.records.autoLoad.state === 'OFF') {
      noteAmounts(user, autoLoad?.trigger, autoLoad?.load);
    }
    const asking = [ONBOARDING_PAGE, ADD_MONEY_PAGE].find((page) => page === from);
    return openPage(asking ?? MANAGEMENT_PAGE, {
      requestContext: { amount, autoLoadEnabled: true },
    });
  },
};

/** Amounts that are none leave those that were chosen before. */
function noteAmounts({ records }: User, trigger: unknown, load: unknown): void {
  const [paise, amount] = [toPaise(trigger), toPaise(load)];
  if (paise >= 0 && amount > 0) {
    records.autoLoad = { ...records.autoLoad, trigger: paise, amount };
  }
}

function turnOn(user: User, params: Record<string, unknown>): void {
  noteAmounts(user, params.triggerAmount, params.topUpAmount);
  user.records.autoLoad = { ...user.records.autoLoad, state: 'ACTIVE', since: Date.now() };
}

/** Each change of the auto-load takes the UPI PIN, and shows on the page of the wallet. */
const changeAutoLoad = (change: (call: UserCall) => void): ActionSource => ({
  answer: (call) =>
    askForCredential(call, {
      next: CHANGE_AUTO_LOAD,
      credDetails: { credType: ['mandate'], payeeName: WALLET_NAME.toUpperCase() },
      settle: () => {
        change(call);
        return openPage(MANAGEMENT_PAGE);
      },
    }),
});

/** Nobody resumes what has been turned off meanwhile. */
const become = (state: AutoLoad['state']) =>
  changeAutoLoad(({ user: { records } }) => {
    if (records.autoLoad.state !== 'OFF') {
      records.autoLoad = { ...records.autoLoad, state };
    }
  });

/** Tells the phone what the bank holds. */
const refresh: ActionSource = {
  answer: (call) => {
    tellBalance(call);
    return showMessage('Your balance is up to date');
  },
};

/** Gives a phone that has lost its wallet a new hold on it, and then its balance. */
const startReactivation: ActionSource = {
  answer: (call) =>
    call.user.records.wallet?.isOpen
      ? askForCredential(call, {
          type: 'CLIENT_CREATE_REGISTER_LITE_CRED_BLOCK_FOR_MANUAL_REACTIVATION',
          next: REACTIVATE,
          credDetails: { payeeName: WALLET_NAME.toUpperCase(), txnAmount: '0.00' },
          settle: () => bindAgain(call),
        })
      : { actionSuccess: false },
};

const bindAgain = ({ user: { mobileNumber, records } }: UserCall): ActionResponse => ({
  actionSuccess: true,
  actionResponseContext: {
    type: 'CLIENT_BIND_CL_FOR_LITE_REACTIVATION_AND_UPDATE_BALANCE',
    clLibraryAction: {
      params: {
        mobileNumber,
        accountRef: records.wallet?.bankAccountUniqueId,
        xmlPayload: NEW_KEYS,
      },
    },
    postExecuteAction: action('DEV__LITE_BOUND'),
  },
});

const finishReactivation: ActionSource = {
  answer: (call) => {
    tellBalance(call);
    return { actionSuccess: true };
  },
};

function tellBalance({ user, setHeader }: UserCall): void {
  const { wallet } = user.records;
  if (wallet) {
    setHeader('arpc', updateOf(wallet));
  }
}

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
  ['DEV__REFRESH_LITE', refresh],
  ['KVUPI__UPI_LITE_MANUAL_REACTIVATION', startReactivation],
  [REACTIVATE, takeCredential],
  ['DEV__LITE_BOUND', finishReactivation],
  ['KVUPI__LITE_ELIGIBLE_BANKS_CHECK', findBanks],
  ['DEV__CHOOSE_AUTO_LOAD', chooseAutoLoad],
  [
    'KVUPI__LITE_AUTOLOAD_CREATE_INIT',
    changeAutoLoad(({ user, params }) => turnOn(user, { ...(params.requestContext as object) })),
  ],
  ['KVUPI__LITE_AUTOLOAD_PAUSE_INIT', become('PAUSED')],
  ['KVUPI__LITE_AUTOLOAD_UNPAUSE_INIT', become('ACTIVE')],
  ['KVUPI__LITE_AUTOLOAD_CANCEL_INIT', become('OFF')],
  [CHANGE_AUTO_LOAD, takeCredential],
];
