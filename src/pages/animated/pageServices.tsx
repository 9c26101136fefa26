import { createContext, use, useState, type PropsWithChildren } from 'react';
import type { FlatList, NativeScrollEvent, NativeSyntheticEvent } from 'react-native';
import {
  useAnimatedRef,
  useScrollOffset,
  type AnimatedRef,
  type SharedValue,
} from 'react-native-reanimated';
import { createContentSlot } from '@/designsystem/layout/contentSlot';
import type { Slot } from '@/network/wire/page';

const overList = createContentSlot();

export const AnimatedContentComponentProvider = overList.Provider;

/** Lets a widget lay a view over the list of its page. */
export const useAnimatedContentControl = overList.useControl;

export const AnimatedContentComponent = overList.Content;

type ScrollEvent = NativeSyntheticEvent<NativeScrollEvent>;

interface PageScroll extends ScrollListeners {
  flatListRef: AnimatedRef<FlatList<Slot>>;
  /** How far the list is scrolled down, for animations: reading it draws nothing again. */
  scrollY: SharedValue<number>;
}

const ScrollContext = createContext<PageScroll | undefined>(undefined);

/** Stands around the list of a page whose widgets move with its scrolling. */
export function AnimatedMultiWidgetScrollProvider({ children }: PropsWithChildren) {
  const flatListRef = useAnimatedRef<FlatList<Slot>>();
  const scrollY = useScrollOffset(flatListRef);
  const [listeners] = useState(createScrollListeners);
  return <ScrollContext value={{ flatListRef, scrollY, ...listeners }}>{children}</ScrollContext>;
}

export function useAnimatedMultiWidgetScroll(): PageScroll {
  const scroll = use(ScrollContext);
  if (!scroll) {
    throw new Error('The scrolling of an animated page is known only to its widgets');
  }
  return scroll;
}

type ScrollListeners = ReturnType<typeof createScrollListeners>;

function createScrollListeners() {
  const scroll = createListeners<ScrollEvent>();
  const beginDrag = createListeners<void>();
  return {
    addScrollListener: scroll.add,
    triggerScrollListeners: scroll.trigger,
    /** Hears when the user begins to move the list. */
    addScrollBeginDragListener: beginDrag.add,
    triggerScrollBeginDragListeners: () => beginDrag.trigger(),
  };
}

function createListeners<Event>() {
  const listeners = new Set<{ listener: (event: Event) => void }>();
  return {
    add: (listener: (event: Event) => void): { remove: () => void } => {
      const entry = { listener };
      listeners.add(entry);
      return { remove: () => void listeners.delete(entry) };
    },
    trigger: (event: Event): void => listeners.forEach(({ listener }) => listener(event)),
  };
}
