import {
  createContext,
  memo,
  use,
  useEffect,
  useEffectEvent,
  useRef,
  useState,
  type ReactElement,
  type ReactNode,
} from 'react';
import {
  Dimensions,
  FlatList,
  View,
  type HostInstance,
  type StyleProp,
  type ViewStyle,
} from 'react-native';
import type { Signal } from '@/native/signal';
import { NestedPageContext } from './PageList';

/**
 * Signals each scrolling of a page's list, if that list isn't one of React Native's. Only those
 * pass their scroll events on to the lists inside them.
 */
export const ScrollingContext = createContext<Signal<void>['listen'] | undefined>(undefined);

interface Props<Item> {
  items: readonly Item[];
  draw: (item: Item, index: number) => ReactNode;
  /** How many items are drawn at first. */
  first: number;
  /** How many more items are drawn each time that the end comes near. */
  step: number;
  /**
   * The end counts as near if it is at most this far below the window. The unit is window heights.
   */
  threshold: number;
  /**
   * Called when all items are drawn and the end is near. This happens once for each `items`, and
   * again if the user has scrolled away and comes back.
   */
  onEndReached?: () => void;
  /** Shown below the items while there are more of them. */
  loader: ReactElement;
  /** More items can be loaded. */
  hasMore?: boolean;
  style?: StyleProp<ViewStyle>;
}

/**
 * A list inside the list of a page. It draws more items as the user scrolls down. React Native's
 * own list can't be used for this: inside another list, it doesn't report its end if it fits into
 * the window or if the content above it has changed.
 */
export function GrowingList<Item>({
  items,
  draw,
  first,
  step,
  threshold,
  onEndReached,
  loader,
  hasMore = false,
  style,
}: Props<Item>) {
  const [count, setCount] = useState(first);
  const end = useRef<HostInstance>(null);
  const reportedItems = useRef<readonly Item[]>(undefined);
  const isInPage = use(NestedPageContext);

  const checkEnd = () =>
    end.current?.measureInWindow((_x, y, width) => {
      // In a browser, a hidden page has no size.
      const isFar = width === 0 || y > Dimensions.get('window').height * (1 + threshold);
      // Outside of a page's list, nothing may report the scrolling, so all items are drawn at once.
      if (isInPage && isFar) {
        reportedItems.current = undefined;
      } else if (count < items.length) {
        setCount(count + step);
      } else if (reportedItems.current !== items) {
        reportedItems.current = items;
        onEndReached?.();
      }
    });
  const checkEndAgain = useEffectEvent(checkEnd);
  useEffect(() => checkEndAgain(), [items, count]);
  const whenScrolled = use(ScrollingContext);
  useEffect(() => whenScrolled?.(() => checkEndAgain()), [whenScrolled]);

  return (
    <FlatList
      data={noItems}
      renderItem={() => null}
      // This list is empty and only gets the scroll events. A list passes them on to the lists
      // inside.
      onScroll={checkEnd}
      onLayout={checkEnd}
      ListHeaderComponent={
        <>
          <View style={style}>
            {items.slice(0, count).map((item, index) => (
              <Cell key={index} item={item} index={index} draw={draw} />
            ))}
          </View>
          <View ref={end} collapsable={false} />
          {(hasMore || count < items.length) && loader}
        </>
      }
    />
  );
}

const noItems: never[] = [];

interface CellProps {
  item: unknown;
  index: number;
  draw: (item: never, index: number) => ReactNode;
}

/** Renders an item only once, however often the list grows. */
const Cell = memo(({ item, index, draw }: CellProps) => draw(item as never, index));
