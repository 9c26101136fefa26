import {
  createContext,
  use,
  useRef,
  useState,
  type PropsWithChildren,
  type RefObject,
} from 'react';
import type { FlatList } from 'react-native';
import type { EdgeInsets } from 'react-native-safe-area-context';
import { createContentSlot } from '@/designsystem/layout/contentSlot';
import type { Slot } from '@/network/wire/page';
import { isIOS } from '@/platform/system/platform';
import { actuatedNormalizeVertical } from '@/platform/system/windowSize';
import { createPageScroll, type PageScroll } from './scrolling';

/** The place over the list of an animated page where a widget can draw a view. */
const overList = createContentSlot();

export const AnimatedContentComponentProvider = overList.Provider;

/** Lets a widget draw a view over the list of its page. */
export const useAnimatedContentControl = overList.useControl;

export const AnimatedContentComponent = overList.Content;

interface AnimatedPageScroll extends PageScroll {
  flatListRef: RefObject<FlatList<Slot> | null>;
}

const ScrollContext = createContext<AnimatedPageScroll | undefined>(undefined);

/** Goes around the list of a page, so that its widgets can follow how it is scrolled. */
export function AnimatedMultiWidgetScrollProvider({ children }: PropsWithChildren) {
  const flatListRef = useRef<FlatList<Slot>>(null);
  const [scroll] = useState(createPageScroll);
  return <ScrollContext value={{ flatListRef, ...scroll }}>{children}</ScrollContext>;
}

export function useAnimatedMultiWidgetScroll(): AnimatedPageScroll {
  const scroll = use(ScrollContext);
  if (!scroll) {
    throw new Error('The scrolling of an animated page is known only to its widgets');
  }
  return scroll;
}

/** The height of an animated page's navigation bar, including the room for the status bar. */
export const barHeight = ({ top }: EdgeInsets): number =>
  actuatedNormalizeVertical(isIOS ? 48 : 64) + top;
