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
 * In a browser a screen under another one has no size. A list that measures its rows would take that
 * for their height, and stand elsewhere afterwards: so it rests meanwhile.
 */
export function WhileSized({ children }: PropsWithChildren) {
  const box = useRef<ComponentRef<typeof View>>(null);
  const [isSized, setSized] = useState(true);
  const [isResting, setResting] = useState(false);

  useLayoutEffect(() => {
    const observer = new ResizeObserver(([entry]) => {
      const hasSize = !!entry && entry.contentRect.height > 0;
      // The list hears of its size right after this.
      flushSync(() => setSized(hasSize));
      setResting(!hasSize);
    });
    // In a browser a view is its element.
    observer.observe(box.current as unknown as HTMLElement);
    return () => observer.disconnect();
  }, []);

  return (
    <View ref={box} style={styles.box}>
      <Activity mode={isSized ? 'visible' : 'hidden'}>
        <Rested isResting={isResting}>{children}</Rested>
      </Activity>
    </View>
  );
}

/**
 * Keeps new rows from the list until it is visible again. A hidden list doesn't measure its rows anew:
 * it would use the positions of the old ones, and fail if there are fewer rows now.
 */
const Rested = memo(
  ({ children }: PropsWithChildren<{ isResting: boolean }>) => children,
  (_, { isResting }) => isResting,
);

const styles = StyleSheet.create({ box: { flex: 1 } });
