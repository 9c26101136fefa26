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
import { P2P_MCC } from '@/serverPages/pages/fetch/payeeRules';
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
export type ChooseToPayAction = 'DISABLED' | 'CHOOSE_TO_PAY' | 'SEND_MONEY';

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
  /** All linked accounts, also those that can't pay. */
  sortedAccountsList: RankedPayerAccount[];
  allowsCcPayment: boolean;
}

/** Judges the user's accounts for one payment, puts them in order and preselects one. */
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

/** Rupees; some payees take credit cards up to here. */
const THRESHOLD_CC_UNDER_2k = 2000;

/** What every account is judged by. The settings are those of this moment, and may be damaged. */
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
    /** Tag texts of the credit lines that earn some. */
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

/** The first row that applies counts. */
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
    // Such a credit line can pay without a PIN, and while its bank is down.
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

/** Lower ones come first. */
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

/** Orders accounts whose banks fare alike. */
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

/** Partners' credit lines come before those of other banks. */
const creditLines = ['AXIS_UNSECURED', 'UPSWING_SECURED', undefined] as const;

/** The place among the credit lines; -1 for other accounts. */
const creditLineOf = (account: PayerBankAccount) =>
  isCredit(account) ? creditLines.indexOf(account.bankAccountSubType) : -1;

/** Who has a credit line to pay with is always asked. */
function determineConfirmAction(eligible: readonly RankedPayerAccount[]): ChooseToPayAction {
  const [preselected] = eligible;
  if (!preselected) {
    return 'DISABLED';
  }
  const paysUnasked =
    !eligible.some(isCredit) && (isBankAccount(preselected) || eligible.length === 1);
  return paysUnasked ? 'SEND_MONEY' : 'CHOOSE_TO_PAY';
}

/** The user's accounts, each with both its halves; one that lacks a half is left out. */
export function mergeStaticAndDynamicData(
  lasting: readonly PayerAccountStaticEntry[],
  changing: readonly PayerAccountDynamicEntry[],
): PayerBankAccount[] {
  const unmerged = new Map(lasting.map((entry) => [entry.bankAccountUniqueId, entry]));
  return changing.flatMap((entry) => {
    const half = unmerged.get(entry.bankAccountUniqueId);
    unmerged.delete(entry.bankAccountUniqueId);
    return half ? [{ ...entry, ...half }] : [];
  });
}
