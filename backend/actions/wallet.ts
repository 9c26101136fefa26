import type { ActionResponse } from '@/network/wire/answer';
import type { CredDetails } from '@/network/wire/npci';
import type { ActionSource } from '../answers/sources.ts';
import { action, navigate } from '../builders/action.ts';
import { openPage, showMessage } from '../builders/answer.ts';
import { rupees } from '../builders/rupees.ts';
import { accountName, WALLET_NAME } from '../ledger/parties.ts';
import { pay, type Transfer } from '../ledger/pay.ts';
import { transferIntoWallet, transferBackToBank, roomInWallet } from '../ledger/topUps.ts';
import {
  walletCredDetails,
  isBound,
  syncFirst,
  balanceUpdate,
  walletOf,
  type AutoLoad,
  type Wallet,
} from '../ledger/wallets.ts';
import { accountOf, ACCOUNTS_PAGE, SELECT_BANK_PAGE, titleOf } from '../pages/bankAccounts.ts';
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

/** A wallet is loaded from a bank account, so users without one link an account first. */
const openOnboarding: ActionSource = {
  answer: ({ user }) =>
    user.records.bankAccounts.length > 0
      ? openPage(ONBOARDING_PAGE)
      : openPage(SELECT_BANK_PAGE, {
          requestContext: { redirectAction: navigate(ONBOARDING_PAGE) },
        }),
};

/** Loads money into the wallet. A phone that has no wallet yet creates it first. */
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
    const transfer = transferIntoWallet(user, wallet, amount);
    if (!transfer || !(amount > 0)) {
      return { actionSuccess: false };
    }
    if (amount > roomInWallet(user)) {
      return tooMuch(user);
    }
    const { mobileNumber } = user;
    const { bankAccountUniqueId: accountRef } = wallet;
    return askForCredential(call, {
      next: 'KVUPI__SEND_MONEY',
      credDetails: { ...credDetailsOf(transfer), note: `To add money to ${WALLET_NAME}` },
      ...(isOnPhone
        ? syncFirst(wallet, header)
        : {
            type: 'CLIENT_REGISTER_CL_CREATE_TOPUP_ACTION',
            library: { purposeCode: '41', mobileNumber, accountRef, xmlPayload: NEW_KEYS },
          }),
      settle: (id) => {
        // The wallet may have got money since the user started to load it.
        if (amount > roomInWallet(user)) {
          return tooMuch(user);
        }
        const payment = pay(state, user, id, { ...transfer, purposeCode: isOnPhone ? '42' : '41' });
        if (!payment) {
          return showMessage('There is less in your bank account', false);
        }
        Object.assign(wallet, { isOpen: true, returnedBy: undefined });
        if (params.autoLoadEnabled === true) {
          turnOnAutoLoad(user, params);
        }
        return { actionSuccess: true, actionResponseContext: resultOf(payment) };
      },
    });
  },
};

const tooMuch = (user: User) =>
  showMessage(`You can add up to ${rupees.format(roomInWallet(user) / 100)}`, false);

/** Users may write "1,000". */
const toPaise = (amount: unknown) => Math.round(Number(String(amount).replaceAll(',', '')) * 100);

/**
 * Closes the wallet. The remaining money goes back to the bank account once, and then the phone
 * removes the wallet.
 */
const startClosing: ActionSource = {
  answer: (call) => {
    const { state, user, header } = call;
    const { wallet } = user.records;
    const transfer = wallet && transferBackToBank(user, wallet);
    if (!transfer) {
      return { actionSuccess: false };
    }
    return askForCredential(call, {
      next: CLOSE,
      isByWallet: true,
      type: 'KVUPI_LITE_DEREGISTER_CRED_BLOCK',
      ...syncFirst(wallet, header),
      credDetails: { ...credDetailsOf(transfer), ...walletCredDetails(wallet) },
      settle: (id) => {
        // The wallet may have made payments since the closing was started.
        const amount = wallet.money.balance;
        if (amount > 0) {
          pay(state, user, id, { ...transfer, amount, purposeCode: '43' });
          wallet.returnedBy = id;
        }
        wallet.isOpen = false;
        user.records.autoLoad = { ...user.records.autoLoad, state: 'OFF' };
        return { actionSuccess: true };
      },
    });
  },
};

