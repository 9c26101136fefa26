import { nativeModule } from '@/native/nativeModule';
import { unawaited } from '@/platform/async';
import { WEB_ORIGIN } from '@/platform/settings/buildSettings';
import { LastingWebView } from '@/serverPages/webPages/LastingWebView';

export interface EmbeddedPageProps {
  address: string;
  /** Names the frame to people who don't see it. */
  title: string;
}

/** A page of somebody else's inside one of the app. It gets none of the app's data. */
export function EmbeddedPage({ address, title }: EmbeddedPageProps) {
  return (
    <LastingWebView
      // The film service plays nothing for somebody without a name.
      source={{ uri: address, headers: { Referer: WEB_ORIGIN } }}
      accessibilityLabel={title}
      allowsFullscreenVideo
      allowsInlineMediaPlayback
      // Android would open it where nobody sees it, and iOS in this small frame.
      onOpenWindow={({ nativeEvent }) =>
        unawaited(() => nativeModule('SystemLauncher').openUrl(nativeEvent.targetUrl))
      }
    />
  );
}
