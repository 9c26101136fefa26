import { launchCLActivity } from '@/money/credentials/useCLActivity';
import { RiloUpiActionCallbackType } from '@/native/contracts/npciLibrary';
import {
  canGoBack,
  currentRouteName,
  forgetRoute,
  isRouteOpen,
  navigateToHomepage,
  openOver,
  push,
  resetAndPersistHomepage,
  whenRouteIsLeft,
} from '@/navigation/navigationService';
import { Routes } from '@/navigation/Routes';
import { Aapi, whenSettled } from '@/network/client/Aapi';
import { dataSyncResponsesIn } from '@/network/routing/answeredCall';
import type { Action } from '@/network/wire/action';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import { setTxnContextInfo } from '@/npci/CLContextSlice';
import { getNPCIKeyAndToken } from '@/npci/storedCredentials';
import { findContact } from '@/people/contacts/findContact';
import { MobileToVpaDataStore } from '@/people/payees/MobileToVpaDataStore';
import { PayeeDetailsDataStore } from '@/people/payees/PayeeDetailsDataStore';
import { EventManager } from '@/platform/analytics/EventManager';
import { TimeTracker, TrackerEventNames } from '@/platform/analytics/TimeTracker';
import { limitWait, unawaited } from '@/platform/async';
import { now } from '@/platform/chance';
import { textOf } from '@/platform/json';
import { startService } from '@/platform/services/callService';
import { currentState, dispatch, whenStateChanges } from '@/platform/storeRef';
import { getCurrentTimestampIST } from '@/platform/time/timestamps';
import { sayFailed } from '@/platform/ui/sayFailed';
import type { CaptureRef } from '@/serverPages/actions/ActionInvocation';
import { askBackend, callBackend } from '@/serverPages/actions/askBackend';
import { returnNavigationScreenParams } from '@/serverPages/actions/navigationCases';
import { reportFailedWrite, writePage } from '@/serverPages/pages/cache/pageCache';
import { isUsablePage } from '@/serverPages/pages/fetch/createPageFetch';
import { addressOf } from '@/serverPages/pages/fetch/PageAddress';
import { dataSyncRequestsOf, storePageData } from '@/serverPages/pages/fetch/pageDataSync';
import { P2P_MCC } from '@/serverPages/pages/fetch/payeeRules';
import type { HandlePageNudges } from '@/serverPages/pages/nudges/usePageNudge';
import { deleteEntryMeta } from '@/session/AuthSlice';
import { watchForReset } from '@/session/session';
import { IntentPayUtil } from '../IntentPayUtil';
import { paymentOver, paymentStarted } from '../StartedPaymentSlice';
import {
  movesMoney,
  needsCredential,
  next,
  noPayment,
  takesBackKey,
  type Payment,
  type PaymentDeed,
  type PaymentEvent,
} from './paymentFlow';
import { prepareWallet, repairWallet } from './walletSteps';

/** What a payment does with the screen that shows it. */
interface PaymentScreen {
  show: (payment: Payment) => void;
  handlePageNudges: HandlePageNudges;
}

/**
 * After an error the app may build its open pages anew, with the parameters that they had. A payment
 * that began again would take the money twice, from the wallet without another word.
 */
const takenVisits = new WeakSet<PageRouteParams>();

