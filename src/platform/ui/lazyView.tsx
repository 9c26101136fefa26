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

/** Of each lazy view. */
const codes = new WeakMap<object, { isLoaded: () => boolean; load: () => Promise<void> }>();

interface LazyViewOptions {
  /** Nothing around the view moves when it appears, so no page waits for it. */
  hasOwnRoom?: boolean;
}

/**
 * A view whose code is loaded when it is first drawn; until then it draws nothing. React's own
 * `lazy` would hold it back for 300 ms more, from the last placeholder on the page.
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
  codes.set(LazyView, { isLoaded: () => loadedView !== undefined, load: ensureLoaded });
  return LazyView;
}

/**
 * Loads the code of a view that is likely to be drawn soon, once nothing else is to be done. Where
 * that fails, it is loaded when drawn.
 */
export function loadAhead(view: object | undefined): void {
  const code = view && codes.get(view);
  if (code) {
    unawaited(() => requestIdleCallback(() => unawaited(code.load)));
  }
}

/** Keeps back what stands around views, such as their title, until they can all be drawn. */
export function WhenLoaded({
  views,
  children,
}: PropsWithChildren<{ views: readonly (object | undefined)[] }>) {
  const missing = () =>
    views.flatMap((view) => (view && codes.get(view)) ?? []).filter((code) => !code.isLoaded());
  const [isReady, setReady] = useState(() => missing().length === 0);
  usePageWait(!isReady);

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

/** Begins a wait, and returns what ends it. */
type BeginWait = () => () => void;
const PageWaitContext = createContext<BeginWait | undefined>(undefined);

/** In milliseconds. Code may never arrive: then the page comes without it. */
const LONGEST_WAIT = 1000;

/**
 * Tells a page to stay out of sight while the views that it begins with are loaded, or each of them
 * would push away what lies below it. Later ones find the page in use, and hide nothing.
 */
export function FirstSight({ children }: { children: (isHidden: boolean) => ReactNode }) {
  const beginOuterWait = use(PageWaitContext);
  const [isHidden, setHidden] = useState(false);
  const [waits] = useState(() => createWaits(setHidden, beginOuterWait));

  // Runs after the same effects of the views inside, and before anything is painted.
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

/** Keeps the page out of sight that begins with this view, which can't be drawn yet. */
export function usePageWait(isWaiting: boolean): void {
  const beginWait = use(PageWaitContext);
  useLayoutEffect(() => (isWaiting ? beginWait?.() : undefined), [isWaiting, beginWait]);
}
