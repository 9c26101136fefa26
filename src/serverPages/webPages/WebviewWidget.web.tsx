import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { View } from 'react-native';
import { originOf } from '@/platform/text/links';
import { useWebPage } from './useWebPage';
import { LoadingIndicatorView, WebPageFrame } from './WebPageFrame';
import { isWebAddress, START_DATA_KEY, startDataFor } from './webPageRules';

/**
 * A report from the script inside the web page. The script is needed because the app can neither
 * watch nor change a page of another origin.
 */
interface Report {
  hasLoaded?: true;
  /** The address that the page wants to open. */
  wanted?: string;
  /** A message that the page has posted to the app. */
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
          // A frame ignores a change of its sandbox, so each address gets a new frame.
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

/**
 * The permissions of a web page. No page may replace the app. A page with the app's own origin is
 * also treated as foreign, because otherwise it could read the app's storage.
 */
function sandboxOf(address: string): string {
  const isOfApp = originOf(address) === window.location.origin;
  return `allow-scripts allow-forms${isOfApp ? '' : ' allow-same-origin'}`;
}
