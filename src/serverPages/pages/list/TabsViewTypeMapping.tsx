/*
 * Draws the row of tabs either as segments of equal width or as chips that scroll sideways,
 * depending on the slot's view type. Neither look holds state: the parent passes in the index of
 * the current tab, and a press only hands the pressed index back through `onToggle`. The highlight
 * therefore moves when the parent renders again with another index. Both looks read title and
 * icons from a tab's `tabValue` and share one icon component.
 */
import { Pressable, ScrollView, StyleSheet, View, type ViewStyle } from 'react-native';
import { TesselImageComponent } from '@/designsystem/image/ImageComponent';
import { TesselRichTextView } from '@/designsystem/text/RichTextView';
import { tesselColors } from '@/designsystem/tokens/colors';
import { FontWeight, TypographyVariant } from '@/designsystem/tokens/typography';
import type { Slot, SlotTab } from '@/network/wire/page';

interface TabStripProps {
  /**
   * A tab is known only by its position in this list, which `currentTab`, `onToggle` and the React
   * keys all refer to.
   */
  tabs: readonly SlotTab[];
  /**
   * Has to be an index in `tabs`, or no tab is marked as current. `TabsSlot` passes 0 when its own
   * index is past the end of the list.
   */
  currentTab: number;
  /** Called with the index of the tab that the user presses. The current tab can't be pressed. */
  onToggle: (index: number) => void;
}

/** The row of tabs. The server chooses between two looks. */
export function TabsViewTypeMapping({
  viewType,
  ...props
}: TabStripProps & Pick<Slot, 'viewType'>) {
  // A missing or unknown view type gives segments, since only the exact text 'SCROLL' gives chips.
  return viewType === 'SCROLL' ? <TabChips {...props} /> : <TabSegments {...props} />;
}

function TabSegments({ tabs, currentTab, onToggle }: TabStripProps) {
  return (
    <View role="tablist" style={segmentStyles.row}>
      {tabs.map((tab, index) => {
        const isCurrent = index === currentTab;
        // Later entries of the style array win, so the edges have to come after the basic segment
        // whose borders they override.
        return (
          <Pressable
            key={index}
            role="tab"
            aria-selected={isCurrent}
            disabled={isCurrent}
            onPress={() => onToggle(index)}
            style={({ pressed }) => [
              segmentStyles.segment,
              segmentEdges(index, currentTab, tabs.length),
              pressed && segmentStyles.pressed,
            ]}
          >
            <TabIcon tab={tab} isCurrent={isCurrent} />
            <TesselRichTextView
              richTextValue={{ text: tab.tabValue?.tabTitle }}
              variant={TypographyVariant.Body1}
              weight={FontWeight.Semi}
              numberOfLines={1}
              style={isCurrent ? segmentStyles.currentTitle : segmentStyles.title}
            />
          </Pressable>
        );
      })}
    </View>
  );
}

/** The current segment has its own border, so the segments beside it have none on that side. */
function segmentEdges(index: number, current: number, count: number): ViewStyle | undefined {
  // Returning early keeps all four corners of the current segment rounded, even at the ends of the
  // row.
  if (index === current) {
    return segmentStyles.currentSegment;
  }
  // The conditions can overlap, and a false one spreads to nothing. With three tabs and the middle
  // one current, segment 0 gets rounded left corners and no right border, and segment 2 gets
  // rounded right corners and no left border.
  return {
    ...(index === 0 && segmentStyles.firstSegment),
    ...(index === count - 1 && segmentStyles.lastSegment),
    ...(index === current - 1 && { borderRightWidth: 0 }),
    ...(index === current + 1 && { borderLeftWidth: 0 }),
  };
}

/**
 * `flex: 1` gives each segment the same share of the row however long its title is, so the titles
 * are limited to one line.
 */
const segmentStyles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'center',
    marginBottom: 24,
    borderRadius: 16,
    backgroundColor: tesselColors.gray[100],
  },
  segment: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    minHeight: 44,
    paddingHorizontal: 8,
    borderWidth: 1,
    borderColor: tesselColors.gray[200],
  },
  currentSegment: {
    borderRadius: 8,
    borderColor: tesselColors.primary_shades[500],
    backgroundColor: tesselColors.primary_shades[300],
  },
  firstSegment: { borderTopLeftRadius: 8, borderBottomLeftRadius: 8 },
  lastSegment: { borderTopRightRadius: 8, borderBottomRightRadius: 8 },
  pressed: { opacity: 0.7 },
  title: { color: tesselColors.gray[400] },
  currentTitle: { color: tesselColors.gray[800], fontWeight: '600' },
});

/**
 * Chips are as wide as their icon and title, and those that don't fit are reached by scrolling, so
 * titles have no line limit here.
 */
function TabChips({ tabs, currentTab, onToggle }: TabStripProps) {
  return (
    <ScrollView
      horizontal
      role="tablist"
      showsHorizontalScrollIndicator={false}
      style={chipStyles.row}
      contentContainerStyle={chipStyles.chips}
    >
      {tabs.map((tab, index) => {
        const isCurrent = index === currentTab;
        // Chips have no minimum height as segments do, so `hitSlop` also accepts touches slightly
        // outside them.
        return (
          <Pressable
            key={index}
            role="tab"
            aria-selected={isCurrent}
            disabled={isCurrent}
            hitSlop={6}
            onPress={() => onToggle(index)}
            style={[chipStyles.chip, isCurrent && chipStyles.currentChip]}
          >
            <TabIcon tab={tab} isCurrent={isCurrent} />
            <TesselRichTextView
              richTextValue={{ text: tab.tabValue?.tabTitle }}
              variant={TypographyVariant.Caption}
              weight={FontWeight.Medium}
              style={isCurrent ? chipStyles.currentTitle : chipStyles.title}
            />
          </Pressable>
        );
      })}
    </ScrollView>
  );
}

const chipStyles = StyleSheet.create({
  // By default, a scroll view would take all the height that is left.
  row: { flexGrow: 0, flexShrink: 0 },
  chips: { gap: 8, paddingVertical: 8 },
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    paddingHorizontal: 12,
    paddingVertical: 8,
    borderRadius: 17,
    backgroundColor: tesselColors.gray[200],
  },
  currentChip: { backgroundColor: tesselColors.secondary_shades[500] },
  title: { color: tesselColors.gray[600] },
  currentTitle: { color: tesselColors.white },
});

/** The icon of a tab. It is only shown if the tab has icons for both states. */
function TabIcon({ tab, isCurrent }: { tab: SlotTab; isCurrent: boolean }) {
  // A tab without `tabValue` gets two undefined icons here instead of throwing.
  const { icon, selectedIcon } = tab.tabValue ?? {};
  // Asking for both icons keeps a title from shifting when its tab becomes current, as an icon
  // would otherwise appear or vanish.
  return icon && selectedIcon ? (
    <TesselImageComponent value={isCurrent ? selectedIcon : icon} />
  ) : null;
}
