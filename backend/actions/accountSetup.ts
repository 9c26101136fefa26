import type { Action } from '@/network/wire/action';
import type { ActionResponse } from '@/network/wire/answer';
import type { ActionSource } from '../answers/sources.ts';
import { action } from '../builders/action.ts';
import { openPage, runAction } from '../builders/answer.ts';
import { bankAccount, openAccount } from '../dataSync/userRecords.ts';
import { accountOf, ACCOUNTS_PAGE, SET_PIN_PAGE } from '../pages/bankAccounts.ts';
import { partyOf } from '../session/users.ts';
import { askForCredential, takeCredential } from './credentials.ts';

const openSetPin: ActionSource = {
  answer: ({ params: { bankAccountUniqueId, requestContext } }) =>
    openPage(SET_PIN_PAGE, {
      requestContext: { ...(requestContext as object), bankAccountUniqueId },
    }),
};

/** The phone's library asks for the new PIN, and may have the bank's OTP sent again. */
const askForPin: ActionSource = {
  answer: (call) =>
    askForCredential(call, {
      type: 'KVUPI__BANK_ACCOUNT_PIN_MANAGEMENT',
      credDetails: { credType: ['setMpin'], payeeAddr: partyOf(call.user).vpa },
      resendOtpAction: action('DEV__RESEND_BANK_OTP'),
      next: 'KVUPI__BANK_ACCOUNT_SET_PIN_CARD',
      settle: () => {
        const account = accountOf(call.user, call.params);
        if (account) {
          account.changing.upiPinSet = true;
        }
        return goOn(call.params.redirectAction);
      },
    }),
};

const linkAccount: ActionSource = {
  answer: ({ user, state, params: { bankName, bankCode, redirectAction } }) => {
    const { bankAccounts } = user.records;
    const numbers = bankAccounts.map(({ changing }) =>
      Number(changing.bankAccountUniqueId.slice(1)),
    );
    const id = `B${Math.max(0, ...numbers) + 1}`;
    const added = bankAccount(id, String(bankName), String(bankCode));
    bankAccounts.push(openAccount(state.bank, partyOf(user), added));
    return goOn(redirectAction);
  },
};

/** Back to the payment that the account is for, if it is for one. */
function goOn(redirectAction: unknown): ActionResponse {
  return redirectAction ? runAction(redirectAction as Action) : openPage(ACCOUNTS_PAGE);
}

/** How an account becomes one that can pay. */
export const accountSetupActions: readonly [string, ActionSource][] = [
  ['KVUPI__BANK_ACCOUNT_SET_PIN', openSetPin],
  ['KVUPI__BANK_ACCOUNT_SET_PIN_CARD_INIT', askForPin],
  ['KVUPI__BANK_ACCOUNT_SET_PIN_CARD', takeCredential],
  ['DEV__RESEND_BANK_OTP', { answer: () => ({ actionSuccess: true }) }],
  ['DEV__LINK_ACCOUNT', linkAccount],
];
