import type { Action } from '@/network/wire/action';
import type { ActionResponse } from '@/network/wire/answer';
import type { CredDetails } from '@/network/wire/npci';
import type { ActionSource } from '../answers/sources.ts';
import { action, navigate } from '../builders/action.ts';
import { openPage, runAction, showMessage } from '../builders/answer.ts';
import { bankAccount, openAccount, type BankAccount } from '../dataSync/userRecords.ts';
import type { Bank } from '../ledger/bank.ts';
import { isOldPinRight } from '../ledger/transactions.ts';
import { LINKED_BANK_PAGE } from '../pages/accountSetup.ts';
import {
  ACCOUNT_READY_PAGE,
  accountOf,
  ACCOUNTS_PAGE,
  savingsAt,
  SET_PIN_PAGE,
  titleOf,
} from '../pages/bankAccounts.ts';
import { partyOf, type User } from '../session/users.ts';
import { askForCredential, takeCredential } from './credentials.ts';

const openSetPin: ActionSource = {
  answer: ({ params: { bankAccountUniqueId, requestContext } }) =>
    openPage(SET_PIN_PAGE, {
      requestContext: { ...(requestContext as object), bankAccountUniqueId },
    }),
};

const newPinOf = (user: User, account?: BankAccount): CredDetails => ({
  credType: ['setMpin'],
  payeeAddr: partyOf(user).vpa,
  payerAccount: account && titleOf(account),
});

/** Has the NPCI library ask for the new PIN. Its page can also have the bank's OTP sent again. */
const askForPin: ActionSource = {
  answer: (call) => {
    const account = accountOf(call.user, call.params);
    return askForCredential(call, {
      type: 'KVUPI__BANK_ACCOUNT_PIN_MANAGEMENT',
      credDetails: newPinOf(call.user, account),
      resendOtpAction: action('DEV__RESEND_BANK_OTP'),
      next: 'KVUPI__BANK_ACCOUNT_SET_PIN_CARD',
      refuse: () => showMessage('Your bank didn’t accept this UPI PIN', false),
      settle: () => {
        if (account) {
          account.changing.upiPinSet = true;
        }
        const { bankAccountUniqueId, redirectAction } = call.params;
        return continueSetup(redirectAction, ACCOUNT_READY_PAGE, { bankAccountUniqueId });
      },
    });
  },
};

/**
 * Links an account at the chosen bank. If the user has linked one there already, they are asked
 * first.
 */
const linkAccount: ActionSource = {
  answer: ({ user, state, params }) => {
    const { bankName, bankCode, redirectAction, isAnother } = params;
    const linked = isAnother ? undefined : savingsAt(user, bankCode, true);
    if (linked?.changing.upiPinSet) {
      const requestContext = { bankName, bankCode, redirectAction };
      return runAction(
        navigate(LINKED_BANK_PAGE, { screenType: 'BottomSheet', params: { requestContext } }),
      );
    }
    const account =
      linked ??
      savingsAt(user, bankCode, false) ??
      addAccount(state.bank, user, String(bankName), String(bankCode));
    account.changing.linked = true;
    const { bankAccountUniqueId, upiPinSet } = account.changing;
    return upiPinSet
      ? continueSetup(redirectAction, ACCOUNTS_PAGE)
      : openPage(SET_PIN_PAGE, { requestContext: { bankAccountUniqueId, redirectAction } });
  },
};

function addAccount(bank: Bank, user: User, bankName: string, bankCode: string): BankAccount {
  const { bankAccounts } = user.records;
  const numbers = bankAccounts.map(({ changing }) => Number(changing.bankAccountUniqueId.slice(1)));
  const id = `B${Math.max(0, ...numbers) + 1}`;
  // Somebody who has never used UPI has no UPI PIN at any bank.
  const upiPinSet = bankAccounts.some(({ changing }) => changing.upiPinSet);
  const added = openAccount(
    bank,
    partyOf(user),
    bankAccount(id, bankName, bankCode, { upiPinSet }),
  );
  bankAccounts.push(added);
  return added;
}

/**
 * Continues with the payment that the account was set up for. Without one, opens `page` above home.
 */
function continueSetup(
  redirectAction: unknown,
  page: string,
  requestContext?: Record<string, unknown>,
): ActionResponse {
  return redirectAction
    ? runAction(redirectAction as Action)
    : openPage(page, { mode: 'persist_homepage', requestContext });
}

const FINISH_PIN_CHANGE = 'DEV__FINISH_PIN_CHANGE';

/** Has the NPCI library ask for the old and the new PIN of an account. */
const changePin: ActionSource = {
  answer: (call) => {
    const account = accountOf(call.user, call.params);
    return askForCredential(call, {
      type: 'KVUPI__BANK_ACCOUNT_PIN_MANAGEMENT',
      // With this length, the library also asks for the old PIN.
      credDetails: { ...newPinOf(call.user, account), nMPinLength: '6' },
      next: FINISH_PIN_CHANGE,
      refuse: (id, credBlock) =>
        showMessage(
          isOldPinRight(id, credBlock)
            ? 'Your bank didn’t accept the new UPI PIN'
            : 'Wrong UPI PIN',
          false,
        ),
      settle: () => {
        const { bankAccountUniqueId } = call.params;
        return openPage(ACCOUNT_READY_PAGE, {
          requestContext: { bankAccountUniqueId, isChange: true },
        });
      },
    });
  },
};

/** The actions that link a bank account and set or change its UPI PIN. */
export const accountSetupActions: readonly [string, ActionSource][] = [
  ['KVUPI__BANK_ACCOUNT_SET_PIN', openSetPin],
  ['KVUPI__BANK_ACCOUNT_SET_PIN_CARD_INIT', askForPin],
  ['KVUPI__BANK_ACCOUNT_SET_PIN_CARD', takeCredential],
  ['KVUPI__BANK_ACCOUNT_CHANGE_PIN_INIT', changePin],
  [FINISH_PIN_CHANGE, takeCredential],
  ['DEV__RESEND_BANK_OTP', { answer: () => ({ actionSuccess: true }) }],
  ['DEV__LINK_ACCOUNT', linkAccount],
];
