import { useRef, useState } from 'react';
import { FlatList, Pressable, StyleSheet, useWindowDimensions, View } from 'react-native';
import { useScrollEnd } from '@/designsystem/layout/useScrollEnd';
import { whenDragged } from '@/designsystem/layout/whenDragged';
import { WhileSized } from '@/designsystem/layout/WhileSized';
import { TextView } from '@/designsystem/text/TextView';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { FontWeight, TypographyVariant } from '@/designsystem/tokens/typography';
import { placeAtRest, placeOffsets } from './stripRules';

interface Props {
  titles: readonly string[];
  /** Of the places in the strip, at which the titles stand again and again. */
  count: number;
  selected: number;
  onSelect: (place: number) => void;
  /** The end is near. */
  onEndReached: () => void;
}

/** So many titles stay where they are when one of them is pressed. */
export const FEW_TABS = 4;
/** Lengths of the strip in which titles are kept: however far it runs on, it holds no more. */
const WINDOW = 7;

/** Titles that the user presses, or moves until another one stands at the start. */
export function TabStrip({ titles, count, selected, onSelect, onEndReached }: Props) {
  const list = useRef<FlatList<number>>(null);
  const [widths, setWidths] = useState<readonly number[]>([]);
  const window = useWindowDimensions();
  const tabWidths = titles.map((_, tab) => widths[tab]);
  const offsets = placeOffsets(tabWidths, count);
  // A press has selected its title already, and may have stopped the strip elsewhere.
  const [isDragged, setDragged] = useState(false);
  const whenScrollEnds = useScrollEnd(
    list,
    (rest) => {
      if (isDragged) {
        onSelect(placeAtRest(rest, offsets));
      }
    },
    'x',
  );

  const tabPressHandler = (place: number) => {
    setDragged(false);
    const offset = offsets[place];
    if (titles.length > FEW_TABS && offset !== undefined) {
      list.current?.scrollToOffset({ offset });
    }
    onSelect(place);
  };

  return (
    <View role="tablist" style={styles.row}>
      <WhileSized>
        <FlatList
          {...whenScrollEnds}
          {...whenDragged(() => setDragged(true))}
          ref={list}
          horizontal
          pagingEnabled
          snapToAlignment="start"
          decelerationRate="normal"
          showsHorizontalScrollIndicator={false}
          // The last title can stand at the start, too.
          contentContainerStyle={{ paddingRight: window.width }}
          data={Array.from({ length: count }, (_, place) => place)}
          keyExtractor={String}
          // All are measured at once. In a browser a list with pages can't tell where its cells are.
          initialNumToRender={titles.length}
          getItemLayout={
            offsets.length === count
              ? (_, index) => ({
                  index,
                  offset: offsets[index] ?? 0,
                  length: tabWidths[index % titles.length] ?? 0,
                })
              : undefined
          }
          windowSize={WINDOW}
          renderItem={({ item: place }) => (
            <TabTitle
              title={titles[place % titles.length] ?? ''}
              isSelected={place === selected}
              onPress={() => tabPressHandler(place)}
              onWidth={(width) =>
                setWidths((known) => withWidth(known, place % titles.length, width))
              }
            />
          )}
          onEndReachedThreshold={1}
          onEndReached={onEndReached}
        />
      </WhileSized>
    </View>
  );
}

function withWidth(widths: readonly number[], tab: number, width: number): readonly number[] {
  if (widths[tab] === width) {
    return widths;
  }
  const next = [...widths];
  next[tab] = width;
  return next;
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
