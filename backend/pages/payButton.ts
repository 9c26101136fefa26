import type { Action } from '@/network/wire/action';
import type { ButtonValue } from '@/network/wire/value';
import { navigate } from '../builders/action.ts';
import { button } from '../builders/widgets.ts';
import type { User } from '../session/users.ts';
import { hasBankAccount, SELECT_BANK_PAGE } from './bankAccounts.ts';
import { activateUPI } from './onboarding.ts';

/** A button that starts a payment. Users who can't pay yet get a button for the missing step. */
export function payButton(user: User, title: string, pay: Action, options?: ButtonValue) {
  if (!user.isUPISessionActive) {
    return button('Activate UPI', activateUPI, options);
  }
  return hasBankAccount(user)
    ? button(title, pay, options)
    : button('Link a bank account', navigate(SELECT_BANK_PAGE), options);
}
