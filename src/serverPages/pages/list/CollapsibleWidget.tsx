import { useEffect, useLayoutEffect, useRef, useState, type PropsWithChildren } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import type { HeaderValue } from '@/network/wire/value';
import { Header } from '@/serverPages/widgets/Header';

/**
 * A widget below its header. If the header is collapsible, pressing it hides or shows the widget.
 */
export function CollapsibleWidget({
  header,
  children,
}: PropsWithChildren<{ header: HeaderValue }>) {
  // The user's choice counts only while the header is collapsible.
  const [chosen, setChosen] = useState<boolean>();
  const isExpanded = (header.collapsible ? chosen : undefined) ?? !header.collapsed;
  const { isMoving, opening, open, close } = useOpening(isExpanded);
  // A state would draw each widget a second time as soon as it is measured.
  const [height] = useState(() => new Animated.Value(0));

  const toggle = () => {
    if (header.collapsible && (isExpanded ? close() : open())) {
      setChosen(!isExpanded);
    }
  };

  // The frame's height is animated, so that the widgets below move along. The body slides out from
  // under its header.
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
          onLayout={({ nativeEvent }) => height.setValue(nativeEvent.layout.height)}
        >
          {children}
        </Animated.View>
      </Animated.View>
    </View>
  );
}

/**
 * Animates `opening` from 0 (closed) to 1 (open) and back. `open` and `close` do nothing and return
 * `false` while the body is still opening.
 */
function useOpening(isOpen: boolean) {
  const [opening] = useState(() => new Animated.Value(isOpen ? 1 : 0));
  const [isMoving, setMoving] = useState(false);
  const isOpening = useRef(false);
  useEffect(() => () => opening.stopAnimation(), [opening]);
  // If the server changes the header, the body opens or closes without an animation.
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
    // The native driver can't animate a height.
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
