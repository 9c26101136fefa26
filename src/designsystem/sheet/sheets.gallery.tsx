/*
 * Gallery samples of a bottom sheet: two short confirmations that differ only in whether the sheet
 * may be dismissed, and one with a long list. Each sheet closes by going back in the navigation,
 * so the samples have to be drawn inside a navigator; `useNavigation` throws without one.
 */
import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import type { GalleryEntry } from '@/gallery/GalleryEntry';
import { TesselButton } from '../button/TesselButton';
import { TextView } from '../text/TextView';
import { BottomSheetPage } from './BottomSheetPage';

function AccountSheet({ canDismissBottomSheet }: { canDismissBottomSheet: boolean }) {
  // Serves the page and the button alike, so the button still leaves the sheet when dismissing is
  // turned off.
  const { goBack } = useNavigation();
  return (
    <BottomSheetPage canDismissBottomSheet={canDismissBottomSheet} onClose={goBack}>
      <View style={styles.content}>
        <TextView variant="heading6" weight="semibold">
          Remove this account?
        </TextView>
        <TextView variant="body2" style={styles.text}>
          You can add it again at any time. Payments that are under way are not affected.
        </TextView>
        <TesselButton value={{ title: 'Keep it', buttonViewType: 'SOLID' }} onClick={goBack} />
      </View>
    </BottomSheetPage>
  );
}

function LongSheet() {
  const { goBack } = useNavigation();
  // The title reads "Cut at 0 points" until the page reports a layout. Rounding makes 412.4 into
  // 412, and a report that rounds to the same number changes no state.
  const [height, setHeight] = useState(0);
  return (
    <BottomSheetPage
      canDismissBottomSheet
      isDismissActionPresent
      onClose={goBack}
      onContentLayout={(layout) => setHeight(Math.round(layout.height))}
    >
      <ScrollView contentContainerStyle={styles.content}>
        <TextView variant="heading6" weight="semibold">
          {`Cut at ${height} points`}
        </TextView>
        {Array.from({ length: 40 }, (_, index) => (
          <TextView key={index} variant="body1">{`Payment ${index + 1}`}</TextView>
        ))}
      </ScrollView>
    </BottomSheetPage>
  );
}

export const gallery: GalleryEntry[] = [
  {
    name: 'Closes by drag, by flick and by a tap beside it',
    ownScreen: true,
    draw: () => <AccountSheet canDismissBottomSheet />,
  },
  {
    name: 'Closes by its button alone',
    ownScreen: true,
    draw: () => <AccountSheet canDismissBottomSheet={false} />,
  },
  { name: 'Taller than it may grow', ownScreen: true, draw: () => <LongSheet /> },
];

/**
 * May stand below its users, because they read it only when drawn, after the module has run.
 */
const styles = StyleSheet.create({
  content: { padding: 16, gap: 16 },
  text: { color: '#667085' },
});
