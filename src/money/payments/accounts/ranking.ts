import type { PayerAccountDynamicEntry } from '@/money/accounts/PayerAccountDynamicEntry';
import type { PayerAccountStaticEntry } from '@/money/accounts/PayerAccountStaticEntry';
import type { PaymentMethodFilter } from '@/network/wire/payment';
import type { PayerBankAccount } from '@/npci/CLContextSlice';
import { isRecord, listOf, ownEntry, textOf } from '@/platform/json';
import {
  EligibilityTagErrorMsg as tags,
  type CashbackEligibilityConfig,
} from '@/platform/remoteConfig/defaults';
import {
  fetchAxisCashbackEligibilityConfig,
  fetchBankELigibilityByStatus,
  fetchEligibilityErrorMsg,
  fetchMaximumAmountAllowedConfig,
  fetchUpswingCashbackEligibilityConfig,
} from '@/platform/remoteConfig/getters';
import { P2P_MCC } from '@/platform/remoteConfig/merchantCategory';
import type { ChooseToPayState } from '../ChooseToPaySlice';

/** Why an account has a tag. Don't test for truth: 0 is a reason too. */
export const TAG_ERROR_CODE = {
  DISABLED_BANK: 0,
  LOW_SUCCESS_RATE: 1,
  NOT_ACCEPTABLE: 2,
  NOT_ELIGIBLE_CC: 3,
  LOW_BALANCE: 4,
  CASHBACK_ELIGIBLE: 5,
} as const;
export type TAG_ERROR_CODE = (typeof TAG_ERROR_CODE)[keyof typeof TAG_ERROR_CODE];

/** Whether "Pay" is disabled because no account can pay, asks for an account, or pays at once. */
export type ChooseToPayAction = 'DISABLED' | 'CHOOSE_TO_PAY' | 'SEND_MONEY';

/** One of the user's accounts, with what it means for a certain payment. */
export interface RankedPayerAccount extends PayerBankAccount {
  disabled: boolean;
  /** The text of the tag, which isn't always an error. */
  errorMsg?: string;
  tagCode?: TAG_ERROR_CODE;
  tooltipText?: string;
  /** Whether this account paid the last time. True for one account at most. */
  lastUsed?: boolean;
}

/** The details of the payee that the ranking needs. */
export interface PayeeForRanking {
  vpa?: string;
  name?: string;
  mcc?: string;
  paymentMethodFilters?: readonly string[];
}

export interface Ranking {
  preselectedItem?: RankedPayerAccount;
  confirmBtnAction: ChooseToPayAction;
  /** All linked accounts, including those that can't pay. */
  sortedAccountsList: RankedPayerAccount[];
  allowsCcPayment: boolean;
}

/**
 * Decides which of the user's accounts can make a payment, puts them in order and preselects one.
 */
export function getFilteredList(
  accounts: readonly PayerBankAccount[],
  amount: number,
  payee: PayeeForRanking | null | undefined,
  lastPayments: ChooseToPayState,
  failedInSession: Readonly<Record<string, string>> = {},
): Ranking {
  const payment = paymentOf(amount, payee);
  const judged = accounts
    .filter(({ linked }) => linked)
    .map((account) => ({ ...account, ...checkEligibility(account, payment) }));
  const allowsCcPayment = judged.some((account) => isCredit(account) && !account.disabled);
  const lastPayment = allowsCcPayment ? lastPayments.allowedCC : lastPayments.notAllowedCC;
  const sortedAccountsList = judged
    .map((account) => {
      const id = account.bankAccountUniqueId;
      const ranked = { ...account, lastUsed: id === lastPayment?.bankUniqueId };
      const hasFailed = Object.hasOwn(failedInSession, id);
      return { ranked, priority: getPriority(ranked, payment.takesCredit, hasFailed) };
    })
    .sort((one, other) => one.priority - other.priority)
    .map(({ ranked }) => ranked);
  const eligible = sortedAccountsList.filter(({ disabled }) => !disabled);
  return {
    preselectedItem: eligible[0],
    confirmBtnAction: determineConfirmAction(eligible),
    sortedAccountsList,
    allowsCcPayment,
  };
}

