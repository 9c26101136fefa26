import { useLayoutEffect, useRef, useState } from 'react';
import { useSelector } from 'react-redux';
import type { RootState } from '@/app/store';
import type { ChooseToPayRequestContext, SendMoneyMode } from '@/network/wire/payment';
import {
  getBankDetailsGlobal,
  getBankIdsWithLastFailed,
  type PayerBankAccount,
} from '@/npci/CLContextSlice';
import { reportEvent } from '@/platform/analytics/EventManager';
import { EVENT_TYPE } from '@/platform/analytics/eventNames';
import { TimeTracker, TrackerEventNames } from '@/platform/analytics/TimeTracker';
import { isSameData } from '@/platform/json';
import { useActionHandler } from '@/serverPages/actions/useActionHandler';
import {
  getFilteredList,
  type ChooseToPayAction,
  type RankedPayerAccount,
  type Ranking,
} from '../accounts/ranking';
import { useFetchBankDetails } from '../accounts/usePayerAccounts';
import { whoPays, type Payer } from '../accounts/whoPays';
import { lastPaymentConfig, type ChooseToPayState } from '../ChooseToPaySlice';
import {
  chooseToPayAction,
  chooseToPayRequestContext,
  decidePaymentStart,
  sendMoneyAction,
  type PaymentBasis,
  type PaymentDetails,
  type StartOptions,
} from './paymentStart';

/** Settles as soon as the action has been handled. The payment then goes on in its own screen. */
export type TriggerAction = (
  note: string,
  mode: SendMoneyMode,
  options?: StartOptions,
) => Promise<void>;

export type TriggerWithBankAccount = (
  note: string,
  mode: SendMoneyMode,
  options: StartOptions | undefined,
  bankAccountId: string,
) => Promise<void>;

export interface ChooseToPay {
  isLoading: boolean;
  preselectedItem?: RankedPayerAccount;
  confirmBtnAction?: ChooseToPayAction;
  sortedAccountsList: RankedPayerAccount[];
  allowsCcPayment: boolean;
  /** The account or wallet that pays unless the user chooses otherwise. */
  payer?: Payer;
  /** Loads the accounts again. If `isForced` is true, all of them come from the server. */
  fetchData: (isForced?: boolean) => void;
  /**
   * Pays or opens the choice of an account. Other screens keep this function and the next one in
   * their parameters, so both use the values of the moment when they are called.
   */
  triggerAction: TriggerAction;
  triggerCLWithBankAccount: TriggerWithBankAccount;
  chooseToPayRequestContext: ChooseToPayRequestContext;
}

/** Starts the payments of the amount page and of the sheet in which the user chooses an account. */
export function useChooseToPay(details: PaymentDetails): ChooseToPay {
  const { handler } = useActionHandler();
  const { isLoading, fetchData } = useFetchBankDetails();
  const { ranking, hasPreselectionChanged } = useRanking(details, isLoading);
  // A selector, so that it runs again when the remote settings change, which `whoPays` reads
  // itself.
  const payer = useSelector(
    ({ UPILiteStore }: RootState) =>
      whoPays(details.amount, UPILiteStore, ranking?.preselectedItem),
    isSameData,
  );

  const basis: PaymentBasis = { details, ranking, payer, hasPreselectionChanged };
  const current = useRef(basis);
  useLayoutEffect(() => {
    current.current = basis;
  });

  return {
    isLoading,
    preselectedItem: ranking?.preselectedItem,
    confirmBtnAction: ranking?.confirmBtnAction,
    sortedAccountsList: ranking?.sortedAccountsList ?? [],
    allowsCcPayment: ranking?.allowsCcPayment ?? false,
    payer,
    fetchData,
    triggerAction: async (note, mode, options = {}) => {
      const step = decidePaymentStart(options, current.current);
      const createAction = step === 'PAY' ? sendMoneyAction : chooseToPayAction;
      reportStep[step]?.();
      await handler(createAction(current.current, note, mode, options));
    },
    triggerCLWithBankAccount: async (note, mode, options, bankAccountId) => {
      const selectedBankAccountId = options?.selectedBankAccountId ?? bankAccountId;
      const chosen = { ...options, selectedBankAccountId };
      await handler(sendMoneyAction(current.current, note, mode, chosen));
    },
    chooseToPayRequestContext: chooseToPayRequestContext(details),
  };
}

const reportStep = {
  PAY: () => TimeTracker.getInstance().addCheckpoint(TrackerEventNames.TRANSACTION, 'pay-act_init'),
  CHANGE_ACCOUNT: () =>
    reportEvent('TRANSACTION', EVENT_TYPE.CHOOSE_TO_PAY_PAGE_OPEN, ['Vurorov', 'Relic'], {}),
  CHOOSE_ACCOUNT: undefined,
};

/** Everything that the ranking depends on. */
interface RankingInput {
  accounts: readonly PayerBankAccount[];
  amount: number;
  payee: PaymentDetails['payeeDetails'];
  lastPayments: ChooseToPayState;
  failed: Readonly<Record<string, string>>;
  /** The remote settings, which may still be loading when the first payment is ranked. */
  settings: RootState['RemoteConfig'];
}

interface RankingState {
  input?: RankingInput;
  ranking?: Ranking;
  hasPreselectionChanged: boolean;
}

/** Ranks the accounts. While all of them are fetched again, the last ranking stays. */
function useRanking(
  { amount, payeeDetails: payee }: PaymentDetails,
  isLoading: boolean,
): RankingState {
  const accounts = useSelector(getBankDetailsGlobal);
  const lastPayments = useSelector(lastPaymentConfig);
  const failed = useSelector(getBankIdsWithLastFailed);
  const settings = useSelector(({ RemoteConfig }: RootState) => RemoteConfig);
  const [state, setState] = useState<RankingState>({ hasPreselectionChanged: false });

  if (isLoading || !accounts) {
    return state;
  }
  const next = rankAnew(state, { accounts, amount, payee, lastPayments, failed, settings });
  if (next !== state) {
    setState(next);
  }
  return next;
}

/**
 * The rules read the remote settings themselves. Having them in `input` makes the compiled hook
 * rank the accounts again when they change.
 */
function rankAnew(state: RankingState, input: RankingInput): RankingState {
  if (isSameData(input, state.input)) {
    return state;
  }
  const { accounts, amount, payee, lastPayments, failed } = input;
  const ranking = getFilteredList(accounts, amount, payee, lastPayments, failed);
  const hasPreselectionChanged =
    state.hasPreselectionChanged ||
    isOtherPreselection(state.ranking?.preselectedItem, ranking.preselectedItem);
  return { input, ranking, hasPreselectionChanged };
}

/** The first preselection is no change, but a new status of the same account's bank is one. */
function isOtherPreselection(before?: RankedPayerAccount, after?: RankedPayerAccount): boolean {
  return (
    before !== undefined &&
    (before.bankAccountUniqueId !== after?.bankAccountUniqueId ||
      before.bankStatus !== after.bankStatus)
  );
}
