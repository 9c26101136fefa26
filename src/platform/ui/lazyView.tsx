import {
  useEffect,
  useEffectEvent,
  useState,
  type ComponentType,
  type FunctionComponent,
  type PropsWithChildren,
} from 'react';
import { limitWait } from '../async';

/** Of each lazy view. */
const codes = new WeakMap<object, { isLoaded: () => boolean; load: () => Promise<void> }>();

/**
 * A view whose code is loaded when it is first drawn; until then it draws nothing. React's own
 * `lazy` would hold it back for 300 ms more, from the last placeholder on the page.
 */
export function lazyView<Props extends object>(
  load: () => Promise<ComponentType<Props>>,
): FunctionComponent<Props> {
  let loadedView: ComponentType<Props> | undefined;
  let loading: Promise<void> | undefined;

  function ensureLoaded(): Promise<void> {
    loading ??= load().then(
      (view) => {
        loadedView = view;
      },
      (error: unknown) => {
        // The connection may be back when the view is next drawn.
        loading = undefined;
        throw error;
      },
    );
    return loading;
  }

  function LazyView(props: Props) {
    const [View, setView] = useState(() => loadedView);
    const isLoaded = View !== undefined;

    useEffect(() => {
      if (isLoaded) {
        return undefined;
      }
      let isGone = false;
      const update = (next: () => ComponentType<Props> | undefined) => {
        if (!isGone) {
          setView(next);
        }
      };
      ensureLoaded().then(
        () => update(() => loadedView),
        (error: unknown) =>
          update(() => {
            throw error;
          }),
      );
      return () => {
        isGone = true;
      };
    }, [isLoaded]);

    return View && <View {...props} />;
  }
  codes.set(LazyView, { isLoaded: () => loadedView !== undefined, load: ensureLoaded });
  return LazyView;
}

/** Keeps back what stands around views, such as their title, until they can all be drawn. */
export function WhenLoaded({
  views,
  children,
}: PropsWithChildren<{ views: readonly (object | undefined)[] }>) {
  const missing = () =>
    views.flatMap((view) => (view && codes.get(view)) ?? []).filter((code) => !code.isLoaded());
  const [isReady, setReady] = useState(() => missing().length === 0);

  const load = useEffectEvent(() => Promise.allSettled(missing().map((code) => code.load())));
  useEffect(() => {
    if (!isReady) {
      const show = () => setReady(true);
      // A view itself raises the error of a load that failed; one that hangs costs no other view.
      limitWait(load()).then(show, show);
    }
  }, [isReady]);

  return isReady && children;
}
