import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { View } from 'react-native';
import { useWebPage } from './useWebPage';
import { LoadingIndicatorView, WebPageFrame } from './WebPageFrame';
import { isWebAddress, START_DATA_KEY, startDataFor } from './webPageRules';

/**
 * What the page's own script reports, as no page of another origin can be watched or written to from
 * here: that it has loaded, where it wants to go, or what it posts to the app.
 */
interface Report {
  loaded?: true;
  wanted?: string;
  message?: string;
}

/** A web page inside the app, in the browser. */
export function WebviewWidget({ url }: { url: string }) {
  const { startData, style, receive, mayLoad } = useWebPage(url);
  const frame = useRef<HTMLIFrameElement>(null);
  const [isLoading, setLoading] = useState(true);
  const [shown, setShown] = useState({ startUrl: url, address: url, load: 0 });
  if (shown.startUrl !== url) {
    setShown({ startUrl: url, address: url, load: 0 });
  }

  const take = useEffectEvent(({ source, origin, data }: MessageEvent<Report | null>) => {
    if (!source || source !== frame.current?.contentWindow) {
      return;
    }
    const { loaded, wanted, message } = data ?? {};
    if (loaded) {
      const text = startDataFor(origin, url, startData);
      if (text !== undefined) {
        source.postMessage({ [START_DATA_KEY]: text }, { targetOrigin: origin });
      }
    }
    if (typeof wanted === 'string' && isWebAddress(wanted) && mayLoad(wanted)) {
      setShown(({ load }) => ({ startUrl: url, address: wanted, load: load + 1 }));
    }
    if (typeof message === 'string') {
      receive(message, origin);
    }
  });
  useEffect(() => {
    const listen = (event: MessageEvent) => take(event);
    window.addEventListener('message', listen);
    return () => window.removeEventListener('message', listen);
  }, []);

  return (
    <WebPageFrame>
      <View style={[{ flex: 1 }, style]}>
        {isWebAddress(shown.address) && (
          <iframe
            // Another sandbox holds only for a new frame.
            key={shown.load}
            ref={frame}
            title="Web page"
            src={shown.address}
            sandbox={sandboxOf(shown.address)}
            allow="autoplay"
            style={{ flex: 1, border: 0 }}
            onLoad={() => setLoading(false)}
          />
        )}
      </View>
      {isLoading && <LoadingIndicatorView />}
    </WebPageFrame>
  );
}

/** No page can replace the app. One that comes from where the app does could read its storage too. */
function sandboxOf(address: string): string {
  const isOfApp = new URL(address).origin === window.location.origin;
  return `allow-scripts allow-forms${isOfApp ? '' : ' allow-same-origin'}`;
}
