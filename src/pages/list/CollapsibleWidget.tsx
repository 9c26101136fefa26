import { useEffect, useRef, useState, type PropsWithChildren } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import type { HeaderValue } from '@/network/wire/value';
import { Header } from '@/widgets/Header';

/** A widget under its header, which may hide it. */
export function CollapsibleWidget({
  header,
  children,
}: PropsWithChildren<{ header: HeaderValue }>) {
  const [isExpanded, setExpanded] = useState(!header.collapsed);
  const { isMoving, opening, open, close } = useOpening(isExpanded);
  const [height, setHeight] = useState(0);

  const toggle = () => {
    if (header.collapsible && (isExpanded ? close() : open())) {
      setExpanded(!isExpanded);
    }
  };

  // What stands below moves along with the body, which comes from under its header.
  const frame = isMoving
    ? { height: Animated.multiply(opening, height), overflow: 'hidden' as const }
    : isExpanded
      ? styles.filling
      : styles.hidden;
  const translateY = opening.interpolate({ inputRange: [0, 1], outputRange: [-25, 0] });
  return (
    <View style={styles.filling}>
      <Header value={header} isCollapsed={isExpanded} onPress={toggle} />
      <Animated.View aria-hidden={!isExpanded} style={frame}>
        <Animated.View
          style={[
            isMoving ? styles.atFullHeight : styles.filling,
            { opacity: opening, transform: [{ translateY }] },
          ]}
          onLayout={({ nativeEvent }) => setHeight(nativeEvent.layout.height)}
        >
          {children}
        </Animated.View>
      </Animated.View>
    </View>
  );
}

/** From 0, closed, to 1. Both ways answer whether they have begun: an opening is never cut short. */
function useOpening(isOpenAtFirst: boolean) {
  const [opening] = useState(() => new Animated.Value(isOpenAtFirst ? 1 : 0));
  const [isMoving, setMoving] = useState(false);
  const isOpening = useRef(false);
  useEffect(() => () => opening.stopAnimation(), [opening]);

  function move(toValue: 0 | 1): boolean {
    if (isOpening.current) {
      return false;
    }
    isOpening.current = toValue === 1;
    setMoving(true);
    // Only the app's own code can animate a height.
    Animated.timing(opening, { toValue, duration: 200, useNativeDriver: false }).start(
      ({ finished }) => {
        if (finished) {
          isOpening.current = false;
          setMoving(false);
        }
      },
    );
    return true;
  }
  return { isMoving, opening, open: () => move(1), close: () => move(0) };
}

const styles = StyleSheet.create({
  filling: { flex: 1 },
  hidden: { display: 'none' },
  atFullHeight: { position: 'absolute', top: 0, left: 0, right: 0 },
});