/** Some payees take credit cards only up to this amount, in rupees. */
const THRESHOLD_CC_UNDER_2k = 2000;

/** The facts that the rules need. Remote settings may be damaged, so they are checked here. */
function paymentOf(amount: number, payee: PayeeForRanking | null | undefined) {
  const mcc = payee?.mcc || P2P_MCC;
  const filters: readonly string[] = listOf(payee?.paymentMethodFilters);
  const has = (filter: PaymentMethodFilter) => filters.includes(filter);
  const isToPerson = mcc === P2P_MCC;
  const rejectsCredit = has('REJECT_CC');
  const { mccNotAcceptingCC } = fetchMaximumAmountAllowedConfig();
  return {
    amount,
    isToPerson,
    rejectsCredit,
    takesCredit: !isToPerson && !rejectsCredit && (has('ALLOW_CC') || has('ALLOW_CC_UNDER_2K')),
    isAboveCreditLimit: has('ALLOW_CC_UNDER_2K') && amount > THRESHOLD_CC_UNDER_2k,
    isCategoryWithoutCredit: isRecord(mccNotAcceptingCC) && Object.hasOwn(mccNotAcceptingCC, mcc),
    tooltips: fetchEligibilityErrorMsg(),
    mayPayAtStatus: fetchBankELigibilityByStatus(),
    /** The tag text of each credit line that earns cashback for this amount. */
    cashbacks: {
      AXIS_UNSECURED: cashbackText(fetchAxisCashbackEligibilityConfig(), amount),
      UPSWING_SECURED: cashbackText(fetchUpswingCashbackEligibilityConfig(), amount),
    },
  };
}

function cashbackText(config: CashbackEligibilityConfig, amount: number): string | undefined {
  const { enabled, minimumEligibleTxnValue: least } = config;
  const isEarned = enabled === true && typeof least === 'number' && amount >= least;
  return isEarned ? textOf(config.cashbackText) : undefined;
}

/** A list of results, of which the first one that applies counts. */
type Rows<Result> = readonly (readonly [applies: boolean, result: Result])[];

type Eligibility = Pick<RankedPayerAccount, 'disabled' | 'errorMsg' | 'tagCode' | 'tooltipText'>;

function checkEligibility(
  account: PayerBankAccount,
  payment: ReturnType<typeof paymentOf>,
): Eligibility {
  const { isToPerson, tooltips, mayPayAtStatus } = payment;
  const { enabled, disableReason, bankStatus, bankAccountSubType = '' } = account;
  const isCreditLine = isCredit(account);
  const cashback = isCreditLine ? ownEntry(payment.cashbacks, bankAccountSubType) : undefined;
  const noCredit = isToPerson ? 'NOT_ELIGIBLE_CC' : 'NOT_ACCEPTABLE';
  const rejected = isToPerson ? tooltips.NOT_ACCEPTABLE : tooltips.REJECT_CC;
  const rows: Rows<Eligibility> = [
    [!enabled, refusal('DISABLED_BANK', tags.DISABLE_TEXT, disableReason)],
    [isCreditLine && payment.rejectsCredit, refusal(noCredit, tags.NOT_ACCEPTING, rejected)],
    [
      isCreditLine && payment.isAboveCreditLimit,
      refusal('LOW_BALANCE', tags.NOT_ACCEPTING, tooltips.THRESHOLD_CC_UNDER_2k),
    ],
    [
      isCreditLine && payment.isCategoryWithoutCredit,
      refusal('NOT_ELIGIBLE_CC', tags.NOT_ACCEPTING, tooltips.NOT_ELIGIBLE_CC),
    ],
    [
      isCreditLine && !payment.takesCredit,
      refusal(noCredit, tags.NOT_ACCEPTING, tooltips.NOT_ACCEPTABLE),
    ],
    // A credit line with cashback can pay even if it has no UPI PIN or its bank is down.
    [
      cashback !== undefined,
      { disabled: false, errorMsg: cashback, tagCode: TAG_ERROR_CODE.CASHBACK_ELIGIBLE },
    ],
    [
      bankStatus === 'MEDIUM_SUCCESS_RATE',
      {
        ...refusal('LOW_SUCCESS_RATE', tags.MEDIUM_SUCCESS_RATE, tooltips.BANK_DOWN_MSG),
        disabled: mayPayAtStatus.MEDIUM_SUCCESS_RATE !== true,
      },
    ],
    [
      bankStatus === 'LOW_SUCCESS_RATE',
      {
        ...refusal('LOW_SUCCESS_RATE', tags.LOW_SUCCESS_RATE, tooltips.BANK_DOWN_MSG),
        disabled: mayPayAtStatus.LOW_SUCCESS_RATE !== true,
      },
    ],
    [account.upiPinSet === true, { disabled: false }],
  ];
  return firstOf(rows, { disabled: true, errorMsg: textOf(tooltips.UPI_NOT_SET) });
}

