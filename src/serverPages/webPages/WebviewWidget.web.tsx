import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { View } from 'react-native';
import { originOf } from '@/platform/text/links';
import { useWebPage } from './useWebPage';
import { LoadingIndicatorView, WebPageFrame } from './WebPageFrame';
import { isWebAddress, START_DATA_KEY, startDataFor } from './webPageRules';

/**
 * What the page's own script reports, as no page of another origin can be watched or written to from
 * here: that it has loaded, where it wants to go, or what it posts to the app.
 */
interface Report {
  hasLoaded?: true;
  wanted?: string;
  message?: string;
}

/** A web page inside the app, in the browser. */
export function WebviewWidget({ url }: { url: string }) {
  const { startData, style, receive, mayLoad } = useWebPage(url);
  const frame = useRef<HTMLIFrameElement>(null);
  const [isLoading, setLoading] = useState(isWebAddress(url));
  const [shown, setShown] = useState({ address: url, load: 0 });
  const [loaded, setLoaded] = useState<{ page: MessageEventSource; origin: string }>();

  const take = useEffectEvent(({ source, origin, data }: MessageEvent<Report | null>) => {
    if (!source || source !== frame.current?.contentWindow) {
      return;
    }
    const { hasLoaded, wanted, message } = data ?? {};
    if (hasLoaded) {
      setLoaded({ page: source, origin });
    }
    if (typeof wanted === 'string' && isWebAddress(wanted) && mayLoad(wanted)) {
      setShown(({ load }) => ({ address: wanted, load: load + 1 }));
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

  useEffect(() => {
    const text = loaded && startDataFor(loaded.origin, url, startData);
    if (text !== undefined) {
      loaded?.page.postMessage({ [START_DATA_KEY]: text }, { targetOrigin: loaded.origin });
    }
  }, [loaded, url, startData]);

  return (
    <WebPageFrame>
      <View style={[{ flex: 1 }, style]}>
        <iframe
          // Another sandbox holds only for a new frame.
          key={shown.load}
          ref={frame}
          title="Web page"
          src={isWebAddress(shown.address) ? shown.address : undefined}
          sandbox={sandboxOf(shown.address)}
          allow="autoplay"
          style={{ flex: 1, border: 0, background: 'white' }}
          onLoad={() => setLoading(false)}
        />
      </View>
      {isLoading && <LoadingIndicatorView />}
    </WebPageFrame>
  );
}

/** No page can replace the app. One that comes from where the app does could read its storage too. */
function sandboxOf(address: string): string {
  const isOfApp = originOf(address) === window.location.origin;
  return `allow-scripts allow-forms${isOfApp ? '' : ' allow-same-origin'}`;
}
