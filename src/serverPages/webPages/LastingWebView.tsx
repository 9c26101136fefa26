import { useEffect, useReducer, type RefObject } from 'react';
import { StyleSheet, View } from 'react-native';
import { WebView, type WebViewProps } from 'react-native-webview';
import { TesselButton } from '@/designsystem/button/TesselButton';
import { useIsSeen } from '@/designsystem/pager/Pager';
import { TextView } from '@/designsystem/text/TextView';
import { now } from '@/platform/chance';
import { firstProcess, hasGivenUp, webProcessReducer } from './webProcess';

interface Props extends WebViewProps {
  ref?: RefObject<WebView<object> | null>;
}

/**
 * A web view that recovers when the phone ends its process. After that, the old view can't be used
 * any more on Android and stays white on an iPhone, so a new view opens the page again.
 */
export function LastingWebView(props: Props) {
  const [process, change] = useReducer(webProcessReducer, firstProcess);
  const isSeen = useIsSeen();
  const { view, hasEnded } = process;
  useEffect(() => {
    if (hasEnded && isSeen) {
      change({ type: 'SEEN' });
    }
  }, [hasEnded, isSeen]);

  if (hasGivenUp(process)) {
    return (
      <View style={styles.failed}>
        <TextView>This page can’t be shown</TextView>
        <TesselButton
          value={{ title: 'Try again', buttonViewType: 'SOLID' }}
          onClick={() => change({ type: 'RETRIED' })}
        />
      </View>
    );
  }
  const end = () => change({ type: 'ENDED', view, time: now() });
  return hasEnded ? null : (
    <WebView<object>
      key={view}
      {...props}
      onContentProcessDidTerminate={end}
      onRenderProcessGone={end}
    />
  );
}

const styles = StyleSheet.create({
  failed: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 16, padding: 24 },
});
