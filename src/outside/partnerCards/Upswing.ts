import { HANDSHAKE_EVENT, PARTNER_CLOSED_EVENT } from '@/native/contracts/partnerCards';
import { nativeModule, onNativeEvent } from '@/native/nativeModule';
import type { Action } from '@/network/wire/action';
import type { ApiCallArgs } from '@/network/wire/actionCall';
import { EventManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE } from '@/platform/analytics/eventNames';
import { unawaited } from '@/platform/async';
import { textOf } from '@/platform/json';
import { copyToClipboard } from '@/platform/system/copyToClipboard';
import { isIOS } from '@/platform/system/platform';
import { sayFailed } from '@/platform/ui/sayFailed';
import { callBackend } from '@/serverPages/actions/askBackend';
import { getSession, watchForReset, whenUnlocked } from '@/session/session';

const sdk = nativeModule('UpswingSdkModule');

/** Runs at every later close too, until another one takes its place. */
let closeSdkAction: (() => void) | undefined;

/** The app's one way to the card partner's screens. */
export const Upswing = {
  invoke(onClose?: () => void): void {
    closeSdkAction = onClose ?? closeSdkAction;
    whenUnlocked(() => void sdk.invokeUpswing().catch(sayNotOpened));
  },

  /** Opens the screen that the action's link names. */
  initializeSdkViaDeeplink({ params }: Action, onClose?: () => void): void {
    closeSdkAction = onClose ?? closeSdkAction;
    const deeplink = isIOS ? params?.deeplinkIos : params?.deeplink;
    whenUnlocked(() => void sdk.initializeSdkViaDeepLink(textOf(deeplink)).catch(sayNotOpened));
  },

  /** Tells the partner who the user is, in the backend's own words. */
  listen(ici?: string, gst?: string): void {
    unawaited(() => (ici && gst ? sdk.upswingSuccess(ici, gst) : sdk.upswingFailure()));
  },

  /** The card's number and expiry. Who can't have them is led to the partner's screens. */
  async copyCardDetailUpswing(deeplink: string): Promise<string | undefined> {
    const hasUserLeft = watchForReset();
    try {
      const details = await sdk.copyCardDetailOfUser(deeplink);
      // The partner leaves the number there, for every other app to read.
      copyToClipboard('""', false);
      reportCardDetails('FETCH_DEETS_SUCCESS');
      return hasUserLeft() ? undefined : details;
    } catch {
      reportCardDetails('FETCH_DEETS_FAILURE');
      if (!hasUserLeft()) {
        Upswing.invoke();
      }
      return undefined;
    }
  },

  logout(): void {
    // It was to follow on the pages of the user who leaves.
    closeSdkAction = undefined;
    unawaited(() => sdk.logout());
  },

  getAccountId: () => getSession()?.accountId,

  getUpswingSdkCbReq: ({ type, params }: Action): ApiCallArgs => ({
    payload: { actionRequestContext: { ...params, type } },
  }),

  /** From then on the partner's question who the user is stays without an answer. */
  unsubscribe: onNativeEvent('UpswingSdkModule', HANDSHAKE_EVENT, () => unawaited(introduceUser)),
};

onNativeEvent('UpswingSdkModule', PARTNER_CLOSED_EVENT, () => closeSdkAction?.());

const sayNotOpened = () => sayFailed('The partner’s cards can’t be opened');

/** The partner waits until it hears something: whatever else comes back is a failure. */
async function introduceUser(): Promise<void> {
  const hasUserLeft = watchForReset();
  const { data } = await callBackend({
    ...Upswing.getUpswingSdkCbReq({
      type: 'KVCBC__UPSWING_CUSTOMER_HANDSHAKE',
      params: { pci: Upswing.getAccountId() },
    }),
    ignoreMiddlewareRouting: true,
    suppressTimeoutError: true,
  });
  // To the partner any answer, even a failure, is one about the user who is here now.
  if (hasUserLeft()) {
    return;
  }
  const context = data?.RESPONSE?.actionResponseContext;
  const { ici, gst } = context?.type === 'KVCBC__UPSWING_INVOKE_SDK' ? context : {};
  Upswing.listen(ici, gst);
}

/** How the app fares in getting the card's number and expiry. */
export function reportCardDetails(
  step: 'FETCH_DEETS_INIT' | 'FETCH_DEETS_SUCCESS' | 'FETCH_DEETS_FAILURE',
): void {
  const name = CLIENT_EVENT_TYPE[step];
  EventManager.triggerGenericClientEvent(
    { eventType: name, eventName: name, params: { bankName: '‘SCC_UTKSIN’' } },
    ['ALL'],
  );
}
