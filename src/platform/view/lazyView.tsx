import { useEffect, useState, type ComponentType, type FunctionComponent } from 'react';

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

  return function LazyView(props: Props) {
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
  };
}
