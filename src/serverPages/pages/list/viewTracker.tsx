import { createContext, useContext, useEffect, useState, type PropsWithChildren } from 'react';
import type { Slot } from '@/network/wire/page';

interface Listener {
  isVisible: boolean;
  visibleCallback?: () => void;
  hiddenCallback?: () => void;
}

/** The list's report about the items on screen. */
interface ViewabilityReport {
  viewableItems: readonly { item: Slot; key: string; isViewable: boolean }[];
}

/** Identifies a slot in its list. The key stays the same when the slot gets other data. */
export function slotKey({ elementId }: Slot, index: number): string {
  return elementId ?? String(index);
}

type ViewTracker = ReturnType<typeof createViewTracker>;

/** Tells the widgets of one list when their slots come on screen and when they leave it. */
export function createViewTracker() {
  const listeners = new Map<string, Listener>();
  let shownKeys: ReadonlySet<string> = new Set();
  let shownIds: ReadonlySet<string | undefined> = new Set();

  const notify = (listener: Listener, isVisible: boolean) => {
    if (listener.isVisible !== isVisible) {
      listener.isVisible = isVisible;
      (isVisible ? listener.visibleCallback : listener.hiddenCallback)?.();
    }
  };

  const show = (slots: readonly Slot[]) => {
    shownIds = new Set(slots.map(({ dataId }) => dataId));
    listeners.forEach((listener, dataId) => notify(listener, shownIds.has(dataId)));
  };

  return {
    /**
     * Adds the listener of a slot, which replaces an earlier listener of the same slot. If the slot
     * is on screen, `visibleCallback` is called at once.
     */
    addViewTrackerListener: (
      dataId: string,
      visibleCallback?: () => void,
      hiddenCallback?: () => void,
    ): { remove: () => void } => {
      const listener: Listener = { isVisible: false, visibleCallback, hiddenCallback };
      listeners.set(dataId, listener);
      // The list only reports changes, so the next report may come much later.
      notify(listener, shownIds.has(dataId));
      return { remove: () => void listeners.delete(dataId) };
    },

    removeAllViewTrackerListener: (): void => listeners.clear(),

    onViewableItemsChanged: ({ viewableItems }: ViewabilityReport): void => {
      // While a list is being rendered again, it may report for a moment that nothing is visible.
      if (viewableItems.length === 0) {
        return;
      }
      const shown = viewableItems.filter(({ isViewable }) => isViewable);
      shownKeys = new Set(shown.map(({ key }) => key));
      show(shown.map(({ item }) => item));
    },

    /** Call this when slots get other data, because the list doesn't report that. */
    onSlotsChanged: (slots: readonly Slot[]): void =>
      show(slots.filter((slot, index) => shownKeys.has(slotKey(slot, index)))),
  };
}

/** Goes around the list of a page. Adding or removing listeners doesn't render anything again. */
export function ViewTrackerProvider({ children }: PropsWithChildren) {
  const [tracker] = useState(createViewTracker);
  return <ViewTrackerContext value={tracker}>{children}</ViewTrackerContext>;
}

const ViewTrackerContext = createContext<ViewTracker | undefined>(undefined);

export function useViewTracker(): ViewTracker {
  const tracker = useContext(ViewTrackerContext);
  if (!tracker) {
    throw new Error('useViewTracker must be used within a ViewTrackerProvider');
  }
  return tracker;
}

/** Whether the slot of a widget is on screen. This is always `true` outside of a tracked list. */
export function useIsOnScreen(dataId?: string): boolean {
  const tracker = useContext(ViewTrackerContext);
  const [isOnScreen, setOnScreen] = useState(false);
  useEffect(() => {
    if (!tracker || !dataId) {
      return undefined;
    }
    const listener = tracker.addViewTrackerListener(
      dataId,
      () => setOnScreen(true),
      () => setOnScreen(false),
    );
    return () => {
      listener.remove();
      setOnScreen(false);
    };
  }, [tracker, dataId]);
  return isOnScreen || !tracker;
}
