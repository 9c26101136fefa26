import { Pressable, ScrollView, StyleSheet } from 'react-native';
import { TesselRichTextView } from '@/designsystem/text/TesselRichTextView';
import { FontWeight } from '@/designsystem/tokens/FontWeight';
import { tesselColors } from '@/designsystem/tokens/tesselColors';
import { TypographyVariant } from '@/designsystem/tokens/TypographyVariant';
import { TabIcon } from './TabIcon';
import type { TabStripProps } from './TabsViewTypeMapping';

export function TabChips({ tabs, currentTab, onToggle }: TabStripProps) {
  return (
    <ScrollView
      horizontal
      role="tablist"
      showsHorizontalScrollIndicator={false}
      style={styles.row}
      contentContainerStyle={styles.chips}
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
            style={[styles.chip, isCurrent && styles.currentChip]}
          >
            <TabIcon tab={tab} isCurrent={isCurrent} />
            <TesselRichTextView
              richTextValue={{ text: tab.tabValue?.tabTitle }}
              variant={TypographyVariant.Caption}
              weight={FontWeight.Medium}
              style={isCurrent ? styles.currentTitle : styles.title}
            />
          </Pressable>
        );
      })}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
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