/** Carries out what `paymentFlow` decides, and tells it what has come of that. */
export function createPayment({ show, handlePageNudges }: PaymentScreen) {
  let payment = noPayment;
  let lastVisit: PageRouteParams | undefined;
  /** Only what was begun last is still listened to. */
  let lastWork: object | undefined;
  let endCapture = () => {};
  let starting = new AbortController();
  let metNeeds = new Set<string>();
  /** Stands nowhere else, and goes with the payment. */
  let credential: { credBlock: unknown; txnTimestamp: string } | undefined;

  function tell(event: PaymentEvent): void {
    const [following, ...deeds] = next(payment, event);
    payment = following;
    if (payment.phase !== 'PIN') {
      endCapture();
    }
    if (!needsCredential(payment)) {
      credential = undefined;
    }
    if (payment.phase === 'OVER') {
      lastWork = undefined;
      // A late answer would open a page over the next payment.
      starting.abort();
    } else {
      // A page that closes looks as before.
      show(payment);
    }
    for (const deed of deeds) {
      (carryOut[deed.does] as (deed: PaymentDeed) => void)(deed);
    }
  }

  const carryOut: { readonly [Does in PaymentDeed['does']]: (deed: DeedOf<Does>) => void } = {
    REPORT: ({ event, sinks }) => EventManager.triggerGenericClientEvent(event, sinks),
    NOTE_TIME: ({ checkpoint }) =>
      TimeTracker.getInstance().addCheckpoint(TrackerEventNames.TRANSACTION, checkpoint),
    START: (deed) => {
      metNeeds = new Set();
      dispatch(paymentStarted(deed.action.params));
      starting = new AbortController();
      const { signal } = starting;
      work(async () => answered(await start(deed, signal)));
    },
    PREPARE_WALLET: ({ request: context }) =>
      work(async (isWanted) => ({
        type: 'WALLET_DONE',
        end: await prepareWallet({ context, isWanted, metNeeds }),
      })),
    REPAIR_WALLET: ({ request: context, need }) =>
      work(async (isWanted) => {
        const { credDetails = {} } = context.clLibraryAction?.params ?? {};
        const end = await repairWallet(need, credDetails, { context, isWanted, metNeeds });
        return { type: 'WALLET_DONE', end };
      }),
    ASK_FOR_CREDENTIAL: (deed) => work((isWanted) => capture(deed, isWanted)),
    RESEND_OTP: ({ action: { type, params } }) =>
      void callBackend({ payload: { actionRequestContext: { type, ...params } } }),
    // What it fails with must not keep the payment from going out.
    REMEMBER: (deed) => unawaited(() => remember(deed)),
    SUBMIT: ({ action }) => {
      if (movesMoney(payment)) {
        // That sheet says that no money was taken, which may no longer be true.
        forgetRoute(Routes.BuisnessDeclineBottomSheet);
      }
      const tellAskingApp = IntentPayUtil.getInstance().followPayment(action, payment.action);
      work(async () => {
        const outcome = await askBackend(action, { ...credential, ...submitOptions }).catch(
          () => undefined,
        );
        // Also when the user has left the page.
        tellAskingApp(outcome?.data?.RESPONSE);
        if (isHeldBack(outcome)) {
          // A step of the wallet is under way, and leads on when it is done: home would flash up.
          await limitWait(whenRouteIsLeft(Routes.UPIRoute)).catch(() => undefined);
        }
        return answered(outcome);
      });
    },
    SAY_FAILED: sayPaymentFailed,
    FETCH_RESULT: ({ action }) => work(() => fetchResult(action)),
    OPEN_RESULT: (deed) => {
      dispatch(paymentOver());
      openResult(deed);
      handlePageNudges(deed.page?.pageData?.pageNudges);
    },
    OPEN_SHEET: openSheet,
    RETURN_TO_AMOUNT: ({ page }) => push(Routes.AmountInputV2, page),
    END_INTENT: ({ outcome }) => {
      dispatch(deleteEntryMeta());
      startService('closeIntentWithData', outcome);
    },
    CLOSE: closePage,
    GO_HOME: goHome,
  };

  /** Its outcome counts unless something else was begun since, the page has gone or its user left. */
  function work(run: (isWanted: () => boolean) => Promise<PaymentEvent>): void {
    const thisWork = {};
    lastWork = thisWork;
    const hasUserLeft = watchForReset();
    const isWanted = () => lastWork === thisWork && !hasUserLeft();
    const end = (event: PaymentEvent) => isWanted() && tell(event);
    run(isWanted)
      .then(end)
      // An answer that can't be read is none.
      .catch(() => end({ type: 'FAILED' }));
  }

  async function capture(
    { request, action }: DeedOf<'ASK_FOR_CREDENTIAL'>,
    isWanted: () => boolean,
  ): Promise<PaymentEvent> {
    const txnTimestamp = getCurrentTimestampIST();
    const credDetails = request.clLibraryAction?.params?.credDetails;
    const asked = {
      ...(await getNPCIKeyAndToken()),
      ...credDetails,
      ...(credDetails && 'txnTimestamp' in credDetails && { txnTimestamp }),
    };
    endCapture();
    return new Promise((resolve, reject) => {
      if (!isWanted()) {
        return;
      }
      const view: CaptureRef = {};
      launchCLActivity(view, asked, action, {
        onCredential: (credBlock) => {
          if (IntentPayUtil.getInstance().isTooLate(payment.action)) {
            resolve({ type: 'TOO_LATE' });
            return;
          }
          credential = { credBlock, txnTimestamp };
          resolve({ type: 'CREDENTIAL_GIVEN' });
        },
        onError: sayPaymentFailed,
        onFailure: (reason, details) => resolve({ type: 'CREDENTIAL_REFUSED', reason, details }),
        onLiteError: (need) => resolve({ type: 'WALLET_NEEDS', need }),
        onAction: (wanted, sender) => {
          if (wanted === RiloUpiActionCallbackType.TRIGGER_OTP) {
            tell({ type: 'OTP_WANTED', sender });
          }
        },
      }).catch(reject);
      const stopWatching = whenPinPageCloses(() =>
        resolve({ type: 'CREDENTIAL_REFUSED', reason: 'LIFECYCLE_DESTROYED' }),
      );
      endCapture = () => {
        endCapture = () => {};
        stopWatching();
        view.current?.();
        view.current = null;
      };
    });
  }

  /** The page was opened with these parameters; each visit counts once. */
  function visit(params: PageRouteParams): void {
    if (params === lastVisit) {
      return;
    }
    lastVisit = params;
    if (takenVisits.has(params)) {
      // Nobody can go on with that payment here; the history knows what has become of it.
      goHome();
      return;
    }
    takenVisits.add(params);
    tell({ type: 'VISITED', visit: params });
  }

  /** Answers whether the press was the payment's. */
  function pressBack(): boolean {
    const isTaken = takesBackKey(payment, canGoBack());
    if (isTaken) {
      tell({ type: 'BACK_PRESSED' });
    }
    return isTaken;
  }

  const leave = () => tell({ type: 'LEFT' });
  const refresh = () => tell({ type: 'REFRESH_PRESSED' });
  return { visit, leave, refresh, pressBack };
}

