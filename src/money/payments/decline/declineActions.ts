import { push, resetNavigationStack } from '@/navigation/navigationService';
import { pageInFront } from '@/navigation/place';
import { Routes } from '@/navigation/Routes';
import { pageAfterDecline } from '@/network/routing/endOfPayment';
import type {
  ChooseToPayRequestContext,
  FailedTxnResponseContext,
  SendMoneyMode,
} from '@/network/wire/payment';
import { sameText } from '@/platform/text/sameText';
import type { HandleAction } from '@/serverPages/actions/useActionHandler';
import {
  buildUPIPinSetAction,
  getLinkBankAccountAction,
  type DeclinedPayment,
} from '../chooseToPay/paymentActions';

/** The buttons that a declined payment can have. The server may name others, which aren't drawn. */
export const FailedTxnCtas = sameText(
  'CHANGE_PAYMENT_METHOD',
  'DONE',
  'TRY_AGAIN',
  'RESET_PIN',
  'ADD_BANK_ACCOUNT',
  'RETRY_WITH_LESS_AMOUNT',
);
export type FailedTxnCtas = keyof typeof FailedTxnCtas;

export const CTATextMapping: Readonly<Record<FailedTxnCtas, string>> = {
  CHANGE_PAYMENT_METHOD: 'Change payment method',
  DONE: 'Done',
  TRY_AGAIN: 'Try again',
  RESET_PIN: 'Reset pin',
  ADD_BANK_ACCOUNT: 'Add bank account',
  RETRY_WITH_LESS_AMOUNT: 'Retry with less amount',
};

/** Leaves only the button "Done", for a payment that can't be made again. */
export const withoutRetry = (decline: FailedTxnResponseContext): FailedTxnResponseContext => ({
  ...decline,
  primaryCta: FailedTxnCtas.DONE,
  secondaryCta: undefined,
  tertiaryCta: undefined,
});

interface Declined extends Pick<DeclinedPayment, 'triggerAction' | 'triggerCLWithBankAccount'> {
  /** The account that should have paid. */
  account: string;
  note: string;
  mode: SendMoneyMode;
  /** Describes the payment to the sheet in which the user chooses another account. */
  context: ChooseToPayRequestContext;
  returnToAmount: () => void;
  runAction: HandleAction;
}

type Recovery = (declined: Declined) => unknown;

export const actionMapping: Readonly<Record<FailedTxnCtas, Recovery>> = {
  CHANGE_PAYMENT_METHOD: ({ triggerAction, note, mode }) =>
    triggerAction(note, mode, { openChooseToPay: true, noSelection: true }),
  DONE: () => resetNavigationStack(Routes.Home, { url: '/homepage', closeCamera: true }),
  TRY_AGAIN: ({ triggerCLWithBankAccount, note, mode, account }) =>
    triggerCLWithBankAccount(note, mode, undefined, account),
  RESET_PIN: ({ runAction, account, context }) =>
    runAction(buildUPIPinSetAction(account, { ...context, stackMode: 'replace' })),
  ADD_BANK_ACCOUNT: ({ runAction, context }) => runAction(getLinkBankAccountAction(context)),
  RETRY_WITH_LESS_AMOUNT: ({ returnToAmount }) => returnToAmount(),
};

const needAmount: readonly FailedTxnCtas[] = ['TRY_AGAIN', 'CHANGE_PAYMENT_METHOD'];

/** Runs the action of a button. */
export async function genericCTAActionHandling(
  cta: FailedTxnCtas,
  payment: DeclinedPayment,
  runAction: HandleAction,
): Promise<void> {
  const { failedTxnResponseContext, chooseToPayRequestContext, ...start } = payment;
  const { remarks, dataMap, bankAccountUniqueId: account = '' } = failedTxnResponseContext;
  const note = remarks || '';
  const mode = (dataMap?.mode as SendMoneyMode | undefined) || 'MOBILE_NUMBER';
  // If the decline has opened a new amount page, its amount is still empty.
  const hasAmount = chooseToPayRequestContext.amount > 0;
  const recover =
    actionMapping[hasAmount || !needAmount.includes(cta) ? cta : 'RETRY_WITH_LESS_AMOUNT'];

  await recover({
    ...start,
    account,
    note,
    mode,
    context: {
      ...chooseToPayRequestContext,
      note,
      mode,
      ...(!hasAmount && { submitDisabled: true }),
    },
    returnToAmount: () =>
      push(Routes.AmountInputV2, {
        ...pageAfterDecline(failedTxnResponseContext),
        screenParams: pageInFront()?.params?.screenParams,
        requestParams: { focusAmountField: true },
      }),
    runAction,
  });
}
