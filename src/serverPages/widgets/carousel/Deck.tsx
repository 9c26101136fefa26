import { useEffect, useLayoutEffect, useRef, type PropsWithChildren } from 'react';
import {
  Animated,
  StyleSheet,
  View,
  type HostInstance,
  type StyleProp,
  type ViewStyle,
} from 'react-native';
import { PageFocusContext } from '@/designsystem/pager/pageFocus';
import { turnByKey } from '@/designsystem/pager/Pager';
import { carryFocus, dropClicksAfterDrags } from '@/designsystem/pager/pagerInBrowser';

/** -1 is the left side, and 1 the right side. */
export type Side = -1 | 1;

interface DeckProps extends PropsWithChildren {
  /** The number of cards that have been thrown off. */
  top: number;
  throwTop: (side: Side) => void;
  style: StyleProp<ViewStyle>;
}

/** Cards on top of each other. The arrow keys throw off the top card. */
export function Deck({ top, throwTop, style, children }: DeckProps) {
  const view = useRef<HostInstance>(null);
  useEffect(() => dropClicksAfterDrags(view.current), []);
  useLayoutEffect(() => carryFocus(view.current), [top]);
  return (
    <View ref={view} onKeyDown={(event) => turnByKey(event, throwTop)} style={style}>
      {children}
    </View>
  );
}

interface CardProps extends PropsWithChildren, Pick<DeckProps, 'throwTop'> {
  /** 0 for the top card, and less than 0 for a card that is flying off. */
  depth: number;
  style: StyleProp<Animated.WithAnimatedValue<ViewStyle>>;
}

/** A card of a deck. Only the top card can take the focus, and only that one is read out. */
export function DeckCard({ depth, throwTop, style, children }: CardProps) {
  const isInFront = depth === 0;
  return (
    <Animated.View
      aria-hidden={!isInFront}
      pointerEvents={depth < 0 ? 'none' : 'auto'}
      style={[styles.card, style]}
    >
      <PageFocusContext value={{ isInFront, turn: throwTop }}>{children}</PageFocusContext>
    </Animated.View>
  );
}

const styles = StyleSheet.create({ card: { position: 'absolute' } });
