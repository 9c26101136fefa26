import { hasNativeCall, nativeModule } from '@/native/nativeModule';
import { setRootBackContext } from '@/navigation/backKey';
import { openRoutes, resetNavigationStack } from '@/navigation/navigationService';
import { isUserAt, presentPlace, waitForPages } from '@/navigation/place';
import { Routes } from '@/navigation/Routes';
import { intentCloseData } from '@/network/routing/endOfPayment';
import type { Action } from '@/network/wire/action';
import type { ActionResponse } from '@/network/wire/answer';
import { IntentTransactionUserAbortData, type IntentCloseData } from '@/network/wire/payment';
import { Upswing } from '@/outside/partnerCards/Upswing';
import { reportEvent } from '@/platform/analytics/EventManager';
import { EVENT_TYPE } from '@/platform/analytics/eventNames';
import { unawaited } from '@/platform/async';
import { now } from '@/platform/chance';
import { isIOS } from '@/platform/system/platform';
import { sayFailed } from '@/platform/ui/sayFailed';
import {
  BackToPartnerCardAction,
  clientAction,
} from '@/serverPages/actions/errorScreens/errorScreenActions';
import { watchAccess } from '@/session/session';
import {
  hasGivenUp,
  isForAskingApp,
  HOLD_MS,
  isTooLate,
  mayBeCancelled,
  askingAppReducer,
  noAskingApp,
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

  static getInstance(): IntentPayUtil {
    IntentPayUtil.instance ??= new IntentPayUtil();
    return IntentPayUtil.instance;
  }

  /**
   * Another app gets its result in any case. Home only opens if `mayOpenPages` still returns true
   * and the user is still on the same page, so that nobody loses what they do by then.
   */
  closeIntentWithData(
    data: IntentCloseData,
    mayOpen = watchAccess(),
    place = presentPlace(),
  ): void {
    const mayOpenPages = () => mayOpen() && isUserAt(place);
    if (data.isInAppIntent) {
      clearTimeout(this.returnInsideTimer);
      this.returnInsideTimer = setTimeout(
        () => returnInsideApp(data, mayOpenPages()),
        data.intentClosePageTimeout ?? 0,
      );
      return;
    }
    const isResult =
      !data.isClientIntentTimeout && data.intentPayData !== IntentTransactionUserAbortData;
    this.mayOpenPages = mayOpenPages;
    this.follow({ type: 'END_GIVEN', end: data, isResult });
  }

  /**
   * Called when anything is sent with a credential. Until the returned function gets the answer, no
   * other app is told that its payment has failed, and none comes to the front. `started` is the
   * action with which the operation began.
   */
  followPayment(payment: object, started: Action): (response?: ActionResponse) => void {
    const place = presentPlace();
    clearTimeout(this.returnInsideTimer);
    // `follow` does this only if a result is scheduled. There is none for an app that has asked for
    // a mandate.
    setRootBackContext('RegularAppFlow');
    this.follow({ type: 'SENT', payment, started: operationOf(started) });
    return (response) => {
      this.follow({ type: 'ANSWERED', payment, response });
      const context = response?.actionResponseContext;
      if (context?.type === 'INTENT_ACTION_RESPONSE') {
        // The page of the result gives it to the app. If the user is elsewhere, the app would wait
        // until they come back.
        void waitForPages(() => !isUserAt(place)).then(
          () =>
            isForAskingApp(this.askingApp, payment) &&
            this.closeIntentWithData(intentCloseData(context.type, context), undefined, place),
        );
      }
    };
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

  /** Called when the bank declines a payment to this address after the app has waited for it. */
  hearLateDecline(paymentAddress: unknown): void {
    this.follow({ type: 'DECLINED_LATER', paymentAddress });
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