/** The NPCI library accepts each balance update only once, so a repeated call gets a new one. */
const finishClosing: ActionSource = {
  answer: (call) => {
    const { wallet } = call.user.records;
    const answer = takeCredential.answer(call);
    return wallet && answer.actionSuccess ? releaseWallet(wallet) : answer;
  },
};

function releaseWallet(wallet: Wallet): ActionResponse {
  const params = { mode: 'persist_homepage' };
  return {
    actionSuccess: true,
    actionResponseContext: {
      type: 'CLIENT_DEREGISTER_LITE_CL_ACTION',
      clLibraryAction: { params: { arpc: balanceUpdate(wallet) } },
      postExecuteAction: wallet.returnedBy
        ? openReceipt(wallet.returnedBy, 'TRANSACTION', params)
        : navigate(ACCOUNTS_PAGE, { params }),
    },
  };
}

const credDetailsOf = ({ payer, payee, amount }: Transfer): CredDetails => ({
  payerAccount: accountName(payer),
  payeeAddr: payee.vpa,
  payeeName: payee.name,
  txnAmount: (amount / 100).toFixed(2),
});

/** A request for the PIN of the account that the wallet belongs to. No money moves. */
function changeOf(user: User, note: string): CredDetails {
  const { bankAccountUniqueId } = user.records.wallet ?? {};
  const account = accountOf(user, { bankAccountUniqueId });
  return {
    payerAccount: account && titleOf(account),
    payeeName: WALLET_NAME,
    note,
  };
}

const sync: ActionSource = {
  answer: ({ user: { records } }) =>
    instructLibrary('UPI_LITE_CLIENT_INIT_SYNC', {
      arpc: records.wallet && balanceUpdate(records.wallet),
    }),
};

const startRotation: ActionSource = {
  answer: (call) =>
    askForCredential(call, {
      type: 'UPI_LITE_KEYS_ROTATION_INIT',
      next: ROTATE,
      credDetails: { ...changeOf(call.user, `To renew ${WALLET_NAME}`), txnAmount: '0.00' },
      settle: () => instructLibrary('UPI_LITE_KEYS_ROTATION', { xmlPayload: NEW_KEYS }),
    }),
};

/**
 * Saves when and with how much the wallet is to load itself, and returns to the page where the user
 * was.
 */
const chooseAutoLoad: ActionSource = {
  answer: ({ user, params: { formData, from, amount } }) => {
    const { autoLoad } = (formData ?? {}) as { autoLoad?: { trigger?: string; load?: string } };
    if (user.records.autoLoad.state === 'OFF') {
      saveAutoLoadAmounts(user, autoLoad?.trigger, autoLoad?.load);
    }
    const asking = [ONBOARDING_PAGE, ADD_MONEY_PAGE].find((page) => page === from);
    return openPage(asking ?? MANAGEMENT_PAGE, {
      requestContext: { amount, autoLoadEnabled: true },
    });
  },
};

/** Invalid amounts are ignored: the amounts that were chosen before remain. */
function saveAutoLoadAmounts({ records }: User, trigger: unknown, load: unknown): void {
  const [paise, amount] = [toPaise(trigger), toPaise(load)];
  if (paise >= 0 && amount > 0) {
    records.autoLoad = { ...records.autoLoad, trigger: paise, amount };
  }
}

function turnOnAutoLoad(user: User, params: Record<string, unknown>): void {
  saveAutoLoadAmounts(user, params.triggerAmount, params.topUpAmount);
  user.records.autoLoad = { ...user.records.autoLoad, state: 'ACTIVE', since: Date.now() };
}

/**
 * Every change of the auto-load needs the UPI PIN, and ends on the management page of the wallet.
 */
