import {
  getInjectedData,
  openOwnWebPage,
  openWebPage,
  withoutNativeRedirect,
} from '@/network/routing/webPage';
import type { ActionType, ActionTypes } from '@/network/wire/actionTypes';
import { isRecord, ownEntry, textOf } from '@/platform/json';
import { fetchWhitelistedUrlsConfig } from '@/platform/remoteConfig/fetchWhitelistedUrlsConfig';
import { fetchWebsiteBaseUrl } from '@/platform/remoteConfig/getters';
import { checkIfStringIsUrl, originOf } from '@/platform/text/links';
import type { ActionCase } from '@/serverPages/actions/ActionInvocation';

/** The actions that open a web page inside the app. */
export const webPageCases = {
  CX__OPEN_WEB_VIEW: ({ action: { params } }) => {
    const { requestContext } = params ?? {};
    const url = textOf(requestContext?.url);
    const address = checkIfStringIsUrl(url) ? url : fetchWebsiteBaseUrl() + url;
    if (!checkIfStringIsUrl(address)) {
      return;
    }
    const keys = ownEntry(fetchWhitelistedUrlsConfig(), originOf(address) ?? '');
    openWebPage(
      { url: withoutNativeRedirect(address), params },
      { ...getInjectedData(keys), requestContext },
      { hideNativeNavbar: requestContext?.hideNativeNavbar, retAction: params?.callbackAction },
    );
  },

  CLIENT_INVOKE_WEBVIEW_INJECTED_PARAMS: ({ action }) => openOwnWebPage(action),

  /** The user's entries on the bank's page fill the form that has opened the page. */
  CLIENT_INVOKE_AXIS_FOR_SET_UPI_PIN: ({ action: { url, params }, view: { navigation } }) =>
    new Promise((resolve) => {
      openWebPage({ url, params }, params?.handshakeData, {
        hideNativeNavbar: true,
        onScreenCloseCallback: ({ formData }) => resolve(formReply(formData)),
      });
      // If the user comes back without having sent anything, the action ends without a result.
      const stop = navigation?.addListener('focus', () => {
        stop?.();
        resolve();
      });
    }),
} satisfies Partial<Record<ActionType | ActionTypes, ActionCase>>;

function formReply(formData: unknown): string {
  const fields = Object.entries(isRecord(formData) ? formData : {});
  return `initForm###${fields.map(([name, value]) => `${name}=${String(value)}`).join('&')}`;
}
