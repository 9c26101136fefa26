import {
  createContext,
  use,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useState,
  type ComponentType,
  type FunctionComponent,
  type PropsWithChildren,
  type ReactNode,
} from 'react';
import { limitWait, unawaited } from '../async';

/** How to load the code of each lazy view, and whether it is loaded. */
const loaders = new WeakMap<object, { isLoaded: () => boolean; load: () => Promise<void> }>();

interface LazyViewOptions {
  /** Nothing else on the page moves when this view appears, so the page doesn't wait for it. */
  hasOwnRoom?: boolean;
}

/**
 * Creates a view that loads its code when it is first drawn, and draws nothing until then. React's
 * own `lazy` could show the view up to 300 ms later: it lets that time pass after the last
 * placeholder has appeared anywhere on the page.
 */
export function lazyView<Props extends object>(
  load: () => Promise<ComponentType<Props>>,
  { hasOwnRoom = false }: LazyViewOptions = {},
): FunctionComponent<Props> {
  let loadedView: ComponentType<Props> | undefined;
  let loading: Promise<void> | undefined;

  function ensureLoaded(): Promise<void> {
    loading ??= load().then(
      (view) => {
        loadedView = view;
      },
      (error: unknown) => {
        // The next time that the view is drawn, it tries again: the connection may be back.
        loading = undefined;
        throw error;
      },
    );
    return loading;
  }

  function LazyView(props: Props) {
    const [View, setView] = useState(() => loadedView);
    const isLoaded = View !== undefined;
    usePageWait(!isLoaded && !hasOwnRoom);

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
  loaders.set(LazyView, { isLoaded: () => loadedView !== undefined, load: ensureLoaded });
  return LazyView;
}

/**
 * Loads the code of a view that is likely to be drawn soon, as soon as the app is idle. If that
 * fails, the view loads its code when it is drawn.
 */
export function loadAhead(view: object | undefined): void {
  const loader = view && loaders.get(view);
  if (loader) {
    unawaited(() => requestIdleCallback(() => unawaited(loader.load)));
  }
}

/** Shows its children, such as a title and lazy views, once all `views` have loaded. */
export function WhenLoaded({
  views,
  children,
}: PropsWithChildren<{ views: readonly (object | undefined)[] }>) {
  const missing = () =>
    views
      .flatMap((view) => (view && loaders.get(view)) ?? [])
      .filter((loader) => !loader.isLoaded());
  const [isReady, setReady] = useState(() => missing().length === 0);
  usePageWait(!isReady);

  const load = useEffectEvent(() => Promise.allSettled(missing().map((loader) => loader.load())));
  useEffect(() => {
    if (!isReady) {
      const show = () => setReady(true);
      // The children are shown even if a view fails to load or takes too long. A view that has
      // failed raises the error itself when it is drawn.
      limitWait(load()).then(show, show);
    }
  }, [isReady]);

  return isReady && children;
}

/** Begins a wait, and returns the function that ends it. */
type BeginWait = () => () => void;
const PageWaitContext = createContext<BeginWait | undefined>(undefined);

/** Milliseconds. A view's code may never arrive, so the page then appears without the view. */
const LONGEST_WAIT = 1000;

/**
 * Tells a page to stay hidden until its first views have loaded. Otherwise each view that appears
 * would push down the ones below it. Views that are added later don't hide the page again, since
 * the user may be using it already.
 */
export function HiddenWhileLoading({ children }: { children: (isHidden: boolean) => ReactNode }) {
  const beginOuterWait = use(PageWaitContext);
  const [isHidden, setHidden] = useState(false);
  const [waits] = useState(() => createWaits(setHidden, beginOuterWait));

  // The layout effects of the views inside have run by now, so all their waits are counted. Nothing
  // has been painted yet.
  useLayoutEffect(() => {
    if (!waits.hasAny()) {
      waits.end();
      return undefined;
    }
    const timer = setTimeout(waits.end, LONGEST_WAIT);
    return () => clearTimeout(timer);
  }, [waits, isHidden]);

  return <PageWaitContext value={waits.begin}>{children(isHidden)}</PageWaitContext>;
}

function createWaits(setHidden: (isHidden: boolean) => void, beginOuterWait?: BeginWait) {
  let count = 0;
  let isOver = false;
  const change = (by: 1 | -1) => {
    count += by;
    setHidden(count > 0 && !isOver);
  };
  return {
    begin: () => {
      const endOuterWait = beginOuterWait?.();
      change(1);
      return () => {
        change(-1);
        endOuterWait?.();
      };
    },
    hasAny: () => count > 0,
    end: () => {
      isOver = true;
      setHidden(false);
    },
  };
}

/** Keeps a new page hidden while the calling view still waits for something that it has to show. */
export function usePageWait(isWaiting: boolean): void {
  const beginWait = use(PageWaitContext);
  useLayoutEffect(() => (isWaiting ? beginWait?.() : undefined), [isWaiting, beginWait]);
}
