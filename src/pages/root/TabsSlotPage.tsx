import { StyleSheet, View } from 'react-native';
import { tesselDimension } from '@/designsystem/tokens/tesselDimension';
import { tesselPalette } from '@/designsystem/tokens/tesselPalette';
import { listOf } from '@/platform/json/listOf';
import { TabsSlot } from '../list/TabsSlot';
import type { PageLayoutProps } from '../pageLayouts';

/** A screen that is nothing but tabs. */
export function TabsSlotPage({ page }: PageLayoutProps) {
  const [slot] = listOf(page.slots);
  return <View style={styles.page}>{slot && <TabsSlot slot={slot} isSinglePage />}</View>;
}

const { normalizeHorizontal, normalizeVertical } = tesselDimension;

const styles = StyleSheet.create({
  page: {
    flex: 1,
    backgroundColor: tesselPalette.color_gray_50,
    paddingHorizontal: normalizeHorizontal(24),
    paddingTop: normalizeVertical(8),
  },
});
