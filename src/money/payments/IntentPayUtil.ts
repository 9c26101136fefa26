import { hasNativeCall, nativeModule } from '@/native/nativeModule';
import { rootBackContext, setRootBackContext } from '@/navigation/backKey';
import { openRoutes, resetNavigationStack } from '@/navigation/navigationService';
import { isUserAt, pageInFront, presentPlace, waitForPages, type Place } from '@/navigation/place';
import { Routes } from '@/navigation/Routes';
import type { Action } from '@/network/wire/action';
import type { ActionResponse } from '@/network/wire/answer';
import {
  IntentTransactionUserAbortData,
  type IntentCloseData,
  type IntentPayData,
} from '@/network/wire/payment';
import { Upswing } from '@/outside/partnerCards/Upswing';
import { reportEvent } from '@/platform/analytics/EventManager';
import { EVENT_TYPE } from '@/platform/analytics/eventNames';
import { unawaited } from '@/platform/async';
import { now } from '@/platform/chance';
import { isRecord } from '@/platform/json';
import { isIOS } from '@/platform/system/platform';
import { sayFailed } from '@/platform/ui/sayFailed';
import {
  BackToPartnerCardAction,
  clientAction,
} from '@/serverPages/actions/errorScreens/errorScreenActions';
import {
  beginOutsideRequest,
  presentOutsideRequest,
  resumeOutsideRequest,
  type OutsideRequest,
} from '@/session/outsideRequest';
import { watchAccess } from '@/session/session';
import {
  hasGivenUp,
  isCountingDown,
  isPaymentFor,
  isTooLate,
  mayCancel,
  askingAppReducer,
  noAskingApp,
  tookNothing,
  type AskingAppEvent,
} from './askingApp';

/**
 * Hands the result of a payment to whoever asked for it, and leads the user back there: to another
 * app, or to the partner's cards inside this one.
 */
export class IntentPayUtil {
  private static instance?: IntentPayUtil;
  private askingApp = noAskingApp;
  /** Returns false if the user has signed out since, or the app is locked. */
  private mayOpenPages = () => true;
  /** Delivers the result to the other app if the phone doesn't do so by itself. */
  private timer?: ReturnType<typeof setTimeout>;
  private returnInsideTimer?: ReturnType<typeof setTimeout>;
  /** The operation that was sent last. */
  private lastSent?: {
    started: Action;
    outsideRequest: OutsideRequest;
    returnToResult: () => boolean;
  };
  /** The last outside request whose result is known. */
  private decidedRequest?: OutsideRequest;
  /** For each result, the request of its operation. */
  private readonly outsideRequests = new WeakMap<IntentPayData, OutsideRequest>();

  static getInstance(): IntentPayUtil {
    IntentPayUtil.instance ??= new IntentPayUtil();
    return IntentPayUtil.instance;
  }

  /**
   * Called when the app is opened by an address, unless `returnToPayment` has returned true. `link` is
   * set if the address asks for a payment or a mandate. Another app can also ask by an address that
   * looks like any other. Without a new link, a new request only begins if the result of the last one
   * is known.
   */
  hearEntry(link?: string): void {
    const isNew = link !== undefined && link !== this.askingApp.link;
    if (isNew || this.decidedRequest === presentOutsideRequest()) {
      beginOutsideRequest();
    }
    if (isNew) {
      this.follow({ type: 'ASKED', link });
    }
    if (link !== undefined) {
      // The user can cancel this request, whatever has become of the one before it.
      setRootBackContext('IntentPay');
    }
  }

  /**
   * Brings the user back to the page that waits for the payment of this link or shows its result.
   * Otherwise they could pay a second time. Returns false if no such page is open.
   */
  returnToPayment(link: string): boolean {
    const { lastSent, askingApp } = this;
    if (link === askingApp.link && isCountingDown(askingApp, this.time())) {
      // The user is at the page with the result, which leads back to the other app.
      return true;
    }
    if (!lastSent || !isPaymentFor(link, lastSent.started) || !lastSent.returnToResult()) {
      return false;
    }
    if (lastSent.outsideRequest !== presentOutsideRequest()) {
      // Another app has asked in between. The result goes to the one that asks now.
      resumeOutsideRequest(lastSent.outsideRequest);
      this.follow({ type: 'ASKED', link });
    }
    return true;
  }

