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

/** Tells of the scrolling where the list around doesn't hand it on to the lists inside it. */
export const ScrollingContext = createContext<Signal<void>['listen'] | undefined>(undefined);

interface Props<Item> {
  items: readonly Item[];
  draw: (item: Item, index: number) => ReactNode;
  /** How many are drawn at first, and how many more each time. */
  first: number;
  step: number;
  /** How many windows below the window the end counts as near. */
  threshold: number;
  /** All are drawn and the end is near: once for each list of items, and again after it was left. */
  onEndReached?: () => void;
  /** Stands below the items while there are more. */
  loader: ReactElement;
  hasMore?: boolean;
  style?: StyleProp<ViewStyle>;
}

/**
 * A list in the list of a page, drawn further and further as the user reads on. The toolkit's own
 * never hears of its end when it fits the window, or when what stands above it has changed.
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
  const toldOf = useRef<readonly Item[]>(undefined);
  const isInPage = use(NestedPageContext);

  const look = () =>
    end.current?.measureInWindow((_x, y, width) => {
      // A page that is hidden in a browser has no sizes.
      const isFar = width === 0 || y > Dimensions.get('window').height * (1 + threshold);
      // Outside the list of a page nobody may tell of the scrolling.
      if (isInPage && isFar) {
        toldOf.current = undefined;
      } else if (count < items.length) {
        setCount(count + step);
      } else if (toldOf.current !== items) {
        toldOf.current = items;
        onEndReached?.();
      }
    });
  const lookAgain = useEffectEvent(look);
  useEffect(() => lookAgain(), [items, count]);
  const whenScrolled = use(ScrollingContext);
  useEffect(() => whenScrolled?.(() => lookAgain()), [whenScrolled]);

  return (
    <FlatList
      data={nothing}
      renderItem={() => null}
      // The toolkit's lists hand their scrolling on to those inside them.
      onScroll={look}
      onLayout={look}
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

const nothing: never[] = [];

interface CellProps {
  item: unknown;
  index: number;
  draw: (item: never, index: number) => ReactNode;
}

/** Drawn once, however long the list grows. */
const Cell = memo(({ item, index, draw }: CellProps) => draw(item as never, index));
