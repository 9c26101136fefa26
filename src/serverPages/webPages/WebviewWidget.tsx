import { useEffect, useRef } from 'react';
import type { WebView } from 'react-native-webview';
import { LastingWebView } from './LastingWebView';
import { useWebPage } from './useWebPage';
import { LoadingIndicatorView, WebPageFrame } from './WebPageFrame';
import { isWebAddress, startDataScript } from './webPageRules';

/**
 * The library's defaults, and frames whose content the page itself writes. iOS also asks for these.
 */
const loadable = ['http://*', 'https://*', 'about:srcdoc'];

/**
 * A web page inside the app. By default, the library keeps files and mixed content out of the view,
 * and hands links that aren't web addresses, such as phone numbers, to the system. On Android it
 * lets every page use the camera once the app may use it, and offers no way to refuse.
 */
export function WebviewWidget({ url }: { url: string }) {
  const view = useRef<WebView<object>>(null);
  const { startData, style, receive, mayLoad } = useWebPage(url);
  const script = startDataScript(url, startData);

  useEffect(() => {
    if (startData !== undefined) {
      view.current?.injectJavaScript(script);
    }
  }, [startData, script]);

  return (
    <WebPageFrame>
      <LastingWebView
        ref={view}
        // Android loads the first address without calling `onShouldStartLoadWithRequest`.
        source={{ uri: isWebAddress(url) ? url : 'about:blank' }}
        originWhitelist={loadable}
        style={style}
        injectedJavaScript={script}
        onMessage={({ nativeEvent }) => receive(nativeEvent.data, nativeEvent.url)}
        // Only iOS tells whether a request comes from a frame inside the page.
        onShouldStartLoadWithRequest={({ url: wanted, isTopFrame }) =>
          (isTopFrame as boolean | undefined) === false || mayLoad(wanted)
        }
        // A link that asks for a new window opens in this view.
        setSupportMultipleWindows={false}
        mediaPlaybackRequiresUserAction={false}
        startInLoadingState
        renderLoading={LoadingIndicatorView}
      />
    </WebPageFrame>
  );
}
