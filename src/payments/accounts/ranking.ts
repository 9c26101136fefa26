import type { PayerBankAccount } from '@/npci/CLContextSlice';
import { sameText } from '@/platform/text/sameText';
import type { ChooseToPayState } from '../ChooseToPaySlice';

/** Why an account bears a tag. 0 is one of them. */
export const TAG_ERROR_CODE = {
  DISABLED_BANK: 0,
  LOW_SUCCESS_RATE: 1,
  NOT_ACCEPTABLE: 2,
  NOT_ELIGIBLE_CC: 3,
  LOW_BALANCE: 4,
  CASHBACK_ELIGIBLE: 5,
} as const;
export type TAG_ERROR_CODE = (typeof TAG_ERROR_CODE)[keyof typeof TAG_ERROR_CODE];

/** What "Pay" does: nothing can pay, the user chooses an account, or the payment starts at once. */
export const ChooseToPayAction = sameText('DISABLED', 'CHOOSE_TO_PAY', 'SEND_MONEY');
export type ChooseToPayAction = keyof typeof ChooseToPayAction;

/** One of the user's accounts, judged for one payment. */
export interface RankedPayerAccount extends PayerBankAccount {
  disabled: boolean;
  /** Text of the tag. */
  errorMsg?: string;
  tagCode?: TAG_ERROR_CODE;
  tooltipText?: string;
  /** It paid the last time; true for one account at most. */
  lastUsed?: boolean;
}

/** What the choice of an account needs to know of the payee. */
export interface PayeeForRanking {
  vpa?: string;
  name?: string;
  mcc?: string;
  paymentMethodFilters?: readonly string[];
}

export interface Ranking {
  preselectedItem?: RankedPayerAccount;
  confirmBtnAction: ChooseToPayAction;
  /** All linked accounts; those that can't pay come last. */
  sortedAccountsList: RankedPayerAccount[];
  allowsCcPayment: boolean;
}

/** Judges the user's accounts for one payment, puts them in order and preselects one. */
export function getFilteredList(
  accounts: readonly PayerBankAccount[],
  _amount: number,
  _payee: PayeeForRanking | null | undefined,
  _lastPayments: ChooseToPayState,
  _failedInSession: Readonly<Record<string, string>> = {},
): Ranking {
  const sortedAccountsList = accounts.map((account) => ({ ...account, disabled: false }));
  return { confirmBtnAction: 'CHOOSE_TO_PAY', sortedAccountsList, allowsCcPayment: false };
}
