import type { Action } from '@/network/wire/action';
import type { ActionResponse } from '@/network/wire/answer';
import type { ActionSource } from '../answers/sources.ts';
import { action } from '../builders/action.ts';
import { openPage, runAction, showMessage } from '../builders/answer.ts';
import { bankAccount, openAccount } from '../dataSync/userRecords.ts';
import {
  ACCOUNT_READY_PAGE,
  accountOf,
  ACCOUNTS_PAGE,
  SET_PIN_PAGE,
  titleOf,
} from '../pages/bankAccounts.ts';
import { partyOf } from '../session/users.ts';
import { askForCredential, takeCredential } from './credentials.ts';

const openSetPin: ActionSource = {
  answer: ({ params: { bankAccountUniqueId, requestContext } }) =>
    openPage(SET_PIN_PAGE, {
      requestContext: { ...(requestContext as object), bankAccountUniqueId },
    }),
};

/** Has the NPCI library ask for the new PIN. Its page can also have the bank's OTP sent again. */
const askForPin: ActionSource = {
  answer: (call) => {
    const account = accountOf(call.user, call.params);
    return askForCredential(call, {
      type: 'KVUPI__BANK_ACCOUNT_PIN_MANAGEMENT',
      credDetails: {
        credType: ['setMpin'],
        payeeAddr: partyOf(call.user).vpa,
        payerAccount: account && titleOf(account),
      },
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

const linkAccount: ActionSource = {
  answer: ({ user, state, params: { bankName, bankCode, redirectAction } }) => {
    const { bankAccounts } = user.records;
    const numbers = bankAccounts.map(({ changing }) =>
      Number(changing.bankAccountUniqueId.slice(1)),
    );
    const id = `B${Math.max(0, ...numbers) + 1}`;
    // Somebody who has never used UPI has no UPI PIN at any bank.
    const upiPinSet = bankAccounts.some(({ changing }) => changing.upiPinSet);
    const added = bankAccount(id, String(bankName), String(bankCode), { upiPinSet });
    bankAccounts.push(openAccount(state.bank, partyOf(user), added));
    return upiPinSet
      ? continueSetup(redirectAction, ACCOUNTS_PAGE)
      : openPage(SET_PIN_PAGE, { requestContext: { bankAccountUniqueId: id, redirectAction } });
  },
};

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

/** The actions that link a bank account and set its UPI PIN, so that it can pay. */
export const accountSetupActions: readonly [string, ActionSource][] = [
  ['KVUPI__BANK_ACCOUNT_SET_PIN', openSetPin],
  ['KVUPI__BANK_ACCOUNT_SET_PIN_CARD_INIT', askForPin],
  ['KVUPI__BANK_ACCOUNT_SET_PIN_CARD', takeCredential],
  ['DEV__RESEND_BANK_OTP', { answer: () => ({ actionSuccess: true }) }],
  ['DEV__LINK_ACCOUNT', linkAccount],
];