  /**
   * Called when an app begins to wait for a payment, when the user cancels it, and with its result.
   * Another app gets its result wherever the user is. Home only opens if `mayOpen` still returns
   * true and the user is still on the same page, so that nobody loses what they do by then. Returns
   * false if no app waits for this any more.
   */
  closeIntentWithData(
    end: IntentCloseData,
    mayOpen = watchAccess(),
    outsideRequest = this.outsideRequests.get(end.intentPayData) ?? presentOutsideRequest(),
  ): boolean {
    const place = presentPlace();
    const mayOpenPages = () => mayOpen() && isUserAt(place);
    if (end.isInAppIntent) {
      clearTimeout(this.returnInsideTimer);
      this.returnInsideTimer = setTimeout(
        () => returnInsideApp(end, mayOpenPages()),
        end.intentClosePageTimeout ?? 0,
      );
      return true;
    }
    if (!end.isClientIntentTimeout && this.isOver(outsideRequest)) {
      return false;
    }
    this.mayOpenPages = mayOpenPages;
    if (end.isClientIntentTimeout) {
      this.follow({ type: 'WAIT_BEGUN', end });
    } else if (end.intentPayData === IntentTransactionUserAbortData) {
      this.follow({ type: 'CANCELLED', end });
    } else {
      this.decidedRequest = outsideRequest;
      this.giveResult(end, place);
    }
    return true;
  }

  /**
   * Called when anything is sent with a credential. Until the returned function gets the answer, no
   * other app is told that its payment has failed, and none comes to the front. `started` is the
   * action with which the operation began. `returnToResult` brings the user back to the page of the
   * operation, and returns false if no page leads to its result any more.
   */
  followPayment(
    operation: object,
    started: Action,
    outsideRequest = presentOutsideRequest(),
    returnToResult = () => false,
  ): (response?: ActionResponse) => void {
    const place = presentPlace();
    const isForOthers = isAskedForInside() || outsideRequest !== presentOutsideRequest();
    this.lastSent = { started, outsideRequest, returnToResult };
    clearTimeout(this.returnInsideTimer);
    const backContext = rootBackContext();
    // `follow` does this only if a result is scheduled. There is none for an app that has asked for
    // a mandate.
    setRootBackContext('RegularAppFlow');
    this.follow({ type: 'SENT', operation, started, isForOthers });
    return (response) => {
      if (tookNothing(response) && outsideRequest === presentOutsideRequest()) {
        // The user can try again, or cancel what the other app has asked for.
        setRootBackContext(backContext);
      }
      this.follow({ type: 'ANSWERED', operation, response });
      this.giveOnceLeft(response?.actionResponseContext, place, outsideRequest);
    };
  }

  /**
   * Called with an answer that may say how an operation for another app has ended. `place` is where
   * the user waited for it.
   */
  hearLateAnswer(answer: Answer, place?: Place, outsideRequest = presentOutsideRequest()): void {
    if (answer?.type === 'FAILED_TXN_RESPONSE') {
      this.follow({ type: 'DECLINED_LATER', link: answer.dataMap?.paymentAddress });
    }
    this.giveOnceLeft(answer, place, outsideRequest);
  }

  /**
   * Whether the app that asked last has been told that the user didn't pay. Its payment must not
   * open again then.
   */
  hasGivenUp(): boolean {
    return hasGivenUp(this.askingApp, this.time());
  }

  /**
   * Whether the app that asked for this payment has been told that it failed. The payment must not
   * be sent any more then.
   */
  isTooLate(started: Action): boolean {
    return !isAskedForInside() && isTooLate(this.askingApp, started, this.time());
  }

  /** Whether the other app may be told that the payment has failed. */
  mayCancel(): boolean {
    return mayCancel(this.askingApp);
  }

  /** Drops every result that hasn't been delivered yet. */
  clearTimer(): void {
    clearTimeout(this.timer);
    clearTimeout(this.returnInsideTimer);
    this.askingApp = noAskingApp;
  }

  /** Whether another app has asked since, or the app that asked has got its result. */
  private isOver(outsideRequest: OutsideRequest): boolean {
    return (
      outsideRequest !== presentOutsideRequest() ||
      (outsideRequest === this.decidedRequest && !isCountingDown(this.askingApp, this.time()))
    );
  }

  /**
   * Gives a result after its delay. If the user leaves the page that counts down, the app gets it at
   * once.
   */
  private giveResult(end: IntentCloseData, place?: Place): void {
    this.follow({ type: 'RESULT_KNOWN', end });
    void whenLeft(place).then(() => {
      if (this.askingApp.end === end && this.time() < this.askingApp.dueAt) {
        this.follow({ type: 'RESULT_KNOWN', end: { ...end, intentClosePageTimeout: 0 } });
      }
    });
  }