type DeedOf<Does extends PaymentDeed['does']> = Extract<PaymentDeed, { does: Does }>;

function start(
  { action: { type, params }, options, isFollowedHere }: DeedOf<'START'>,
  signal: AbortSignal,
) {
  const call = {
    payload: { actionRequestContext: { type, ...params, ...options } },
    noTimeout: true,
    ignoreMiddlewareRouting: isFollowedHere,
  };
  return callBackend(call, signal);
}

/** The backend is told all of them. Here no call is stored: "Refresh" sends this one again itself. */
const submitOptions = {
  noTimeout: true,
  canStoreActionForRetrigger: true,
  ignoreMiddlewareRouting: true,
};

type Outcome = Awaited<ReturnType<typeof askBackend>>;

const isHeldBack = (outcome: Outcome) =>
  outcome !== undefined && !outcome.error && outcome.data === undefined;

function answered(outcome: Outcome): PaymentEvent {
  if (!outcome || outcome.error) {
    return { type: 'FAILED' };
  }
  return {
    type: 'ANSWERED',
    response: outcome.data?.RESPONSE,
    // An empty answer is none either, but nobody has dealt with it.
    isHeldBack: isHeldBack(outcome),
    isCovered: currentRouteName() !== Routes.UPIRoute,
  };
}

