import { use, useLayoutEffect, useRef } from 'react';
import { Image, type ImageProps } from 'react-native';
import { PictureWatchContext, type PictureWatch } from './pictureWatch';

/** React Native's image. Inside a `PictureWatchContext` it also reports when it has loaded. */
export function Picture(props: ImageProps) {
  const watch = use(PictureWatchContext);
  return watch ? <WatchedPicture {...props} watch={watch} /> : <Image {...props} />;
}

function WatchedPicture({ watch, ...props }: ImageProps & { watch: PictureWatch }) {
  const end = useRef<() => void>(undefined);
  const address = addressOf(props.source);
  useLayoutEffect(() => {
    const stop = watch.begin();
    end.current = stop;
    return stop;
  }, [watch, address]);

  const settle = () => end.current?.();
  // By default, Android fades pictures in after loading. It reports a failure only by `onError`.
  return <Image {...props} fadeDuration={0} onLoadEnd={settle} onError={settle} />;
}

function addressOf(source: ImageProps['source']) {
  return source && typeof source === 'object' && 'uri' in source ? source.uri : source;
}
