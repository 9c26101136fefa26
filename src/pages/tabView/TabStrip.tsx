import { useRef } from 'react';
import { FlatList, Pressable, StyleSheet, useWindowDimensions, View } from 'react-native';
import { useScrollEnd } from '@/designsystem/layout/useScrollEnd';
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

/** Titles that the user presses, or moves until another one stands at the start. */
export function TabStrip({ titles, count, selected, onSelect, onEndReached }: Props) {
  const list = useRef<FlatList<number>>(null);
  const widths = useRef<number[]>([]);
  const window = useWindowDimensions();
  const measuredOffsets = () =>
    placeOffsets(
      titles.map((_, tab) => widths.current[tab]),
      count,
    );
  const whenScrollEnds = useScrollEnd(
    list,
    (rest) => onSelect(placeAtRest(rest, measuredOffsets())),
    'x',
  );

  const tabPressHandler = (place: number) => {
    const offset = measuredOffsets()[place];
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
          renderItem={({ item: place }) => (
            <TabTitle
              title={titles[place % titles.length] ?? ''}
              isSelected={place === selected}
              onPress={() => tabPressHandler(place)}
              onWidth={(width) => {
                widths.current[place % titles.length] = width;
              }}
            />
          )}
          onEndReachedThreshold={1}
          onEndReached={onEndReached}
        />
      </WhileSized>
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

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', marginLeft: 20 },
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
  title: { fontSize: 25, lineHeight: 36, color: '#0007' },
  selectedTitle: { color: '#000' },
});
