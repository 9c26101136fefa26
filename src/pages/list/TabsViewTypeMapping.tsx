import { Pressable, ScrollView, StyleSheet, View, type ViewStyle } from 'react-native';
import { TesselImageComponent } from '@/designsystem/image/ImageComponent';
import { TesselRichTextView } from '@/designsystem/text/RichTextView';
import { tesselColors } from '@/designsystem/tokens/colors';
import { FontWeight, TypographyVariant } from '@/designsystem/tokens/typography';
import type { Slot, SlotTab } from '@/network/wire/page';

interface TabStripProps {
  tabs: readonly SlotTab[];
  currentTab: number;
  /** With the index of another tab than the current one. */
  onToggle: (index: number) => void;
}

/** The row of tabs, in the look that the server chooses. */
export function TabsViewTypeMapping({
  viewType,
  ...props
}: TabStripProps & Pick<Slot, 'viewType'>) {
  return viewType === 'SCROLL' ? <TabChips {...props} /> : <TabSegments {...props} />;
}

function TabSegments({ tabs, currentTab, onToggle }: TabStripProps) {
  return (
    <View role="tablist" style={styles.row}>
      {tabs.map((tab, index) => {
        const isCurrent = index === currentTab;
        return (
          <Pressable
            key={index}
            role="tab"
            aria-selected={isCurrent}
            disabled={isCurrent}
            onPress={() => onToggle(index)}
            style={({ pressed }) => [
              styles.segment,
              segmentEdges(index, currentTab, tabs.length),
              pressed && styles.pressed,
            ]}
          >
            <TabIcon tab={tab} isCurrent={isCurrent} />
            <TesselRichTextView
              richTextValue={{ text: tab.tabValue?.tabTitle }}
              variant={TypographyVariant.Body1}
              weight={FontWeight.Semi}
              numberOfLines={1}
              style={isCurrent ? styles.currentTitle : styles.title}
            />
          </Pressable>
        );
      })}
    </View>
  );
}

/** The current segment lies over its neighbours: they have no border towards it. */
function segmentEdges(index: number, current: number, count: number): ViewStyle | undefined {
  if (index === current) {
    return styles.currentSegment;
  }
  return {
    ...(index === 0 && styles.firstSegment),
    ...(index === count - 1 && styles.lastSegment),
    ...(index === current - 1 && { borderRightWidth: 0 }),
    ...(index === current + 1 && { borderLeftWidth: 0 }),
  };
}

const styles = StyleSheet.create({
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

function TabChips({ tabs, currentTab, onToggle }: TabStripProps) {
  return (
    <ScrollView
      horizontal
      role="tablist"
      showsHorizontalScrollIndicator={false}
      style={tabChipsStyles.row}
      contentContainerStyle={tabChipsStyles.chips}
    >
      {tabs.map((tab, index) => {
        const isCurrent = index === currentTab;
        return (
          <Pressable
            key={index}
            role="tab"
            aria-selected={isCurrent}
            disabled={isCurrent}
            hitSlop={6}
            onPress={() => onToggle(index)}
            style={[tabChipsStyles.chip, isCurrent && tabChipsStyles.currentChip]}
          >
            <TabIcon tab={tab} isCurrent={isCurrent} />
            <TesselRichTextView
              richTextValue={{ text: tab.tabValue?.tabTitle }}
              variant={TypographyVariant.Caption}
              weight={FontWeight.Medium}
              style={isCurrent ? tabChipsStyles.currentTitle : tabChipsStyles.title}
            />
          </Pressable>
        );
      })}
    </ScrollView>
  );
}

const tabChipsStyles = StyleSheet.create({
  // A scroll view takes all the height that there is.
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

/** Tabs have a picture for both states or none. */
function TabIcon({ tab, isCurrent }: { tab: SlotTab; isCurrent: boolean }) {
  const { icon, selectedIcon } = tab.tabValue ?? {};
  return icon && selectedIcon ? (
    <TesselImageComponent value={isCurrent ? selectedIcon : icon} />
  ) : null;
}