  /**
   * Gives the result in an answer as soon as the user has left the page that has waited for it. If
   * they are at the page that shows the result by then, that page gives it after a countdown.
   */
  private giveOnceLeft(
    answer: Answer,
    place: Place | undefined,
    outsideRequest: OutsideRequest,
  ): void {
    const intentPayData = answer?.type === 'INTENT_ACTION_RESPONSE' && answer.closeIntentData;
    if (!isRecord(intentPayData)) {
      return;
    }
    this.outsideRequests.set(intentPayData, outsideRequest);
    void whenLeft(place).then(() => {
      const { intentCloseData } = pageInFront()?.params ?? {};
      const shown = [intentCloseData, this.askingApp.end].map((end) => end?.intentPayData);
      if (!shown.includes(intentPayData)) {
        this.closeIntentWithData({ intentPayData }, () => false);
      }
    });
  }

  /**
   * The time by which `askingApp` decides. If iOS has suspended the app, a result can be overdue. It
   * still counts down then, because the other app doesn't have it yet.
   */
  private time(): number {
    return this.timer ? Math.min(now(), this.askingApp.dueAt - 1) : now();
  }

  private follow(event: AskingAppEvent): void {
    const [askingApp, scheduled] = askingAppReducer(this.askingApp, event, this.time());
    this.askingApp = askingApp;
    if (!scheduled) {
      return;
    }
    const { mayOpenPages } = this;
    const { end, delay } = scheduled;
    setRootBackContext(end?.isClientIntentTimeout ? 'IntentPay' : 'RegularAppFlow');
    clearTimeout(this.timer);
    this.timer = undefined;
    if (doesPhoneWait()) {
      // A scheduled result can't be cancelled, only replaced. An empty result leaves open whether
      // money was taken.
      const result = end?.intentPayData ?? {};
      unawaited(() =>
        nativeModule('UPIPayHandlerModule').closeActivityWithDataAfterTimeout(result, delay),
      );
    } else if (end) {
      this.timer = setTimeout(() => {
        this.timer = undefined;
        returnToOtherApp(end, mayOpenPages());
      }, delay);
    }
  }
}

type Answer = ActionResponse['actionResponseContext'];

/**
 * Waits until the user has left the page that has waited for an operation. A payment page that has
 * waited for the bank is opened again with the address of the result, which doesn't count.
 */
const whenLeft = (place?: Place): Promise<void> =>
  waitForPages(() => {
    const { key, params } = pageInFront() ?? {};
    return !isUserAt(place) && !(key === place?.key && params?.refreshPage);
  });

/**
 * Whether a web page or the partner's cards inside this app have asked for the payment on screen.
 */
export const isAskedForInside = (): boolean =>
  openRoutes().some(({ params }) => params?.screenParams?.isInternalIntent);

/** Opens the partner's cards, which show how the payment went. */
function returnInsideApp({ intentPayData }: IntentCloseData, mayOpenPages: boolean): void {
  if (!mayOpenPages) {
    return;
  }
  const { deeplink, deeplinkIos } = intentPayData;
  const params =
    deeplink && deeplinkIos ? { deeplinkIos, deeplink } : BackToPartnerCardAction.params;
  openHomepage();
  Upswing.initializeSdkViaDeeplink(clientAction('', { params }));
}

function returnToOtherApp(
  { intentPayData, isClientIntentTimeout }: IntentCloseData,
  mayOpenPages: boolean,
): void {
  if (isClientIntentTimeout) {
    reportEvent('INTENT_EVENT', EVENT_TYPE.CLIENT_INTENT_TIMEOUT, ['Vurorov', 'Relic'], {
      msg: 'Intent Transaction Timed Out',
    });
  }
  if (mayOpenPages) {
    openHomepage();
  }
  nativeModule('UPIPayHandlerModule')
    .passUPITxnDataMap(intentPayData)
    .catch(() => sayFailed('Please go back to the other app yourself'));
}

/**
 * Android closes the payment's screen by itself, unless the build lacks the native module for it.
 */
const doesPhoneWait = () =>
  !isIOS && hasNativeCall('UPIPayHandlerModule', 'closeActivityWithDataAfterTimeout');

const openHomepage = () => resetNavigationStack(Routes.Home, { url: '/homepage' });