const refusal = (tag: keyof typeof TAG_ERROR_CODE, errorMsg: string, tooltip?: string) => ({
  disabled: true,
  errorMsg,
  tagCode: TAG_ERROR_CODE[tag],
  tooltipText: textOf(tooltip),
});

/** The place of an account in the list. Accounts with lower numbers come first. */
function getPriority(account: RankedPayerAccount, takesCredit: boolean, hasFailed: boolean) {
  const { disabled, bankStatus } = account;
  const isBank = isBankAccount(account);
  const line = creditLineOf(account);
  const withinStatus = disabledBankRank(account, takesCredit) / 10;
  const rows: Rows<number> = [
    [account.lastUsed === true && !disabled && !hasFailed, 1],
    [!account.enabled, 10],
    [bankStatus === 'LOW_SUCCESS_RATE', 8 + withinStatus],
    [!account.upiPinSet, 8],
    [hasFailed, 7.5],
    [bankStatus === 'MEDIUM_SUCCESS_RATE', 6 + withinStatus],
    [isBank && !account.primary, 6],
    [isBank, 5],
    [line >= 0 && !disabled, 2 + line],
    [line >= 0, 10 + line],
  ];
  return firstOf(rows, 13);
}

/** Orders the accounts whose banks have the same status. */
function disabledBankRank(account: RankedPayerAccount, takesCredit: boolean): number {
  const line = creditLineOf(account);
  const rows: Rows<number> = [
    [isBankAccount(account), account.primary ? 4 : 5],
    [line >= 0, (takesCredit ? 2 : 6) + line],
  ];
  return firstOf(rows, 6);
}

const firstOf = <Result>(rows: Rows<Result>, otherwise: Result): Result =>
  (rows.find(([applies]) => applies) ?? [true, otherwise])[1];

const isCredit = ({ bankAccountType }: PayerBankAccount) => bankAccountType === 'CREDIT';

const isBankAccount = ({ bankAccountType }: PayerBankAccount) =>
  bankAccountType === 'SAVINGS' || bankAccountType === 'OTHERS';

/** The credit lines of partners come before those of other banks. */
const creditLines = ['AXIS_UNSECURED', 'UPSWING_SECURED', undefined] as const;

/** The place among the credit lines, or -1 for other accounts. */
const creditLineOf = (account: PayerBankAccount) =>
  isCredit(account) ? creditLines.indexOf(account.bankAccountSubType) : -1;

/** The user is always asked if a credit line could pay. */
function determineConfirmAction(eligible: readonly RankedPayerAccount[]): ChooseToPayAction {
  const [preselected] = eligible;
  if (!preselected) {
    return 'DISABLED';
  }
  const paysAtOnce =
    !eligible.some(isCredit) && (isBankAccount(preselected) || eligible.length === 1);
  return paysAtOnce ? 'SEND_MONEY' : 'CHOOSE_TO_PAY';
}

/** Joins the two parts of each account. Accounts that lack one of them are left out. */
export function mergeStaticAndDynamicData(
  staticData: readonly PayerAccountStaticEntry[],
  dynamicData: readonly PayerAccountDynamicEntry[],
): PayerBankAccount[] {
  const unmerged = new Map(staticData.map((entry) => [entry.bankAccountUniqueId, entry]));
  return dynamicData.flatMap((entry) => {
    const staticEntry = unmerged.get(entry.bankAccountUniqueId);
    unmerged.delete(entry.bankAccountUniqueId);
    return staticEntry ? [{ ...entry, ...staticEntry }] : [];
  });
}
