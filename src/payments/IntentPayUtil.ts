import { BackToPartnerCardAction, clientAction } from '@/actions/errorScreens/errorScreenActions';
import { nativeModule } from '@/native/nativeModule';
import { resetNavigationStack } from '@/navigation/navigationService';
import { Routes } from '@/navigation/Routes';
import type { IntentCloseData, IntentPayData } from '@/network/wire/payment';
import { Upswing } from '@/partnerCards/Upswing';
import { EventManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE, EVENT_TYPE } from '@/platform/analytics/eventNames';
import { unawaited } from '@/platform/async';
import { isIOS } from '@/platform/system/platform';
import { watchAccess } from '@/session/session';

/** Ends the payments that another app, or a web page or partner in this one, has asked for. */
export class IntentPayUtil {
  private static instance?: IntentPayUtil;
  private timer?: ReturnType<typeof setTimeout>;

  static getInstance(): IntentPayUtil {
    IntentPayUtil.instance ??= new IntentPayUtil();
    return IntentPayUtil.instance;
  }

  /**
   * Android itself waits with the result for another app; all other closes wait here. Another app
   * hears its result in any case, but the pages of the next user, or of a locked app, stay.
   */
  closeIntentWithData(data: IntentCloseData, mayOpenPages?: () => boolean): void {
    if (data.isInAppIntent || isIOS) {
      this.startTimer(data, data.intentClosePageTimeout ?? 0, mayOpenPages);
    } else {
      UPIPayDataNativeCallback(data.intentPayData, data.intentClosePageTimeout);
    }
  }

  /** Takes the place of the close that waits. */
  startTimer(data: IntentCloseData, delay: number, mayOpenPages = watchAccess()): void {
    this.clearTimer();
    const close = data.isInAppIntent ? returnInsideApp : returnToOtherApp;
    this.timer = setTimeout(() => close(data, mayOpenPages()), delay);
  }

  clearTimer(): void {
    clearTimeout(this.timer);
  }
}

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
  UPIPayDataNativeCallback(intentPayData);
}

const openHomepage = () => resetNavigationStack(Routes.Home, { url: '/homepage' });

/** Hands the result to the phone, which returns it to the app that asked for the payment. */
export function UPIPayDataNativeCallback(result: IntentPayData, delay = 0): void {
  const { passUPITxnDataMap, closeActivityWithDataAfterTimeout } =
    nativeModule('UPIPayHandlerModule');
  unawaited(() =>
    isIOS ? passUPITxnDataMap(result) : closeActivityWithDataAfterTimeout(result, delay),
  );
}
