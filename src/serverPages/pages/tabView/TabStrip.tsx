import { useRef, useState } from 'react';
import {
  Pressable,
  ScrollView,
  StyleSheet,
  useWindowDimensions,
  View,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  type ScrollViewInstance,
} from 'react-native';
import { useScrollEnd } from '@/designsystem/layout/useScrollEnd';
import { whenDragged } from '@/designsystem/layout/whenDragged';
import { TextView } from '@/designsystem/text/TextView';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { FontWeight, TypographyVariant } from '@/designsystem/tokens/typography';
import { placeAtRest, startOf } from './stripRules';

interface Props {
  /** One for each place. */
  titles: readonly string[];
  selected: number;
  onSelect: (place: number) => void;
  /** A title that is pressed moves to the start. */
  isMoving: boolean;
  /** The end is near. */
  onEndReached: () => void;
}

/** Titles that the user presses, or moves until another one stands at the start. */
export function TabStrip({ titles, selected, onSelect, isMoving, onEndReached }: Props) {
  const strip = useRef<ScrollViewInstance>(null);
  const widths = useRef<number[]>([]);
  const window = useWindowDimensions();
  // A press has selected its title already, and may have stopped the strip elsewhere.
  const [isDragged, setDragged] = useState(false);
  const selectAtRest = (rest: number) => {
    if (isDragged) {
      onSelect(placeAtRest(rest, widths.current.slice(0, titles.length)));
    }
  };

  const tabPressHandler = (place: number) => {
    setDragged(false);
    if (isMoving) {
      strip.current?.scrollTo({ x: startOf(place, widths.current) });
    }
    onSelect(place);
  };
  const lookForEnd = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    const { contentSize, contentOffset, layoutMeasurement } = nativeEvent;
    if (contentSize.width - contentOffset.x < 2 * layoutMeasurement.width) {
      onEndReached();
    }
  };

  return (
    <View role="tablist" style={styles.row}>
      <ScrollView
        {...useScrollEnd(strip, selectAtRest, 'x')}
        {...whenDragged(() => setDragged(true))}
        ref={strip}
        horizontal
        pagingEnabled
        snapToAlignment="start"
        decelerationRate="normal"
        showsHorizontalScrollIndicator={false}
        // The last title can stand at the start, too.
        contentContainerStyle={{ paddingRight: window.width }}
        onScroll={lookForEnd}
        scrollEventThrottle={16}
      >
        {titles.map((title, place) => (
          <TabTitle
            key={place}
            title={title}
            isSelected={place === selected}
            onPress={() => tabPressHandler(place)}
            onWidth={(width) => {
              widths.current[place] = width;
            }}
          />
        ))}
      </ScrollView>
    </View>
  );
}

interface TitleProps {
  title: string;
  isSelected: boolean;
  onPress: () => void;
  onWidth: (width: number) => void;
}

function TabTitle({ title, isSelected, onPress, onWidth }: TitleProps) {
  return (
    <View style={styles.place} onLayout={({ nativeEvent }) => onWidth(nativeEvent.layout.width)}>
      <Pressable
        role="tab"
        aria-selected={isSelected}
        disabled={isSelected}
        hitSlop={20}
        onPress={onPress}
        style={({ pressed }) => pressed && styles.pressed}
      >
        {isSelected ? <View style={styles.band} /> : null}
        <TextView
          variant={TypographyVariant.Body1}
          weight={FontWeight.Bold}
          style={[styles.title, isSelected && styles.selectedTitle]}
        >
          {title}
        </TextView>
      </Pressable>
    </View>
  );
}

const TITLE_HEIGHT = 36;

const styles = StyleSheet.create({
  row: { height: TITLE_HEIGHT, marginLeft: 20 },
  place: { paddingHorizontal: 8 },
  pressed: { opacity: 0.7 },
  band: {
    position: 'absolute',
    top: '50%',
    left: 0,
    right: 0,
    height: 24,
    backgroundColor: tesselPalette.color_primary_300,
  },
  title: { fontSize: 25, lineHeight: TITLE_HEIGHT, color: '#0007' },
  selectedTitle: { color: '#000' },
});
