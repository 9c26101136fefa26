/*
 * Shows the bottom sheet in which the user picks the account that pays, and starts the payment
 * from it. The route supplies a payment context, useChooseToPay turns it into a ranked list, and
 * AccountChoice renders that list as a form with a pay button below it. A tap on a row only
 * records an id. markedAccount decides which id counts, and that one id both marks the row and
 * goes to triggerAction on "Pay". Analytics events go out when the sheet mounts, when the field
 * changes and when the sheet is dismissed.
 */
import { useEffect, useEffectEvent, useMemo, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import type { RootState } from '@/app/store';
import { LoadingComponent } from '@/designsystem/animation/LoadingComponent';
import { TesselButton } from '@/designsystem/button/TesselButton';
import { TesselImageComponent } from '@/designsystem/image/ImageComponent';
import { ErrorBoundary } from '@/designsystem/layout/ErrorBoundary';
import { BottomSheetPage } from '@/designsystem/sheet/BottomSheetPage';
import { tesselColors } from '@/designsystem/tokens/colors';
import { closeBetween, goBack } from '@/navigation/navigationService';
import { Routes } from '@/navigation/Routes';
import type { Action } from '@/network/wire/action';
import type { ActionFieldValue } from '@/network/wire/form';
import type { ChooseToPayRequestContext } from '@/network/wire/payment';
import type { ButtonValue, HeaderValue, ImageValue } from '@/network/wire/value';
import { triggerUPILiteGenericEvent } from '@/npci/npciEvents';
import { getLitePaymentDetails, isUPILiteActivated } from '@/npci/upiLite';
import { reportEvent } from '@/platform/analytics/EventManager';
import { EVENT_TYPE, WIDGET_NAME } from '@/platform/analytics/eventNames';
import { TimeTracker, TrackerEventNames } from '@/platform/analytics/TimeTracker';
import { staticImage } from '@/platform/assets/staticImage';
import { newId } from '@/platform/chance';
import { P2P_MCC } from '@/platform/remoteConfig/merchantCategory';
import { usePlatformSafeArea } from '@/platform/system/insets';
import { amountTextToSend, CURRENCY, getFormattedNumberInLocale } from '@/platform/text/amounts';
import { useOneAtATime, useTapAction } from '@/serverPages/actions/useTapAction';
import { useFormFactories } from '@/serverPages/forms/formHost';
import { ZeniForm } from '@/serverPages/forms/ZeniForm';
import { Header } from '@/serverPages/widgets/Header';
import type { RankedPayerAccount } from '../accounts/ranking';
import {
  ACCOUNT_FIELD,
  generateUIJson,
  markedAccount,
  type AccountField,
  type PayerOptions,
} from './accountField';
import { image } from './accountOptionParts';
import { getLinkBankAccountAction } from './paymentActions';
import { useChooseToPay } from './useChooseToPay';

/**
 * The context arrives either nested in requestParams or directly in the params. The nested one
 * wins if both are there.
 */
interface Props {
  route: {
    params?: {
      requestParams?: { requestContext?: ChooseToPayRequestContext };
      requestContext?: ChooseToPayRequestContext;
      screenParams?: OpenedWith;
    };
  };
}

/**
 * Data that the amount page already has. Missing if the sheet opens again after the user has set a
 * UPI PIN or linked an account.
 */
interface OpenedWith {
  /** These two are shown until the sheet itself has ranked the accounts. */
  initialAccountsList?: RankedPayerAccount[];
  initialSelectedAccount?: RankedPayerAccount;
  submitDisabled?: boolean;
  /**
   * Stays in force after the sheet has ranked the accounts itself, unlike the two initial values
   * above. "Pay" is then disabled until the user taps a row.
   */
  disableInitialSelection?: boolean;
}

/** The sheet in which the user chooses the account that pays. */
export function ChooseToPayPage({ route: { params = {} } }: Props) {
  // Without a context in either place the sheet still opens and reports its page load, but its
  // body stays empty.
  const context = params.requestParams?.requestContext ?? params.requestContext;
  usePageLoadEvents();
  return (
    <BottomSheetPage canDismissBottomSheet isDismissActionPresent onClose={closeSheet}>
      <ErrorBoundary resetKey={context}>
        {context ? <ChooseToPayForm context={context} openedWith={params.screenParams} /> : null}
      </ErrorBoundary>
    </BottomSheetPage>
  );
}

function closeSheet(): void {
  reportTransactionEvent(EVENT_TYPE.CHOOSE_TO_PAY_PAGE_GO_BACK);
  goBack();
}

interface FormProps {
  context: ChooseToPayRequestContext;
  openedWith?: OpenedWith;
}

/**
 * Renders one of three things: the loader while the hook is loading, the opener's list while the
 * hook has no ranking, or the hook's own list.
 */
function ChooseToPayForm({ context, openedWith = {} }: FormProps) {
  const { amount, paymentAddress, mcc, vpa, paymentMethodFilters, upiRequestId } = context;
  const payment = useChooseToPay({
    amount,
    payeeDetails: { mcc, vpa, paymentMethodFilters },
    paymentAddress,
    upiRequestId,
  });
  const { isLoading, confirmBtnAction, sortedAccountsList, preselectedItem } = payment;
  const payOnce = useOneAtATime();

  // The effect event sees the payment object of the latest render, so the effect below can depend
  // on the context alone. If payment were a dependency, each new hook result could start another
  // fetch.
  const loadAnew = useEffectEvent(() => payment.fetchData(true));
  useEffect(() => {
    // getRedirectActionForChooseToPay sets this flag on the context that leads back here after a
    // PIN was set or an account was linked, so the accounts known before are out of date.
    if (context.shouldRefetchAccounts) {
      // This closes the pages on which the user has added an account, and the sheet about a
      // declined payment that may have led there.
      closeBetween([Routes.AmountInput, Routes.AmountInputV2], Routes.ChooseToPay);
      loadAnew();
    }
  }, [context]);

  function pay(selectedBankAccountId: string) {
    // The fallbacks differ: note and mode are replaced only if they are null or undefined, while
    // an empty mcc becomes P2P_MCC as well. The id can also be that of the wallet, since the
    // wallet is one of the options.
    payOnce(() =>
      payment.triggerAction(context.note ?? '', context.mode ?? 'GENERIC', {
        selectedBankAccountId,
        amount: amountTextToSend(amount),
        payeeMCC: mcc || P2P_MCC,
        sendMoney: true,
      }),
    );
  }

  // The loader replaces AccountChoice and so unmounts it. A row tapped before a reload is
  // forgotten, and the preselection applies again.
  if (isLoading) {
    return <LoadingComponent noNavBarChange style={styles.loader} />;
  }
  // An undefined confirmBtnAction is taken to mean that there is no ranking yet. The list and the
  // preselection must switch on the same flag, because the preselected account is looked up by its
  // id in the list passed beside it.
  const isRanked = confirmBtnAction !== undefined;
  // Either source can block the payment. The result is written into the context because
  // AccountChoice looks for it only there.
  const submitDisabled = context.submitDisabled || openedWith.submitDisabled;
  return (
    <AccountChoice
      context={submitDisabled ? { ...context, submitDisabled } : context}
      accounts={isRanked ? sortedAccountsList : (openedWith.initialAccountsList ?? [])}
      preselected={isRanked ? preselectedItem : openedWith.initialSelectedAccount}
      disableInitialSelection={openedWith.disableInitialSelection}
      onPay={pay}
    />
  );
}

/**
 * The wallet is left out because AccountChoice reads it from the store, so a change of the wallet
 * there rebuilds the list without help from the caller.
 */
interface ChoiceProps extends Omit<PayerOptions, 'wallet'> {
  onPay: (accountId: string) => void;
}

/** The list of accounts with the "Pay" button, which debits the selected account. */
export function AccountChoice({ onPay, ...choice }: ChoiceProps) {
  const { context, accounts, preselected, disableInitialSelection } = choice;
  useFormFactories();
  // The bottom inset is added to the footer's own padding of 12, so an inset of 34 gives 46.
  const { insets } = usePlatformSafeArea();
  const tap = useTapAction();
  const wallet = useSelector(({ UPILiteStore }: RootState) => UPILiteStore);
  // useFieldEvents reports once per field object. A tap renders this component again with the same
  // inputs, and the memo keeps the field identical, so a tap doesn't count as a new list.
  const field = useMemo(
    () => generateUIJson({ context, accounts, preselected, disableInitialSelection, wallet }),
    [context, accounts, preselected, disableInitialSelection, wallet],
  );
  useFieldEvents(field, context.amount, isUPILiteActivated(wallet));
  // Each call puts a new id into the action's tracking data, and dataId below is the JSON of the
  // fields. Without the memo, every render would give the form another dataId for the same rows.
  const link = useMemo(() => buildLinkNewBankAccount(getLinkBankAccountAction(context)), [context]);
  // An empty dropdown is dropped, so a user with neither accounts nor a wallet sees just the row
  // for linking one.
  const fields = field.options.length > 0 ? [field, link] : [link];

  // The id of the last tapped row, undefined before the first tap. It is kept even if that account
  // becomes disabled or leaves the list; markedAccount then returns undefined, which disables
  // "Pay".
  const [tapped, setTapped] = useState<string>();
  const marked = markedAccount(field, tapped);
  return (
    <>
      <ScrollView showsVerticalScrollIndicator={false} style={styles.list}>
        <View style={styles.content}>
          <Header value={pageTitle} />
          <ZeniForm.Form
            formId="CHOOSE_TO_PAY"
            dataId={JSON.stringify(fields)}
            fields={fields}
            choices={{ [ACCOUNT_FIELD]: marked }}
            onPick={(_, id) => setTapped(id)}
            onClick={tap}
          />
        </View>
      </ScrollView>
      <View style={[styles.footer, { paddingBottom: 12 + insets.bottom }]}>
        <TesselButton
          value={payButton(context.amount)}
          isDisabled={marked === undefined || context.submitDisabled}
          onClick={() => marked !== undefined && onPay(marked)}
        />
        <TesselImageComponent value={poweredByUPI} />
      </View>
    </>
  );
}

const pageTitle: HeaderValue = {
  titleValue: {
    text: 'Choose to pay with',
    style: { fontSize: 24, fontWeight: 'bold', color: tesselColors.secondary },
  },
};

const poweredByUPI: ImageValue = {
  type: 'ImageValue',
  alternateText: 'Powered by UPI',
  width: 312,
  height: 40,
  source: staticImage('new_scanner_footer/non_powered_by_upi_logo.png'),
};

/**
 * The amount in this title is for reading only. The one that is sent goes through amountTextToSend
 * in pay.
 */
const payButton = (amount: number): ButtonValue => ({
  type: 'RichButtonValue',
  title: `Pay ${CURRENCY}${getFormattedNumberInLocale(amount)}`,
  buttonSize: 'LARGE',
  buttonViewType: 'SOLID',
  buttonTextWeight: 'semibold',
  buttonColor: tesselColors.primary,
  buttonTextColor: tesselColors.gray[800],
  style: { width: '100%' },
});

/** The row below the accounts that links another account. */
function buildLinkNewBankAccount(action: Action): ActionFieldValue {
  return {
    type: 'ActionFormFieldValue',
    formFieldType: 'ACTION',
    name: 'LinkNewAccount',
    title: {
      text: 'Link UPI account',
      style: { fontSize: 16, fontWeight: 'medium', color: tesselColors.gray[800] },
    },
    image: {
      ...image('Bank Icon', 24, staticImage('upi_accounts/link_accounts.png')),
      containerViewType: 'SQUARE',
      style: { borderColor: tesselColors.gray[200] },
    },
    next: {
      action,
      value: { image: image('>', 24, staticImage('app/chevron_right_new_1.png')) },
    },
  };
}

function usePageLoadEvents(): void {
  useEffect(() => {
    const tracker = TimeTracker.getInstance();
    tracker.addCheckpoint(TrackerEventNames.TRANSACTION, 'ctp-pg_ld');
    tracker.addParams(TrackerEventNames.TRANSACTION, { chooseToPayRendered: true });
    reportEvent('Page_Load', 'ChooseToPayPage', ['ALL'], {
      ck: 'ChooseToPay',
      iid: `${WIDGET_NAME.BODY_WIDGET}-${newId()}`,
      isOpeFlow: true,
    });
  }, []);
}

/** Reports each list that the user sees, and whether it contains the wallet. */
function useFieldEvents(field: AccountField, amount: number, hasWallet: boolean): void {
  // Reads the latest amount and wallet flag, although only a new field triggers a report.
  const report = useEffectEvent(() => {
    // Counts the options, so the wallet is included and the link row isn't: two bank accounts and
    // a wallet give 3.
    const bankListCount = field.options.length;
    reportTransactionEvent(EVENT_TYPE.CHOOSE_TO_PAY_PAGE_RENDER, { bankListCount });
    TimeTracker.getInstance().addParams(TrackerEventNames.TRANSACTION, { bankListCount });
    triggerUPILiteGenericEvent(EVENT_TYPE.UPI_LITE_CHOOSE_TO_PAY, {
      added: String(hasWallet),
      detail: getLitePaymentDetails(amount),
    });
  });
  useEffect(() => report(), [field]);
}

function reportTransactionEvent(eventName: string, params?: { bankListCount: number }): void {
  reportEvent('TRANSACTION', eventName, ['Vurorov', 'Relic'], params);
}

/**
 * The list doesn't grow beyond its content but may shrink, so a long list scrolls while the footer
 * with the button stays in view.
 */
const styles = StyleSheet.create({
  loader: { minHeight: 220, alignItems: 'center', justifyContent: 'center' },
  list: { flexGrow: 0, flexShrink: 1 },
  content: { paddingHorizontal: 20, paddingTop: 8, paddingBottom: 16, gap: 8 },
  footer: {
    alignItems: 'center',
    gap: 4,
    paddingTop: 12,
    paddingHorizontal: 20,
    borderTopWidth: 1,
    borderTopColor: tesselColors.gray[200],
    backgroundColor: tesselColors.gray[50],
  },
});
