import { NavigationContext } from '@react-navigation/native';
import { use, useEffect, useEffectEvent, useLayoutEffect, useRef, type RefObject } from 'react';
import { useSelector } from 'react-redux';
import type { BankStatusType } from '@/network/wire/dataSync';
import type { FailedTxnResponseContext, SendMoneyMode } from '@/network/wire/payment';
import type { AmountWidgetData } from '@/network/wire/widget';
import { triggerUPILiteGenericEvent } from '@/npci/npciEvents';
import { getLitePaymentDetails } from '@/npci/upiLite';
import { getLiteAccountDetail, getLiteCLState } from '@/npci/UPILiteSlice';
import { EVENT_TYPE } from '@/platform/analytics/eventNames';
import { TimeTracker, TrackerEventNames } from '@/platform/analytics/TimeTracker';
import { fetchUPILiteConfig } from '@/platform/remoteConfig/fetchUPILiteConfig';
import { showReceiverBankDownBottomsheet } from '@/platform/remoteConfig/getters';
import { useSetting } from '@/platform/remoteConfig/useSetting';
import { amountTextToSend } from '@/platform/text/amounts';
import { useActionHandler, type HandleAction } from '@/serverPages/actions/useActionHandler';
import { useOneAtATime, useTapAction } from '@/serverPages/actions/useTapAction';
import type { PayeeForRanking } from '../accounts/ranking';
import { getRedirectActionForBuisnessDecline } from '../chooseToPay/paymentActions';
import { useChooseToPay, type ChooseToPay } from '../chooseToPay/useChooseToPay';
import { AmountForm } from './AmountForm';
import { getPrimaryBankCard } from './payFromCard';
import { reportPaymentClick, reportPayment } from './paymentEvents';
import { createBankDownAction } from './receiverBankDown';
import { useAmountEntry } from './useAmountEntry';

export interface AmountWidgetProps {
  widgetData: AmountWidgetData;
  /** Whether the app ranks the accounts. Otherwise card and button run the server's actions. */
  isNewFlow?: boolean;
  mode?: SendMoneyMode;
  payeeDetails?: PayeeForRanking | null;
  /** The status of the payee's bank, which is read when the user taps. */
  dynamicPayeeDetails?: RefObject<{ bankStatus?: BankStatusType } | undefined>;
  paymentAddress?: string;
  upiRequestId?: string;
  failedTxnResponseContext?: FailedTxnResponseContext;
  focusAmountField?: boolean;
}

/** The fields for amount and note, the account that pays, and the "Pay" button. */
export function UPIAmountWidget({ isNewFlow = false, ...props }: AmountWidgetProps) {
  return isNewFlow ? <AmountInAppFlow {...props} /> : <AmountInServerFlow {...props} />;
}

type FlowProps = Omit<AmountWidgetProps, 'isNewFlow'>;

/** The app itself chooses the account that pays, and starts the payment. */
function AmountInAppFlow({
  widgetData,
  mode = 'GENERIC',
  payeeDetails,
  dynamicPayeeDetails,
  paymentAddress = '',
  upiRequestId,
  failedTxnResponseContext,
  focusAmountField,
}: FlowProps) {
  const entry = useAmountEntry(widgetData);
  const { handler } = useActionHandler();
  const start = useChooseToPay({
    amount: entry.rupees,
    payeeDetails,
    paymentAddress,
    upiRequestId,
  });
  const { triggerAction } = start;
  const card = usePayFromCard(start, entry.rupees);
  useDeclinedPayment(failedTxnResponseContext, start, handler);

  const startOnce = useOneAtATime();
  // While "Pay" is disabled, the sheet with the accounts must not pay either. Amount limits may
  // also arrive while the user is asked about the payee's bank.
  const submitDisabled = !entry.isPayable || widgetData.payButton?.value?.disabled === true;
  const pay: Pay = (isChoosing, navigationMode) =>
    triggerAction(entry.note.trim(), mode, {
      ...((isChoosing || submitDisabled) && { openChooseToPay: true, submitDisabled }),
      navigationMode,
    });
  // The sheet about the payee's bank keeps its callback while amount, note and accounts may change.
  const latestPay = useRef(pay);
  useLayoutEffect(() => {
    latestPay.current = pay;
  });

  function askOrPay(isChoosing: boolean) {
    if (!isReceiverBankDown(dynamicPayeeDetails)) {
      return pay(isChoosing);
    }
    const params = { isOpeFlow: 'true', isSelectBank: String(isChoosing) };
    reportPayment('RECEIVER_BANK_DOWN', params, ['Relic', 'Vurorov']);
    const goOn = () => startOnce(() => latestPay.current(isChoosing, 'replace'));
    return handler(createBankDownAction(goOn));
  }

  return (
    <AmountForm
      widgetData={widgetData}
      entry={entry}
      card={card ?? widgetData.primaryBankCard}
      onCardPress={() => startOnce(() => askOrPay(true))}
      onPay={() =>
        startOnce(() => {
          reportPaymentClick('PayButtonClicked', true);
          return askOrPay(false);
        })
      }
      focusAmountField={focusAmountField}
      isNewFlow
    />
  );
}

