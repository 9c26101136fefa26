import { WebView } from 'react-native-webview';
import { WEB_ORIGIN } from '@/platform/settings/buildSettings';

export interface EmbeddedPageProps {
  address: string;
  /** Names the frame to people who don't see it. */
  title: string;
}

/** A page of somebody else's inside one of the app. It gets none of the app's data. */
export function EmbeddedPage({ address, title }: EmbeddedPageProps) {
  return (
    <WebView
      // The film service plays nothing for somebody without a name.
      source={{ uri: address, headers: { Referer: WEB_ORIGIN } }}
      accessibilityLabel={title}
      allowsFullscreenVideo
      allowsInlineMediaPlayback
    />
  );
}