/** The library doesn't tell every payment that its page is gone. */
function whenPinPageCloses(run: () => void): () => void {
  let wasUp = false;
  return whenStateChanges(() => {
    const isUp = currentState()?.CLStore.isCLScreenActive ?? false;
    if (wasUp && !isUp) {
      run();
    }
    wasUp = isUp;
  });
}

/** Before the answer comes, which says how the account has fared. */
function remember({ params, payee }: DeedOf<'REMEMBER'>): void {
  const { allowsCcPayment, selectedBankAccountId, paymentAddress, payeeMCC, mode } = params;
  dispatch(
    setTxnContextInfo({
      allowCcPayment: allowsCcPayment === true,
      bankUniqueId: textOf(selectedBankAccountId),
    }),
  );
  if (payeeMCC !== P2P_MCC) {
    return;
  }
  const time = now();
  const number = mode === 'CONTACT' ? textOf(paymentAddress) : '';
  const name = number ? findContact(number)?.name : undefined;
  if (payee) {
    unawaited(() => PayeeDetailsDataStore.updateLastUsedAt(payee, time, name));
  }
  if (number) {
    unawaited(() => MobileToVpaDataStore.updateLastUsedAt(number, time, name));
  }
}

const sayPaymentFailed = () => sayFailed('Transaction failed, please try again');

async function fetchResult({ url = '', params }: Action): Promise<PaymentEvent> {
  const address = addressOf(url, { requestContext: params?.requestContext });
  const { pageUri, path, requestContext } = address;
  // The stores may keep silent, the user has to know what became of the money.
  const dataSyncRequests = await limitWait(dataSyncRequestsOf(address)).catch(() => []);
  const { initiate, select } = Aapi.endpoints.fetchPage;
  const call = initiate({
    payload: { pageUri, requestContext, ...(dataSyncRequests.length > 0 && { dataSyncRequests }) },
    noTimeout: true,
    ignoreMiddlewareRouting: true,
  });
  const { data } = await whenSettled(dispatch(call), select);
  const page = data?.RESPONSE;
  return page && isUsablePage(path, page) ? { type: 'PAGE_CAME', page } : { type: 'FAILED' };
}

/** Its screen finds a page that is at hand in the cache: it isn't fetched, nor its sound played again. */
function openResult({ action, page, intentCloseData }: DeedOf<'OPEN_RESULT'>): void {
  const { url = '', params } = action;
  if (page) {
    const { path, query, requestContext } = addressOf(url, {
      requestContext: params?.requestContext,
    });
    storePageData(dataSyncResponsesIn(page) ?? []);
    writePage(path, page, query, requestContext, true).catch(reportFailedWrite);
  }
  resetAndPersistHomepage(Routes.Home, {
    ...returnNavigationScreenParams(action, {
      intentCloseData,
      navigationAnimation: 'ANIMATE_FADE_IN',
    }),
    url,
    refreshPage: page ? 'NO_REFRESH' : 'HARD_REFRESH',
  });
}

/** Takes the user back to the payment that they have set a UPI PIN for, without the pages of the PIN. */
function openSheet({ action }: DeedOf<'OPEN_SHEET'>): void {
  const { url = '' } = action;
  const params = { ...returnNavigationScreenParams(action), url };
  openOver([Routes.AmountInput, Routes.AmountInputV2], Routes.Home, params);
}

/** An answer may have opened another page over this one, which stays. */
function closePage(): void {
  forgetRoute(Routes.UPIRoute);
  if (isRouteOpen(Routes.UPIRoute)) {
    // Nothing lies below.
    goHome();
  }
}

/** Without its camera: still in front of the same code, that would open the payment again. */
function goHome(): void {
  dispatch(paymentOver());
  navigateToHomepage(true);
}