/** If `isChoosing` is true, the user chooses the account in any case. */
type Pay = (isChoosing: boolean, navigationMode?: 'replace') => Promise<unknown>;

/** The row above "Pay", which shows the account that "Pay" debits. */
function usePayFromCard({ payer, preselectedItem }: ChooseToPay, amount: number) {
  const displayLabel = useSetting(() => fetchUPILiteConfig().uiDetails.displayLabel);
  const liteFlashIcon = useSetting(() => fetchUPILiteConfig().uiDetails.liteFlashIcon);
  const walletOnPhone = useSelector(getLiteCLState);
  const walletOnServer = useSelector(getLiteAccountDetail);

  const report = useEffectEvent(() => {
    TimeTracker.getInstance().addParams(TrackerEventNames.TRANSACTION, {
      preSelectedRender: payer !== undefined,
    });
    if (payer) {
      triggerUPILiteGenericEvent(EVENT_TYPE.UPI_LITE_DEFAULT_PAYMENT, {
        enabled: String(payer.kind === 'WALLET'),
        detail: getLitePaymentDetails(amount),
      });
    }
  });
  useEffect(() => report(), [payer?.id, amount, walletOnPhone, walletOnServer]);

  return (
    payer &&
    getPrimaryBankCard(payer, preselectedItem !== undefined, { displayLabel, liteFlashIcon })
  );
}

/** Opens the sheet that says why a payment was declined and lets the user try again. */
function useDeclinedPayment(
  failedTxnResponseContext: FailedTxnResponseContext | undefined,
  { triggerAction, triggerCLWithBankAccount, chooseToPayRequestContext }: ChooseToPay,
  handler: HandleAction,
): void {
  const open = useEffectEvent((context: FailedTxnResponseContext) =>
    handler(
      getRedirectActionForBuisnessDecline({
        failedTxnResponseContext: context,
        triggerAction,
        triggerCLWithBankAccount,
        chooseToPayRequestContext,
      }),
    ),
  );
  const navigation = use(NavigationContext);
  useEffect(() => {
    // Unlocking the app mounts its pages again, even if the user has already gone on from here.
    if (failedTxnResponseContext && navigation?.isFocused() !== false) {
      void open(failedTxnResponseContext);
    }
  }, [failedTxnResponseContext, navigation]);
}

/** Payments to such a bank may fail or get stuck. */
const isReceiverBankDown = (payee: AmountWidgetProps['dynamicPayeeDetails']) =>
  ['LOW_SUCCESS_RATE', 'MEDIUM_SUCCESS_RATE'].includes(payee?.current?.bankStatus ?? '') &&
  showReceiverBankDownBottomsheet();

/** The actions come from the server's page. The app adds the amount and the note to them. */
function AmountInServerFlow({ widgetData, focusAmountField }: FlowProps) {
  const { amountInput, noteInput, primaryBankCard, payButton } = widgetData;
  const entry = useAmountEntry(widgetData);
  const { handler, actionState, isCalling } = useActionHandler();
  const tapCard = useTapAction();
  const startOnce = useOneAtATime();

  const amountName = amountInput?.name || 'amount';
  const noteName = noteInput?.name || 'note';
  const withEntry = (fields: object | undefined, amount: number | string) => ({
    ...fields,
    [amountName]: amount,
    [noteName]: entry.note.trim(),
  });

  function chooseAccount() {
    const action = primaryBankCard?.action;
    const requestContext = withEntry(action?.params?.requestContext, entry.rupees);
    tapCard(action && { ...action, params: { ...action.params, requestContext } });
  }

  async function pay() {
    const action = payButton?.action;
    reportPaymentClick('PayButtonClicked', false);
    if (action && !isCalling()) {
      const params = withEntry(action.params, amountTextToSend(entry.rupees));
      await handler({ ...action, params });
    }
  }

  return (
    <AmountForm
      widgetData={widgetData}
      entry={entry}
      card={primaryBankCard}
      onCardPress={chooseAccount}
      onPay={() => startOnce(pay)}
      isPaying={actionState.isLoading}
      focusAmountField={focusAmountField}
    />
  );
}
