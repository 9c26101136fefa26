import { hasNativeCall, nativeModule } from '@/native/nativeModule';
import { setRootBackContext } from '@/navigation/backKey';
import { openRoutes, resetNavigationStack } from '@/navigation/navigationService';
import { Routes } from '@/navigation/Routes';
import type { Action } from '@/network/wire/action';
import type { ActionResponse } from '@/network/wire/answer';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import { IntentTransactionUserAbortData, type IntentCloseData } from '@/network/wire/payment';
import { Upswing } from '@/outside/partnerCards/Upswing';
import { EventManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE, EVENT_TYPE } from '@/platform/analytics/eventNames';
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
  HOLD_MS,
  isTooLate,
  mayBeCancelled,
  askingAppReducer,
  noAskingApp,
  type AskingAppEvent,
} from './askingApp';

/** Ends the payments that another app, or a web page or partner in this one, has asked for. */
export class IntentPayUtil {
  private static instance?: IntentPayUtil;
  private askingApp = noAskingApp;
  /** Whether the user for whom the app has asked is still there. */
  private mayOpenPages = () => true;
  /** Hands the result to the app that has asked, where the phone doesn't wait by itself. */
  private timer?: ReturnType<typeof setTimeout>;
  private returnInsideTimer?: ReturnType<typeof setTimeout>;

  static getInstance(): IntentPayUtil {
    IntentPayUtil.instance ??= new IntentPayUtil();
    return IntentPayUtil.instance;
  }

  /**
   * Another app hears its result in any case, but the pages of the next user, or of a locked app,
   * stay.
   */
  closeIntentWithData(data: IntentCloseData, mayOpenPages = watchAccess()): void {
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
   * Something is sent with a credential: until its answer is here, no app may hear that its payment
   * has failed, and none may come to the front. `started` is the action that it began with.
   */
  followPayment(payment: object, started: Action): (response?: ActionResponse) => void {
    clearTimeout(this.returnInsideTimer);
    // Also where the app waits without an end, as for a mandate.
    setRootBackContext('RegularAppFlow');
    this.follow({ type: 'SENT', payment, started: operationOf(started) });
    return (response) => this.follow({ type: 'ANSWERED', payment, response });
  }

  /** The app that asked last has heard that the user doesn't pay: its pages must not open again. */
  hasGivenUp(): boolean {
    return hasGivenUp(this.askingApp, now());
  }

  /** The app that has asked for this payment has heard that it failed: it must not be sent any more. */
  isTooLate(started: Action): boolean {
    return isTooLate(this.askingApp, operationOf(started), now());
  }

  /** A payment to this address was declined after its bank had been waited for. */
  hearLateDecline(paymentAddress: unknown): void {
    this.follow({ type: 'DECLINED_LATER', paymentAddress });
  }

  /** Whether the app that has asked may be told that the payment has failed. */
  mayCancel(): boolean {
    return mayBeCancelled(this.askingApp);
  }

  /** Drops every result that still waits to be handed over. */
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
      // The phone can't take an end back, only replace it: an empty one says nothing of the money.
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

/** Whether the payment on screen was asked for by a web page or the partner's cards inside this app. */
export const isAskedForInside = (): boolean =>
  openRoutes().some(
    ({ params }) =>
      (params as Partial<PageRouteParams> | undefined)?.screenParams?.isInternalIntent,
  );

/** The partner's cards show what has become of the payment. */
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
    EventManager.triggerGenericClientEvent(
      {
        eventType: CLIENT_EVENT_TYPE.INTENT_EVENT,
        eventName: EVENT_TYPE.CLIENT_INTENT_TIMEOUT,
        params: { msg: 'Intent Transaction Timed Out' },
      },
      ['Vurorov', 'Relic'],
    );
  }
  if (mayOpenPages) {
    openHomepage();
  }
  nativeModule('UPIPayHandlerModule')
    .passUPITxnDataMap(intentPayData)
    .catch(() => sayFailed('Please go back to the other app yourself'));
}

/** Android ends the payment's screen by itself, unless the build lacks the module for it. */
const doesPhoneWait = () =>
  !isIOS && hasNativeCall('UPIPayHandlerModule', 'closeActivityWithDataAfterTimeout');

const openHomepage = () => resetNavigationStack(Routes.Home, { url: '/homepage' });
