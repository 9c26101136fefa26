import { Pressable, StyleSheet, View, type ViewStyle } from 'react-native';
import { TesselRichTextView } from '@/designsystem/text/TesselRichTextView';
import { FontWeight } from '@/designsystem/tokens/FontWeight';
import { tesselColors } from '@/designsystem/tokens/tesselColors';
import { TypographyVariant } from '@/designsystem/tokens/TypographyVariant';
import { TabIcon } from './TabIcon';
import type { TabStripProps } from './TabsViewTypeMapping';

export function TabSegments({ tabs, currentTab, onToggle }: TabStripProps) {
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
