import {
  Activity,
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

  useLayoutEffect(() => {
    const observer = new ResizeObserver(([entry]) => {
      // The list hears of its size right after this.
      flushSync(() => setSized(!!entry && entry.contentRect.height > 0));
    });
    // In a browser a view is its element.
    observer.observe(box.current as unknown as HTMLElement);
    return () => observer.disconnect();
  }, []);

  return (
    <View ref={box} style={styles.box}>
      <Activity mode={isSized ? 'visible' : 'hidden'}>{children}</Activity>
    </View>
  );
}

const styles = StyleSheet.create({ box: { flex: 1 } });
