import { useRef, useState, type PropsWithChildren } from 'react';
import { Animated, LayoutAnimation, StyleSheet, View } from 'react-native';

import { nativeDriver } from '@/designsystem/animation/nativeDriver';
import type { HeaderValue } from '@/network/wire/HeaderValue';
import { Header } from '@/widgets/header/Header';

const HIDDEN_OFFSET = -25;

/** A widget under its header, which may hide it. */
export function CollapsibleWidget({
  header,
  children,
}: PropsWithChildren<{ header: HeaderValue }>) {
  const [isExpanded, setExpanded] = useState(!header.collapsed);
  const [offset] = useState(() => new Animated.Value(isExpanded ? 0 : HIDDEN_OFFSET));
  // The body comes from under its header, whose title it would hide.
  const [opacity] = useState(() =>
    offset.interpolate({ inputRange: [HIDDEN_OFFSET, 0], outputRange: [0, 1] }),
  );
  const isAnimating = useRef(false);

  const toggle = () => {
    if (isAnimating.current || !header.collapsible) {
      return;
    }
    LayoutAnimation.configureNext(LayoutAnimation.Presets.easeInEaseOut);
    setExpanded(!isExpanded);
    if (isExpanded) {
      offset.setValue(HIDDEN_OFFSET);
      return;
    }
    isAnimating.current = true;
    Animated.timing(offset, { toValue: 0, duration: 200, useNativeDriver: nativeDriver }).start(
      () => {
        isAnimating.current = false;
      },
    );
  };

  return (
    <View style={styles.filling}>
      <Header value={header} isCollapsed={isExpanded} onPress={toggle} />
      <Animated.View
        style={[
          styles.filling,
          !isExpanded && styles.hidden,
          { opacity, transform: [{ translateY: offset }] },
        ]}
      >
        {children}
      </Animated.View>
    </View>
  );
}

const styles = StyleSheet.create({
  filling: { flex: 1 },
  hidden: { display: 'none' },
});
