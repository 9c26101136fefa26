import { hasNativeCall, nativeModule } from '@/native/nativeModule';
import { rootBackContext, setRootBackContext } from '@/navigation/backKey';
import { openRoutes, resetNavigationStack, returnTo } from '@/navigation/navigationService';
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
import { beginRequest, presentRequest, type OutsideRequest } from '@/session/outsideRequest';
import { watchAccess } from '@/session/session';
import {
  hasGivenUp,
  HOLD_MS,
  isTooLate,
  mayBeCancelled,
  askingAppReducer,
  noAskingApp,
  tookNothing,
  type AskingAppEvent,
  type StartedOperation,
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
  /** The operation that was sent last with a credential. */
  private lastSent?: SentOperation;
  /** For each result, what another app had asked for when the operation began. */
  private readonly requests = new WeakMap<IntentPayData, OutsideRequest>();

  static getInstance(): IntentPayUtil {
    IntentPayUtil.instance ??= new IntentPayUtil();
    return IntentPayUtil.instance;
  }

  /**
   * Called each time that the app is opened by an address. `link` is set if it asks for a payment or a
   * mandate. Another app can also ask by an address that looks like any other. Such an address only
   * begins a new request if the result of the last one is known.
   */
  hearEntry(link?: string): void {
    const isAnother = link !== undefined && link !== presentRequest().link;
    if (isAnother) {
      this.follow({ type: 'ASKED' });
    }
    if (link !== undefined) {
      // The user can cancel this request, whatever has become of the one before it.
      setRootBackContext('IntentPay');
    }
    if (isAnother || presentRequest().endsAt < Infinity) {
      beginRequest(link);
    }
  }

  /**
   * Brings the user back to the page that waits for the payment of this link. Otherwise they could
   * pay a second time. Returns false if no page waits for it any more.
   */
  returnToPayment(link: string): boolean {
    const { started, page = '', isAwaited } = this.lastSent ?? {};
    const isForLink = started?.params?.paymentAddress === link && !started.isAskedForInside;
    return isForLink && isAwaited?.() === true && returnTo(page);
  }

  /**
   * Another app gets its result wherever the user is. Home only opens if `mayOpen` still returns
   * true and the user is still on the same page, so that nobody loses what they do by then. Returns
   * false if no app waits for this any more. `request` is what another app had asked for when the
   * operation began.
   */
  closeIntentWithData(
    data: IntentCloseData,
    mayOpen = watchAccess(),
    request = this.requests.get(data.intentPayData) ?? presentRequest(),
  ): boolean {
    const place = presentPlace();
    const mayOpenPages = () => mayOpen() && isUserAt(place);
    const delay = data.intentClosePageTimeout ?? 0;
    if (data.isInAppIntent) {
      clearTimeout(this.returnInsideTimer);
      this.returnInsideTimer = setTimeout(() => returnInsideApp(data, mayOpenPages()), delay);
      return true;
    }
    const isOver = request !== presentRequest() || request.endsAt <= now();
    if (isOver && !data.isClientIntentTimeout) {
      return false;
    }
    const isCancelled = data.intentPayData === IntentTransactionUserAbortData;
    if (isCancelled && this.isMandateOnItsWay(request)) {
      return true;
    }
    const isResult = !data.isClientIntentTimeout && !isCancelled;
    if (isResult) {
      request.endsAt = now() + delay;
    }
    this.mayOpenPages = mayOpenPages;
    this.follow({ type: 'END_GIVEN', end: data, isResult });
    if (isResult && delay > 0) {
      // If the user leaves the page that counts down, the app gets its result at once.
      void waitForPages(() => !waitsAt(place)).then(() => {
        if (this.askingApp.end === data && now() < this.askingApp.dueAt) {
          request.endsAt = now();
          const end = { ...data, intentClosePageTimeout: 0 };
          this.follow({ type: 'END_GIVEN', end, isResult });
        }
      });
    }
    return true;
  }

  /**
   * Called when anything is sent with a credential. Until the returned function gets the answer, no
   * other app is told that its payment has failed, and none comes to the front. `action` is that with
   * which the operation began, and `request` is what was asked for at that time. `isAwaited` tells
   * whether the page in front still waits for the end of the operation.
   */
  followPayment(
    payment: object,
    action: Action,
    request = presentRequest(),
    isAwaited = () => false,
  ): (response?: ActionResponse) => void {
    const place = presentPlace();
    const started = operationOf(action);
    const sent = { started, page: place?.key, request, isAwaited, isAnswered: false };
    this.lastSent = sent;
    clearTimeout(this.returnInsideTimer);
    const backContext = rootBackContext();
    // `follow` does this only if a result is scheduled. There is none for an app that has asked for
    // a mandate.
    setRootBackContext('RegularAppFlow');
    this.follow({ type: 'SENT', payment, started });
    return (response) => {
      sent.isAnswered = response !== undefined;
      if (tookNothing(response) && request === presentRequest()) {
        // The user can try again, or cancel what the other app has asked for.
        setRootBackContext(backContext);
      }
      this.follow({ type: 'ANSWERED', payment, response });
      this.giveOnceLeft(response?.actionResponseContext, place, request);
    };
  }

  /**
   * Called with an answer that may say how an operation for another app has ended. `place` is where
   * the user waited for it, and `request` is what was asked for when the wait began.
   */
  hearLateAnswer(answer: Answer, place?: Place, request = presentRequest()): void {
    if (answer?.type === 'FAILED_TXN_RESPONSE') {
      const { paymentAddress } = answer.dataMap ?? {};
      this.follow({ type: 'DECLINED_LATER', paymentAddress });
    }
    // If the page waits for a bank, the payment had begun before the wait.
    const sent = this.lastSent?.page === place?.key ? this.lastSent : undefined;
    this.giveOnceLeft(answer, place, sent?.request ?? request);
  }

  /**
   * Whether the app that asked last has been told that the user didn't pay. Its payment must not
   * open again then.
   */
  hasGivenUp(): boolean {
    return hasGivenUp(this.askingApp, now());
  }

  /**
   * Whether the app that asked for this payment has been told that it failed. The payment must not
   * be sent any more then.
   */
  isTooLate(started: Action): boolean {
    return isTooLate(this.askingApp, operationOf(started), now());
  }

  /** Whether the other app may be told that the payment has failed. */
  mayCancel(): boolean {
    return mayBeCancelled(this.askingApp);
  }

  /** Drops every result that hasn't been delivered yet. */
  clearTimer(): void {
    clearTimeout(this.timer);
    clearTimeout(this.returnInsideTimer);
    this.askingApp = noAskingApp;
  }

  /**
   * Whether the user has approved the mandate of this request, but the answer isn't there yet. The
   * app gets that answer then, even if the user opens the mandate once more and cancels it. For a
   * payment, `askingApp` knows this.
   */
  private isMandateOnItsWay(request: OutsideRequest): boolean {
    const { lastSent, askingApp } = this;
    return lastSent?.request === request && !lastSent.isAnswered && !askingApp.end;
  }

  /**
   * Gives the result in an answer as soon as the user has left the page that has waited for it. If
   * they are at the page that shows the result by then, that page gives it after a countdown.
   */
  private giveOnceLeft(answer: Answer, place: Place | undefined, request: OutsideRequest): void {
    const intentPayData = answer?.type === 'INTENT_ACTION_RESPONSE' && answer.closeIntentData;
    if (!isRecord(intentPayData)) {
      return;
    }
    this.requests.set(intentPayData, request);
    void waitForPages(() => !waitsAt(place)).then(() => {
      const { intentCloseData } = pageInFront()?.params ?? {};
      const shown = [intentCloseData, this.askingApp.end].map((end) => end?.intentPayData);
      if (!shown.includes(intentPayData)) {
        this.closeIntentWithData({ intentPayData }, () => false);
      }
    });
  }

  private follow(event: AskingAppEvent): void {
    const [askingApp, effect] = askingAppReducer(this.askingApp, event, now());
    this.askingApp = askingApp;
    if (!effect) {
      return;
    }
    const { mayOpenPages } = this;
    const end = effect.type === 'END' ? effect.end : undefined;
    setRootBackContext(end?.isClientIntentTimeout ? 'IntentPay' : 'RegularAppFlow');
    clearTimeout(this.timer);
    if (doesPhoneWait()) {
      // A scheduled result can't be cancelled, only replaced. An empty result leaves open whether
      // money was taken.
      const result = end?.intentPayData ?? {};
      const delay = end ? (end.intentClosePageTimeout ?? 0) : HOLD_MS;
      unawaited(() =>
        nativeModule('UPIPayHandlerModule').closeActivityWithDataAfterTimeout(result, delay),
      );
    } else if (end) {
      this.timer = setTimeout(
        () => returnToOtherApp(end, mayOpenPages()),
        end.intentClosePageTimeout ?? 0,
      );
    }
  }
}

interface SentOperation {
  started: StartedOperation;
  /** The key of its page. */
  page?: string;
  request: OutsideRequest;
  isAwaited: () => boolean;
  isAnswered: boolean;
}

type Answer = ActionResponse['actionResponseContext'];

/**
 * Whether the page at this place still waits for its operation. A payment page that has waited for
 * the bank is opened again with the address of the result.
 */
const waitsAt = (place?: Place): boolean =>
  isUserAt(place) ||
  (pageInFront()?.key === place?.key && Boolean(pageInFront()?.params?.refreshPage));

const operationOf = ({ params }: Action) => ({ params, isAskedForInside: isAskedForInside() });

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
