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
import { nearestTitle, titleStart } from './stripRules';

interface Props {
  /** The titles in the order in which they are shown. A title can occur several times. */
  titles: readonly string[];
  /** The index of the selected title. */
  selected: number;
  onSelect: (index: number) => void;
  /** Whether a title moves to the start of the strip when it is pressed. */
  isMoving: boolean;
  /** Called when the strip is scrolled close to its last title. */
  onEndReached: () => void;
}

/**
 * The row of tab titles. The user selects a title by pressing it, or by scrolling the row until the
 * title is at the start.
 */
export function TabStrip({ titles, selected, onSelect, isMoving, onEndReached }: Props) {
  const strip = useRef<ScrollViewInstance>(null);
  const widths = useRef<number[]>([]);
  const window = useWindowDimensions();
  // After a press, the strip may stop with another title at its start. That title must not replace
  // the one that was pressed, so only a drag selects a title.
  const [isDragged, setDragged] = useState(false);
  const selectNearest = (offset: number) => {
    if (isDragged) {
      onSelect(nearestTitle(offset, widths.current.slice(0, titles.length)));
    }
  };

  const tabPressHandler = (index: number) => {
    setDragged(false);
    if (isMoving) {
      strip.current?.scrollTo({ x: titleStart(index, widths.current) });
    }
    onSelect(index);
  };
  const checkEnd = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    const { contentSize, contentOffset, layoutMeasurement } = nativeEvent;
    if (contentSize.width - contentOffset.x < 2 * layoutMeasurement.width) {
      onEndReached();
    }
  };

  return (
    <View role="tablist" style={styles.row}>
      <ScrollView
        {...useScrollEnd(strip, selectNearest, 'x')}
        {...whenDragged(() => setDragged(true))}
        ref={strip}
        horizontal
        pagingEnabled
        snapToAlignment="start"
        decelerationRate="normal"
        showsHorizontalScrollIndicator={false}
        // Without this room, the last titles could not be scrolled to the start.
        contentContainerStyle={{ paddingRight: window.width }}
        onScroll={checkEnd}
        scrollEventThrottle={16}
      >
        {titles.map((title, index) => (
          <TabTitle
            key={index}
            title={title}
            isSelected={index === selected}
            onPress={() => tabPressHandler(index)}
            onWidth={(width) => {
              widths.current[index] = width;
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
    <View style={styles.tab} onLayout={({ nativeEvent }) => onWidth(nativeEvent.layout.width)}>
      <Pressable
        role="tab"
        aria-selected={isSelected}
        disabled={isSelected}
        hitSlop={20}
        onPress={onPress}
        style={({ pressed }) => pressed && styles.pressed}
      >
        {isSelected ? <View style={styles.highlight} /> : null}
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
  tab: { paddingHorizontal: 8 },
  pressed: { opacity: 0.7 },
  highlight: {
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
