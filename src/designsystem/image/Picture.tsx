import { use, useLayoutEffect, useRef } from 'react';
import { Image, type ImageProps } from 'react-native';
import { PictureWatchContext, type PictureWatch } from './pictureWatch';

/** The toolkit's image. Inside a view that is captured it tells when it has arrived. */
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
  // Android fades pictures in after they have loaded, and tells of a failure by `onError` alone.
  return <Image {...props} fadeDuration={0} onLoadEnd={settle} onError={settle} />;
}

function addressOf(source: ImageProps['source']) {
  return source && typeof source === 'object' && 'uri' in source ? source.uri : source;
}
