import { launchCLActivity } from '@/money/credentials/useCLActivity';
import { RiloUpiActionCallbackType } from '@/native/contracts/npciLibrary';
import {
  closeBetween,
  closePageBelow,
  forgetRoute,
  navigateToHomepage,
  openOver,
  openRoutes,
  push,
  pushOnTop,
  resetAndPersistHomepage,
  returnTo,
} from '@/navigation/navigationService';
import { pageInFront, whenPageIsLeft, waitForPages } from '@/navigation/place';
import type { OpenRoute } from '@/navigation/routeDescriptor';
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
import { P2P_MCC } from '@/platform/remoteConfig/merchantCategory';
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
import type { HandlePageNudges } from '@/serverPages/pages/nudges/usePageNudge';
import { deleteEntryMeta } from '@/session/AuthSlice';
import type { OutsideRequest } from '@/session/outsideRequest';
import { watchForReset } from '@/session/session';
import { askToCheckPayee } from '../askToCheckPayee';
import { IntentPayUtil } from '../IntentPayUtil';
import { pageAfterRefusal } from '../startedPayment';
import {
  handlesBackKey,
  leadsToResult,
  needsCredential,
  noPayment,
  paymentReducer,
  showsOutcome,
  type Payment,
  type PaymentEffect,
  type PaymentEvent,
} from './paymentFlow';
import { prepareWallet, repairWallet } from './walletSteps';

/** The parts of the payment page that a payment uses. */
interface PaymentScreen {
  show: (payment: Payment) => void;
  handlePageNudges: HandlePageNudges;
}

/**
 * After an error the app may mount its open pages again with the same parameters. If that started
 * the payment again, the money would be taken twice, and from the UPI Lite wallet without asking.
 */
const handledVisits = new WeakSet<PageRouteParams>();

/**
 * Ends the payment of the payment page that was opened last. When Android draws the app anew, that
 * page is gone without having been closed, and its payment goes on until the next one begins.
 */
let endLastPayment = () => {};

