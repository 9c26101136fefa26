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
  paymentReducer,
  noPayment,
  handlesBackKey,
  type Payment,
  type PaymentEffect,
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
const handledVisits = new WeakSet<PageRouteParams>();

/** Carries out what `paymentFlow` decides, and tells it what has come of that. */
export function createPayment({ show, handlePageNudges }: PaymentScreen) {
  let payment = noPayment;
  let lastVisit: PageRouteParams | undefined;
  /** Only what was begun last is still listened to. */
  let lastTask: object | undefined;
  let endCapture = () => {};
  let starting = new AbortController();
  let handledNeeds = new Set<string>();
  /** Stands nowhere else, and goes with the payment. */
  let credential: { credBlock: unknown; txnTimestamp: string } | undefined;

  function handle(event: PaymentEvent): void {
    const [following, ...effects] = paymentReducer(payment, event);
    payment = following;
    if (payment.phase !== 'PIN') {
      endCapture();
    }
    if (!needsCredential(payment)) {
      credential = undefined;
    }
    if (payment.phase === 'ENDED') {
      lastTask = undefined;
      // A late answer would open a page over the next payment.
      starting.abort();
    } else {
      // A page that closes looks as before.
      show(payment);
    }
    effects.forEach(runEffect);
  }

  function runEffect(effect: PaymentEffect): void {
    (effectRunners[effect.type] as (effect: PaymentEffect) => void)(effect);
  }

  const effectRunners: {
    readonly [Type in PaymentEffect['type']]: (effect: EffectOf<Type>) => void;
  } = {
    REPORT: ({ event, sinks }) => EventManager.triggerGenericClientEvent(event, sinks),
    ADD_CHECKPOINT: ({ checkpoint }) =>
      TimeTracker.getInstance().addCheckpoint(TrackerEventNames.TRANSACTION, checkpoint),
    START: (effect) => {
      handledNeeds = new Set();
      dispatch(paymentStarted(effect.action.params));
      starting = new AbortController();
      const { signal } = starting;
      runTask(async () => answerEvent(await callStart(effect, signal)));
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
    // What it fails with must not keep the payment from going out.
    REMEMBER_PAYEE: (effect) => unawaited(() => rememberPayee(effect)),
    SUBMIT: ({ action }) => {
      if (movesMoney(payment)) {
        // That sheet says that no money was taken, which may no longer be true.
        forgetRoute(Routes.BuisnessDeclineBottomSheet);
      }
      const tellAskingApp = IntentPayUtil.getInstance().followPayment(action, payment.action);
      runTask(async () => {
        const outcome = await askBackend(action, { ...credential, ...submitOptions }).catch(
          () => undefined,
        );
        // Also when the user has left the page.
        tellAskingApp(outcome?.data?.RESPONSE);
        if (isHeldBack(outcome)) {
          // A step of the wallet is under way, and leads on when it is done: home would flash up.
          await limitWait(whenRouteIsLeft(Routes.UPIRoute)).catch(() => undefined);
        }
        return answerEvent(outcome);
      });
    },
    SAY_FAILED: sayPaymentFailed,
    FETCH_RESULT: ({ action }) => runTask(() => fetchResult(action)),
    OPEN_RESULT: (effect) => {
      dispatch(paymentOver());
      openResult(effect);
      handlePageNudges(effect.page?.pageData?.pageNudges);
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
  function runTask(run: (isCurrent: () => boolean) => Promise<PaymentEvent>): void {
    const thisWork = {};
    lastTask = thisWork;
    const hasUserLeft = watchForReset();
    const isCurrent = () => lastTask === thisWork && !hasUserLeft();
    const end = (event: PaymentEvent) => isCurrent() && handle(event);
    run(isCurrent)
      .then(end)
      // An answer that can't be read is none.
      .catch(() => end({ type: 'FAILED' }));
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

  /** The page was opened with these parameters; each visit counts once. */
  function visit(params: PageRouteParams): void {
    if (params === lastVisit) {
      return;
    }
    lastVisit = params;
    if (handledVisits.has(params)) {
      // Nobody can go on with that payment here; the history knows what has become of it.
      goHome();
      return;
    }
    handledVisits.add(params);
    handle({ type: 'PAGE_OPENED', visit: params });
  }

  /** Answers whether the press was the payment's. */
  function pressBack(): boolean {
    const isTaken = handlesBackKey(payment, canGoBack());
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

function callStart(
  { action: { type, params }, options, isFollowedHere }: EffectOf<'START'>,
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

function answerEvent(outcome: Outcome): PaymentEvent {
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
  return page && isUsablePage(path, page) ? { type: 'RESULT_FETCHED', page } : { type: 'FAILED' };
}

/** Its screen finds a page that is at hand in the cache: it isn't fetched, nor its sound played again. */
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

/** Takes the user back to the payment that they have set a UPI PIN for, without the pages of the PIN. */
function openSheet({ action }: EffectOf<'OPEN_SHEET'>): void {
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
