import { push } from '@/navigation/navigationService';
import { Routes } from '@/navigation/Routes';
import { ScreenType } from '@/navigation/ScreenType';
import { getInjectedData } from '@/network/webPages/getInjectedData';
import { withoutNativeRedirect } from '@/network/webPages/withoutNativeRedirect';
import type { Action } from '@/network/wire/Action';
import { ownEntry } from '@/platform/json/ownEntry';
import { fetchWhitelistedUrlsConfig } from '@/platform/remoteConfig/fetchWhitelistedUrlsConfig';
import { statusBarHeight } from '@/platform/system/statusBarHeight';

/** Opens a web page inside the app, with the start data that the settings grant its address. */
export function webViewStep({ url = '', params }: Action): void {
  const requestContext = params?.requestContext;
  const startData = {
    ...getInjectedData(ownEntry(fetchWhitelistedUrlsConfig(), url)),
    ...requestContext,
  };
  push(Routes.Home, {
    screenType: ScreenType.WebView,
    url: withoutNativeRedirect(url),
    screenParams: {
      injectedJavascriptData: JSON.stringify(startData),
      layoutParams: { marginTop: statusBarHeight },
      preventScreenCapture: requestContext?.preventScreenCapture,
    },
    hideNativeNavbar: true,
  });
}