/** Runs the effects that `paymentReducer` returns, and reports back to it by events. */
export function createPayment({ show, handlePageNudges }: PaymentScreen) {
  let payment = noPayment;
  let lastVisit: PageRouteParams | undefined;
  /** The outcome of any earlier task is ignored. */
  let lastTask: object | undefined;
  let endCapture = () => {};
  let stopWaiting = () => {};
  let handledNeeds = new Set<string>();
  /** The page from which the payment was started. It is only set once that page has closed. */
  let origin: OpenRoute | undefined;
  /** The only copy of the credential. It is dropped as soon as the payment no longer needs it. */
  let credential: { credBlock: unknown; txnTimestamp: string } | undefined;

  function handle(event: PaymentEvent): void {
    const [nextPayment, ...effects] = paymentReducer(payment, event);
    payment = nextPayment;
    if (payment.phase !== 'PIN') {
      endCapture();
    }
    if (!needsCredential(payment)) {
      credential = undefined;
    }
    if (payment.phase !== 'SENT' && payment.phase !== 'RESULT') {
      stopWaiting();
    }
    if (payment.phase === 'ENDED') {
      lastTask = undefined;
    } else {
      // A payment that has ended isn't shown: the page keeps its look while it closes.
      show(payment);
    }
    runEffects(effects);
  }

  /**
   * Runs the effects in their order. Those that show how the payment went wait until the user is
   * back at the payment page, and so do all effects after them.
   */
  function runEffects([effect, ...others]: readonly PaymentEffect[]): void {
    if (!effect) {
      return;
    }
    if (showsOutcome.has(effect.type) && !isInFront()) {
      void whenInFront().then((isBack) => isBack && runEffects([effect, ...others]));
      return;
    }
    (effectRunners[effect.type] as (effect: PaymentEffect) => void)(effect);
    runEffects(others);
  }

  const isInFront = () => pageInFront()?.params === lastVisit;

  /** Returns false once the page has closed or has got another payment. */
  async function whenInFront(): Promise<boolean> {
    const visited = lastVisit;
    await waitForPages(() => isInFront() || !openRoutes().some(({ params }) => params === visited));
    return isInFront() && lastVisit === visited;
  }

  /**
   * Brings the user back to this page. Returns false if it doesn't lead to the result of a payment
   * that was sent.
   */
  function returnToResult(): boolean {
    const page = openRoutes().find(({ params }) => params === lastVisit);
    return leadsToResult(payment) && returnTo(page?.key ?? '');
  }

  const effectRunners: {
    readonly [Type in PaymentEffect['type']]: (effect: EffectOf<Type>) => void;
  } = {
    REPORT: ({ event, sinks }) => EventManager.triggerGenericClientEvent(event, sinks),
    ADD_CHECKPOINT: ({ checkpoint }) =>
      TimeTracker.getInstance().addCheckpoint(TrackerEventNames.TRANSACTION, checkpoint),
    START: (effect) => {
      handledNeeds = new Set();
      origin = undefined;
      runTask(async () => answerEvent(await callStart(effect)));
    },
    PREPARE_WALLET: ({ request: context }) =>
      runTask(async (isCurrent) => ({
        type: 'WALLET_STEP_ENDED',
        end: await prepareWallet({ context, isCurrent, handledNeeds }),
      })),
    REPAIR_WALLET: ({ request: context, need }) =>
      runTask(async (isCurrent) => {
        const { credDetails = {} } = context.clLibraryAction?.params ?? {};
        const end = await repairWallet(need, credDetails, { context, isCurrent, handledNeeds });
        return { type: 'WALLET_STEP_ENDED', end };
      }),
    ASK_FOR_CREDENTIAL: (effect) => runTask((isCurrent) => capture(effect, isCurrent)),
    RESEND_OTP: ({ action: { type, params } }) =>
      void callBackend({ payload: { actionRequestContext: { type, ...params } } }),
    // A failure here must not keep the payment from being sent.
    REMEMBER_PAYEE: (effect) => unawaited(() => rememberPayee(effect)),
    SUBMIT: ({ action }) => {
      if (!isInFront() && lastVisit) {
        // A link has opened another page behind the PIN page. The user hasn't seen that page yet,
        // and expects to see the payment.
        pushOnTop(Routes.UPIRoute, lastVisit);
      }
      const tellAskingApp = IntentPayUtil.getInstance().followPayment(
        action,
        payment.action,
        lastVisit?.screenParams?.outsideRequest as OutsideRequest | undefined,
        returnToResult,
      );
      limitWaiting();
      runTask(async () => {
        const outcome = await askBackend(action, { ...credential, ...submitOptions }).catch(
          () => undefined,
        );
        // The asking app gets the answer even if the user has left the payment page.
        tellAskingApp(outcome?.data?.RESPONSE);
        return answerEvent(outcome);
      });
    },
    SAY_FAILED: sayPaymentFailed,
    ASK_TO_CHECK_PAYEE: ({ number, vpa, isNew }) => {
      if (isNew) {
        unawaited(() => MobileToVpaDataStore.changeVpa(number, vpa));
      }
      askToCheckPayee(isNew);
    },
    CLOSE_ORIGIN: () => {
      origin = closePageBelow(Routes.UPIRoute);
    },
    REOPEN_ORIGIN: () =>
      origin && push(origin.name as Routes, pageAfterRefusal(origin.params, lastVisit)),
    CLOSE_WAY_BACK: () => closeBetween([Routes.BottomTab], Routes.UPIRoute),
    FETCH_RESULT: ({ action }) => {
      limitWaiting();
      runTask(() => fetchResult(action));
    },
    OPEN_RESULT: (effect) => {
      openResult(effect);
      handlePageNudges(effect.page?.pageData?.pageNudges);
    },
    OPEN_SHEET: openSheet,
    RETURN_TO_AMOUNT: ({ page }) =>
      push(Routes.AmountInputV2, { ...page, screenParams: lastVisit?.screenParams }),
    END_INTENT: ({ outcome }) => {
      dispatch(deleteEntryMeta());
      IntentPayUtil.getInstance().closeIntentWithData(outcome);
    },
    // A page that an answer has opened over the payment page stays open.
    CLOSE: closePage,
    GO_HOME: () => (isInFront() ? goHome() : closePage()),
  };

  /**
   * Starts a task and handles its outcome as an event, unless another task has started since, the
   * payment has ended or the user has signed out. As long as the credential is kept, the answer to
   * any call with it counts.
   */
  function runTask(run: (isCurrent: () => boolean) => Promise<PaymentEvent>): void {
    const thisTask = {};
    lastTask = thisTask;
    const sent = credential;
    const hasUserLeft = watchForReset();
    const isCurrent = () => lastTask === thisTask && !hasUserLeft();
    const isLateAnswer = ({ type }: PaymentEvent) =>
      type === 'ANSWERED' && sent !== undefined && sent === credential && !hasUserLeft();
    const end = (event: PaymentEvent) => (isCurrent() || isLateAnswer(event)) && handle(event);
    run(isCurrent)
      .then(end)
      // An answer that can't be read counts as a failed call.
      .catch(() => end({ type: 'FAILED' }));
  }

  /** Acts as if the call that starts now had failed if its answer takes too long. */
  function limitWaiting(): void {
    stopWaiting();
    stopWaiting = whenAnswerIsOverdue(() => handle({ type: 'FAILED' }));
  }

  async function capture(
    { request, action }: EffectOf<'ASK_FOR_CREDENTIAL'>,
    isCurrent: () => boolean,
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
      if (!isCurrent()) {
        return;
      }
      const view: CaptureRef = {};
      launchCLActivity(view, asked, action, {
        onCredential: (credBlock) => {
          if (IntentPayUtil.getInstance().isTooLate(payment.action)) {
            resolve({ type: 'ASKING_APP_GAVE_UP' });
            return;
          }
          credential = { credBlock, txnTimestamp };
          resolve({ type: 'CREDENTIAL_GIVEN' });
        },
        onError: sayPaymentFailed,
        onFailure: (reason, details) => resolve({ type: 'CREDENTIAL_FAILED', reason, details }),
        onLiteError: (need) => resolve({ type: 'WALLET_NEEDS_STEP', need }),
        onAction: (wanted, sender) => {
          if (wanted === RiloUpiActionCallbackType.TRIGGER_OTP) {
            handle({ type: 'OTP_REQUESTED', sender });
          }
        },
      }).catch(reject);
      const stopWatching = whenPinPageCloses(() =>
        resolve({ type: 'CREDENTIAL_FAILED', reason: 'LIFECYCLE_DESTROYED' }),
      );
      endCapture = () => {
        endCapture = () => {};
        stopWatching();
        view.current?.();
        view.current = null;
      };
    });
  }

  /**
   * Called whenever the page is drawn with other parameters. The same ones are handled only once.
   */
  function visit(params: PageRouteParams): void {
    if (params === lastVisit) {
      return;
    }
    lastVisit = params;
    if (handledVisits.has(params)) {
      // This payment can't be continued here. The history shows what has become of it.
      goHome();
      return;
    }
    handledVisits.add(params);
    if (endLastPayment !== leave) {
      endLastPayment();
      endLastPayment = leave;
    }
    handle({ type: 'PAGE_OPENED', visit: params });
    void whenPageIsLeft(Routes.UPIRoute).then(() => {
      // While the PIN page covers everything, a link may open another page behind it.
      if (!currentState()?.CLStore.isCLScreenActive) {
        handle({ type: 'PAGE_LEFT' });
      }
    });
  }

  /** Returns whether the payment has handled the press. */
  function pressBack(): boolean {
    const isTaken = handlesBackKey(payment);
    if (isTaken) {
      handle({ type: 'BACK_PRESSED' });
    }
    return isTaken;
  }

  const leave = () => handle({ type: 'PAGE_CLOSED' });
  const refresh = () => handle({ type: 'REFRESH_PRESSED' });
  return { visit, leave, refresh, pressBack };
}

