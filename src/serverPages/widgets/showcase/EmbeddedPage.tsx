import { nativeModule } from '@/native/nativeModule';
import { unawaited } from '@/platform/async';
import { WEB_ORIGIN } from '@/platform/settings/buildSettings';
import { LastingWebView } from '@/serverPages/webPages/LastingWebView';

export interface EmbeddedPageProps {
  address: string;
  /** The name that screen readers read for the page. */
  title: string;
}

/** Shows a web page of another company inside a page. The web page gets none of the app's data. */
export function EmbeddedPage({ address, title }: EmbeddedPageProps) {
  return (
    <LastingWebView
      // The film service refuses to play films for a page that doesn't say where it comes from.
      source={{ uri: address, headers: { Referer: WEB_ORIGIN } }}
      accessibilityLabel={title}
      allowsFullscreenVideo
      allowsInlineMediaPlayback
      // Without this, Android would open new windows invisibly, and iOS in this small frame.
      onOpenWindow={({ nativeEvent }) =>
        unawaited(() => nativeModule('SystemLauncher').openUrl(nativeEvent.targetUrl))
      }
    />
  );
}
