import {
  Activity,
  memo,
  useLayoutEffect,
  useRef,
  useState,
  type ComponentRef,
  type PropsWithChildren,
} from 'react';
import { flushSync } from 'react-dom';
import { StyleSheet, View } from 'react-native';

/**
 * In a browser, a screen has no size while another screen covers it. A list that measures its rows
 * would take their height for 0, and would be scrolled to another place afterwards. So the list is
 * paused while it has no size.
 */
export function WhileSized({ children }: PropsWithChildren) {
  const box = useRef<ComponentRef<typeof View>>(null);
  const [isSized, setSized] = useState(true);
  const [isFrozen, setFrozen] = useState(false);

  useLayoutEffect(() => {
    const observer = new ResizeObserver(([entry]) => {
      const hasSize = !!entry && entry.contentRect.height > 0;
      // The list is told of its new size right after this, and must be hidden or shown by then.
      flushSync(() => setSized(hasSize));
      setFrozen(!hasSize);
    });
    // In a browser, the ref of a view holds its DOM element.
    observer.observe(box.current as unknown as HTMLElement);
    return () => observer.disconnect();
  }, []);

  return (
    <View ref={box} style={styles.box}>
      <Activity mode={isSized ? 'visible' : 'hidden'}>
        <Freezable isFrozen={isFrozen}>{children}</Freezable>
      </Activity>
    </View>
  );
}

/**
 * Keeps new rows from the list until it is visible again. A hidden list doesn't measure new rows.
 * It would use the positions of the old ones, and fail if there are fewer rows now.
 */
const Freezable = memo(
  ({ children }: PropsWithChildren<{ isFrozen: boolean }>) => children,
  (_, { isFrozen }) => isFrozen,
);

const styles = StyleSheet.create({ box: { flex: 1 } });