type EffectOf<Type extends PaymentEffect['type']> = Extract<PaymentEffect, { type: Type }>;

function callStart({ action: { type, params }, options, isFollowedHere }: EffectOf<'START'>) {
  return callBackend({
    payload: { actionRequestContext: { type, ...params, ...options } },
    noTimeout: true,
    ignoreMiddlewareRouting: isFollowedHere,
  });
}

/**
 * The backend receives all of these. `canStoreActionForRetrigger` has no effect in the app, where
 * "Refresh" sends the call again.
 */
const submitOptions = {
  noTimeout: true,
  canStoreActionForRetrigger: true,
  ignoreMiddlewareRouting: true,
};

type Outcome = Awaited<ReturnType<typeof askBackend>>;

function answerEvent(outcome: Outcome): PaymentEvent {
  if (!outcome || outcome.error) {
    return { type: 'FAILED' };
  }
  return {
    type: 'ANSWERED',
    response: outcome.data?.RESPONSE,
    // The data of an empty answer is `null`.
    isHeldBack: outcome.data === undefined,
  };
}

/** How long the answer to a payment may take, in milliseconds. */
const LONGEST_WAIT = 60_000;
/** How long it may take after the phone is online again. Its call was probably lost before. */
const WAIT_AFTER_RETURN = 5_000;

