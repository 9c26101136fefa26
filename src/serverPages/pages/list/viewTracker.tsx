import { createContext, useContext, useEffect, useState, type PropsWithChildren } from 'react';
import type { Slot } from '@/network/wire/page';

interface Listener {
  isVisible: boolean;
  visibleCallback?: () => void;
  hiddenCallback?: () => void;
}

/** What a list tells of the items on screen. */
interface ViewabilityReport {
  viewableItems: readonly { item: Slot; key: string; isViewable: boolean }[];
}

/** Names a slot in its list. It stays the same when the slot gets other data. */
export function slotKey({ elementId }: Slot, index: number): string {
  return elementId ?? String(index);
}

type ViewTracker = ReturnType<typeof createViewTracker>;

/** Tells the widgets of one list when their slots come on screen and when they leave it. */
export function createViewTracker() {
  const listeners = new Map<string, Listener>();
  let shownKeys: ReadonlySet<string> = new Set();
  let shownIds: ReadonlySet<string | undefined> = new Set();

  const tell = (listener: Listener, isVisible: boolean) => {
    if (listener.isVisible !== isVisible) {
      listener.isVisible = isVisible;
      (isVisible ? listener.visibleCallback : listener.hiddenCallback)?.();
    }
  };

  const show = (slots: readonly Slot[]) => {
    shownIds = new Set(slots.map(({ dataId }) => dataId));
    listeners.forEach((listener, dataId) => tell(listener, shownIds.has(dataId)));
  };

  return {
    /** A new listener takes its slot for hidden. It replaces an earlier one of the same slot. */
    addViewTrackerListener: (
      dataId: string,
      visibleCallback?: () => void,
      hiddenCallback?: () => void,
    ): { remove: () => void } => {
      const listener: Listener = { isVisible: false, visibleCallback, hiddenCallback };
      listeners.set(dataId, listener);
      // The next report may be far off: a list only reports changes.
      tell(listener, shownIds.has(dataId));
      return { remove: () => void listeners.delete(dataId) };
    },

    removeAllViewTrackerListener: (): void => listeners.clear(),

    onViewableItemsChanged: ({ viewableItems }: ViewabilityReport): void => {
      // A list that is being redrawn reports none for a moment.
      if (viewableItems.length === 0) {
        return;
      }
      const shown = viewableItems.filter(({ isViewable }) => isViewable);
      shownKeys = new Set(shown.map(({ key }) => key));
      show(shown.map(({ item }) => item));
    },

    /** A list reports nothing when a slot that it shows gets other data. */
    onSlotsChanged: (slots: readonly Slot[]): void =>
      show(slots.filter((slot, index) => shownKeys.has(slotKey(slot, index)))),
  };
}

/** Stands around the list of a page. Its listeners are no drawn state: they redraw nothing. */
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

/** Whether a widget's slot is on screen. Where no list tells, it counts as being there. */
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