const changeAutoLoad = (verb: string, change: (call: UserCall) => void): ActionSource => ({
  answer: (call) =>
    askForCredential(call, {
      next: CHANGE_AUTO_LOAD,
      credDetails: {
        ...changeOf(call.user, `To ${verb} the auto-load of ${WALLET_NAME}`),
        credType: ['mandate'],
      },
      settle: () => {
        change(call);
        return openPage(MANAGEMENT_PAGE);
      },
    }),
});

/** An auto-load that has been turned off in the meantime can't be paused or resumed. */
const setAutoLoadState = (verb: string, state: AutoLoad['state']) =>
  changeAutoLoad(verb, ({ user: { records } }) => {
    if (records.autoLoad.state !== 'OFF') {
      records.autoLoad = { ...records.autoLoad, state };
    }
  });

/** Tells the phone the balance that the bank has for the wallet. */
const refreshBalance: ActionSource = {
  answer: (call) => {
    tellBalance(call);
    return showMessage('Your balance is up to date');
  },
};

/**
 * Connects a phone that has lost its wallet with that wallet again. Then the phone gets the
 * balance.
 */
const startReactivation: ActionSource = {
  answer: (call) =>
    call.user.records.wallet?.isOpen
      ? askForCredential(call, {
          type: 'CLIENT_CREATE_REGISTER_LITE_CRED_BLOCK_FOR_MANUAL_REACTIVATION',
          next: REACTIVATE,
          credDetails: {
            ...changeOf(call.user, `To reactivate ${WALLET_NAME}`),
            txnAmount: '0.00',
          },
          settle: () => reconnectWallet(call),
        })
      : { actionSuccess: false },
};

const reconnectWallet = ({ user: { mobileNumber, records } }: UserCall): ActionResponse => ({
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
    setHeader('arpc', balanceUpdate(wallet));
  }
}

/**
 * The app passes the parameters of this action on to the NPCI library, but never runs the action.
 */
function instructLibrary(
  type: 'UPI_LITE_CLIENT_INIT_SYNC' | 'UPI_LITE_KEYS_ROTATION',
  params: Record<string, unknown>,
): ActionResponse {
  return {
    actionSuccess: true,
    actionResponseContext: { type, action: action(type, { params }) },
  };
}

/**
 * The actions that create, load, synchronise and close a UPI Lite wallet. Paying with it is a
 * payment like any other.
 */
export const walletActions: readonly [string, ActionSource][] = [
  ['KVUPI__UPI_LITE_ADD_MONEY_INIT', addMoney],
  ['KVUPI__UPI_LITE_DEREGISTRATION', startClosing],
  [CLOSE, finishClosing],
  ['KVUPI__CLIENT_INIT_SYNC_CL_ACTION', sync],
  ['KVUPI__LITE_ROTATE_KEYS_INIT_ACTION', startRotation],
  [ROTATE, takeCredential],
  ['DEV__REFRESH_LITE', refreshBalance],
  ['KVUPI__UPI_LITE_MANUAL_REACTIVATION', startReactivation],
  [REACTIVATE, takeCredential],
  ['DEV__LITE_BOUND', finishReactivation],
  ['KVUPI__LITE_ELIGIBLE_BANKS_CHECK', openOnboarding],
  ['DEV__CHOOSE_AUTO_LOAD', chooseAutoLoad],
  [
    'KVUPI__LITE_AUTOLOAD_CREATE_INIT',
    changeAutoLoad('turn on', ({ user, params }) =>
      turnOnAutoLoad(user, { ...(params.requestContext as object) }),
    ),
  ],
  ['KVUPI__LITE_AUTOLOAD_PAUSE_INIT', setAutoLoadState('pause', 'PAUSED')],
  ['KVUPI__LITE_AUTOLOAD_UNPAUSE_INIT', setAutoLoadState('resume', 'ACTIVE')],
  ['KVUPI__LITE_AUTOLOAD_CANCEL_INIT', setAutoLoadState('turn off', 'OFF')],
  [CHANGE_AUTO_LOAD, takeCredential],
];