/**
 * Calls `run` once the answer to a call takes too long, unless the returned function is called. On
 * Android, React Native's client has no time limit, and may not notice that a connection has died.
 */
function whenAnswerIsOverdue(run: () => void): () => void {
  const timers = [setTimeout(run, LONGEST_WAIT)];
  const isOnline = () => currentState()?.Device.activeInternetConnection !== false;
  let wasOnline = isOnline();
  const stopWatching = whenStateChanges(() => {
    if (isOnline() && !wasOnline) {
      timers.push(setTimeout(run, WAIT_AFTER_RETURN));
    }
    wasOnline = isOnline();
  });
  return () => {
    timers.forEach(clearTimeout);
    stopWatching();
  };
}

/**
 * Watches the state, since `pinPageReports` doesn't tell every payment that the page has closed.
 */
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

/** Runs before the payment is sent: its outcome is recorded for the account that is stored here. */
function rememberPayee({ params, payee }: EffectOf<'REMEMBER_PAYEE'>): void {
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
  // A store that never answers must not keep the user from seeing what became of the money.
  const dataSyncRequests = await limitWait(dataSyncRequestsOf(address)).catch(() => []);
  const { initiate, select } = Aapi.endpoints.fetchPage;
  const call = initiate({
    payload: { pageUri, requestContext, ...(dataSyncRequests.length > 0 && { dataSyncRequests }) },
    noTimeout: true,
    ignoreMiddlewareRouting: true,
  });
  const { data } = await whenSettled(dispatch(call), select);
  const page = data?.RESPONSE;
  return page && isUsablePage(path, page) ? { type: 'RESULT_FETCHED', page } : { type: 'FAILED' };
}

/**
 * Opens the screen of the result. A page that has been fetched goes into the cache first. Otherwise
 * the screen would fetch it and play its sound once more.
 */
function openResult({ action, page, intentCloseData }: EffectOf<'OPEN_RESULT'>): void {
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

/** Returns to the payment for which the user has set a UPI PIN, and closes the pages of the PIN. */
function openSheet({ action }: EffectOf<'OPEN_SHEET'>): void {
  const { url = '' } = action;
  const params = { ...returnNavigationScreenParams(action), url };
  openOver([Routes.AmountInput, Routes.AmountInputV2], Routes.Home, params);
}

const closePage = () => forgetRoute(Routes.UPIRoute);

/** Keeps home's camera closed: it may still see the same code, and would open the payment again. */
const goHome = () => navigateToHomepage(true);
