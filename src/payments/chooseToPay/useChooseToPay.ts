import type { ChooseToPayRequestContext, SendMoneyMode } from '@/network/wire/payment';
import type { ChooseToPayAction, PayeeForRanking, RankedPayerAccount } from '../accounts/ranking';
import type { Payer } from '../accounts/whoPays';

export interface PaymentDetails {
  /** Rupees; 0 while nothing is typed. */
  amount: number;
  payeeDetails?: PayeeForRanking | null;
  /** As the payment was started: an address, a number, or the text of a code. */
  paymentAddress: string;
  /** false: the server's page says who pays, and no accounts are loaded. */
  isNewFlow?: boolean;
}

export interface StartOptions {
  /** Pays at once. */
  sendMoney?: boolean;
  /** Has the user choose an account in any case, … */
  openChooseToPay?: boolean;
  /** … of which none is marked, … */
  noSelection?: boolean;
  /** … and none can pay. */
  submitDisabled?: boolean;
  /** "replace": what opens takes the place of the screen on top. */
  navigationMode?: 'replace';
  upiRequestId?: string;
  selectedBankAccountId?: string;
  /** Anything else travels with the payment. */
  [option: string]: unknown;
}

/** Settles once the action handler has done its part; the payment goes on in a screen of its own. */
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

export interface PaymentStart {
  isLoading: boolean;
  preselectedItem?: RankedPayerAccount;
  confirmBtnAction?: ChooseToPayAction;
  sortedAccountsList: RankedPayerAccount[];
  allowsCcPayment: boolean;
  /** Who pays unless the user chooses otherwise. */
  payer?: Payer;
  /** Loads the accounts again; forced, from the server. */
  fetchData: (isForced?: boolean) => void;
  /**
   * Pays or opens the choice of an account. These two live on in the parameters of other screens:
   * they read what is current when they are called.
   */
  triggerAction: TriggerAction;
  triggerCLWithBankAccount: TriggerWithBankAccount;
  chooseToPayRequestContext: ChooseToPayRequestContext;
}

/** Through which every payment from an amount page or the choice of an account starts. */
export function useChooseToPay({
  amount,
  payeeDetails,
  paymentAddress,
}: PaymentDetails): PaymentStart {
  return {
    isLoading: false,
    sortedAccountsList: [],
    allowsCcPayment: false,
    fetchData: () => undefined,
    triggerAction: async () => undefined,
    triggerCLWithBankAccount: async () => undefined,
    chooseToPayRequestContext: {
      type: 'AGGREGATE_CTA',
      amount,
      mcc: payeeDetails?.mcc || '0000',
      paymentMethodFilters: [...(payeeDetails?.paymentMethodFilters ?? [])],
      paymentAddress,
      vpa: payeeDetails?.vpa,
    },
  };
}
