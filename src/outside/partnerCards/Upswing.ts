import { HANDSHAKE_EVENT, PARTNER_CLOSED_EVENT } from '@/native/contracts/partnerCards';
import { nativeModule, onNativeEvent } from '@/native/nativeModule';
import type { Action } from '@/network/wire/action';
import type { ApiCallArgs } from '@/network/wire/actionCall';
import { reportEvent } from '@/platform/analytics/EventManager';
import { unawaited } from '@/platform/async';
import { textOf } from '@/platform/json';
import { copyToClipboard } from '@/platform/system/copyToClipboard';
import { isIOS } from '@/platform/system/platform';
import { sayFailed } from '@/platform/ui/sayFailed';
import { callBackend } from '@/serverPages/actions/askBackend';
import { getSession, watchForReset, whenUnlocked } from '@/session/session';

const sdk = nativeModule('UpswingSdkModule');

/** Runs each time that the partner's screens close, until another function replaces it. */
let closeSdkAction: (() => void) | undefined;

/** The only access to the card partner's screens. */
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

  /** Tells the partner who the user is. Both values come from the backend. */
  listen(ici?: string, gst?: string): void {
    unawaited(() => (ici && gst ? sdk.upswingSuccess(ici, gst) : sdk.upswingFailure()));
  },

  /** Returns the card's number and expiry date. If that fails, it opens the partner's screens. */
  async copyCardDetailUpswing(deeplink: string): Promise<string | undefined> {
    const hasUserLeft = watchForReset();
    try {
      const details = await sdk.copyCardDetailOfUser(deeplink);
      // The partner leaves the card number in the clipboard, where every other app could read it.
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
    // The function belongs to a page of the user who is signing out.
    closeSdkAction = undefined;
    unawaited(() => sdk.logout());
  },

  getAccountId: () => getSession()?.accountId,

  getUpswingSdkCbReq: ({ type, params }: Action): ApiCallArgs => ({
    payload: { actionRequestContext: { ...params, type } },
  }),

  /** After this call, the partner gets no answer any more when it asks who the user is. */
  unsubscribe: onNativeEvent('UpswingSdkModule', HANDSHAKE_EVENT, () => unawaited(introduceUser)),
};

onNativeEvent('UpswingSdkModule', PARTNER_CLOSED_EVENT, () => closeSdkAction?.());

const sayNotOpened = () => sayFailed('The partner’s cards can’t be opened');

/** The partner waits for an answer, so anything unexpected from the backend counts as a failure. */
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
  // The partner would apply a late answer, even a failure, to the user who has signed in since.
  if (hasUserLeft()) {
    return;
  }
  const context = data?.RESPONSE?.actionResponseContext;
  const { ici, gst } = context?.type === 'KVCBC__UPSWING_INVOKE_SDK' ? context : {};
  Upswing.listen(ici, gst);
}

/** Reports that the app is getting the card's number and expiry date, and how that has ended. */
export function reportCardDetails(
  step: 'FETCH_DEETS_INIT' | 'FETCH_DEETS_SUCCESS' | 'FETCH_DEETS_FAILURE',
): void {
  reportEvent(step, step, ['ALL'], { bankName: '‘SCC_UTKSIN’' });
}
