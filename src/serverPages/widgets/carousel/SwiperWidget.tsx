import { useState } from 'react';
import { Dimensions, Platform, StyleSheet, Text, type ViewStyle } from 'react-native';
import { GestureDetector, usePanGesture } from 'react-native-gesture-handler';
import type { WidgetProps } from '@/network/wire/widget';
import { placeName, TappablePicture } from '../TappablePicture';
import { Deck, DeckCard } from './Deck';

/** In a browser, the window of the app is used in place of the phone's screen. */
const screen = Dimensions.get(Platform.OS === 'web' ? 'window' : 'screen');
/** The card that is drawn last is on top. */
const CARDS = [4, 3, 2, 1, 0];

interface Shift {
  x: number;
  y: number;
}

interface Translation {
  translationX: number;
  translationY: number;
}

/** Numbered cards that the user swipes away one by one. The server's data has no effect on them. */
export function SwiperWidget(_: WidgetProps) {
  const [top, setTop] = useState(0);
  const [shift, setShift] = useState<Shift>();
  const throwTop = () => setTop((current) => current + 1);
  const pan = usePanGesture(swipeOf(setShift, throwTop));

  return (
    <GestureDetector gesture={pan}>
      <Deck top={top} throwTop={throwTop} style={styles.area}>
        {CARDS.map((card) => (
          <DeckCard
            key={card}
            depth={card - top}
            throwTop={throwTop}
            style={[styles.card, swiperCardStyle(card - top, shift)]}
          >
            <TappablePicture place={placeName(card, CARDS.length)} style={styles.face}>
              <Text allowFontScaling={false} style={styles.number}>
                {card + 1}
              </Text>
            </TappablePicture>
          </DeckCard>
        ))}
      </Deck>
    </GestureDetector>
  );
}

/** A drag begins after 5 points to a side. */
const SLOP: [number, number] = [-4.99, 4.99];

const swipeOf = (follow: (shift?: Shift) => void, throwTop: () => void) => ({
  activeOffsetX: SLOP,
  touchAction: 'pan-y',
  disableReanimated: true,
  onUpdate: ({ translationX: x, translationY: y }: Translation) => follow({ x, y }),
  onDeactivate: ({ translationX: x, translationY: y }: Translation) => {
    if (isSwipe({ x, y })) {
      throwTop();
    }
  },
  onFinalize: () => follow(),
});

/** Whether a drag by this distance throws off the top card. */
export function isSwipe({ x, y }: Shift): boolean {
  return Math.abs(x) > 0.2 * screen.width || y > 0.2 * screen.height;
}

/**
 * The style of a card at this depth, where 0 is the top card. `x` and `y` are the distance that the
 * top card is dragged.
 */
function swiperCardStyle(depth: number, { x, y }: Shift = { x: 0, y: 0 }): ViewStyle {
  if (depth < 0) {
    return { display: 'none' };
  }
  if (depth === 0) {
    // The card follows the finger sideways and up, but not down.
    const tilt = `${(x / 200) * 25}deg`;
    return { transform: [{ translateY: Math.min(y, 0) }, { translateX: x }, { rotate: tilt }] };
  }
  const scaleX = depth === 1 ? 0.89 + (0.11 * Math.abs(x)) / 200 : 0.99 - depth / 10;
  return {
    opacity: depth === 1 ? 0.7 : 0.8 - depth / 10,
    transform: [{ translateY: -15 * depth }, { scaleX }],
  };
}

const styles = StyleSheet.create({
  area: { height: screen.height - 140, backgroundColor: 'khaki' },
  card: {
    top: '20%',
    alignSelf: 'center',
    width: 300,
    height: 350,
    borderRadius: 12,
    backgroundColor: '#f0f0f0',
    boxShadow: '0 2px 5px rgba(0, 0, 0, 0.25)',
  },
  face: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  number: { fontSize: 18, color: '#000' },
});
