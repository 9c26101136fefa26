import { useEffect, useLayoutEffect, useRef, useState, type PropsWithChildren } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import type { HeaderValue } from '@/network/wire/value';
import { Header } from '@/serverPages/widgets/Header';

/** A widget under its header, which may hide it. */
export function CollapsibleWidget({
  header,
  children,
}: PropsWithChildren<{ header: HeaderValue }>) {
  // What the user has chosen counts only while the header lets them choose.
  const [chosen, setChosen] = useState<boolean>();
  const isExpanded = (header.collapsible ? chosen : undefined) ?? !header.collapsed;
  const { isMoving, opening, open, close } = useOpening(isExpanded);
  const [height, setHeight] = useState(0);

  const toggle = () => {
    if (header.collapsible && (isExpanded ? close() : open())) {
      setChosen(!isExpanded);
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
function useOpening(isOpen: boolean) {
  const [opening] = useState(() => new Animated.Value(isOpen ? 1 : 0));
  const [isMoving, setMoving] = useState(false);
  const isOpening = useRef(false);
  useEffect(() => () => opening.stopAnimation(), [opening]);
  // A fresh header opens or closes the body without a movement.
  useLayoutEffect(() => {
    if (!isMoving) {
      opening.setValue(isOpen ? 1 : 0);
    }
  }, [opening, isOpen, isMoving]);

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
