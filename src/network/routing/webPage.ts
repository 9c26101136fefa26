import { push } from '@/navigation/navigationService';
import { Routes, ScreenType } from '@/navigation/Routes';
import { getAapiBaseUrl } from '@/network/client/apiAddress';
import type { Action } from '@/network/wire/action';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import { ownEntry } from '@/platform/json';
import type { InjectedDataKey } from '@/platform/remoteConfig/defaults/appSettings';
import { fetchWhitelistedUrlsConfig } from '@/platform/remoteConfig/fetchWhitelistedUrlsConfig';
import { currentState } from '@/platform/storeRef';
import { getSession } from '@/session/session';

/**
 * Opens the web page of an action. The remote settings say which data of the app its address gets.
 */
export function openOwnWebPage({ url = '', params }: Action): void {
  const startData = {
    ...getInjectedData(ownEntry(fetchWhitelistedUrlsConfig(), url)),
    ...params?.requestContext,
  };
  openWebPage({ url: withoutNativeRedirect(url), params }, startData, { hideNativeNavbar: true });
}

/** Opens a web page inside the app. The page finds `startData` in its local storage. */
export function openWebPage(
  { url = '', params }: Pick<Action, 'url' | 'params'>,
  startData: unknown,
  screen: Pick<PageRouteParams, 'hideNativeNavbar' | 'retAction' | 'onScreenCloseCallback'>,
): void {
  push(Routes.Home, {
    screenType: ScreenType.WebView,
    url,
    screenParams: {
      injectedJavascriptData: JSON.stringify(startData),
      preventScreenCapture: params?.requestContext?.preventScreenCapture,
    },
    ...screen,
  });
}

const injectedData: Readonly<Record<InjectedDataKey, () => Record<string, unknown>>> = {
  AT: () => ({ at: getSession()?.at ?? '' }),
  RT: () => ({ rt: getSession()?.rt ?? '' }),
  SIMS_INFO: () => {
    const sims = currentState()?.Device.simCardData?.SIMSlotInfo;
    return sims ? { 'x-sims-info': sims.length > 0 && sims } : {};
  },
  USER_AGENT: () => ({ 'x-user-agent': currentState()?.Device.riloUA }),
  AAPI_BASE_URL: () => ({ base_url: getAapiBaseUrl() }),
};

/** The data that the app gives to a web page. `keys` names the parts that the page may get. */
export function getInjectedData(keys: readonly string[] = []): Record<string, unknown> {
  return Object.assign({}, ...keys.map((key) => ownEntry(injectedData, key)?.()));
}

/** Query parameters that change how the app opens an address. */
export const paramEnums = {
  /** Keeps a link of the app's own website in the web view. */
  SKIP_NATIVE_REDIRECT: 'skip_native_redirect',
} as const;

/** Adds the parameter that keeps a page of the app's own website in the web view. */
export function withoutNativeRedirect(url: string): string {
  const [address = '', ...fragment] = url.split('#');
  const separator = address.includes('?') ? '&' : '?';
  const marked = `${address}${separator}${paramEnums.SKIP_NATIVE_REDIRECT}=true`;
  return [marked, ...fragment].join('#');
}
