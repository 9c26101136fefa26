import BottomSheet, { BottomSheetFlatList, useBottomSheet } from '@gorhom/bottom-sheet';
import type { ReactNode } from 'react';
import { StyleSheet, View, type FlatList } from 'react-native';
import { dragSubstitute } from '@/designsystem/layout/dragSubstitute';

export interface SheetProps {
  /** Heights at which it rests, the lowest first. */
  snapPoints: [lower: number, upper: string];
  startsHigh: boolean;
  backgroundColor: string;
  /** Gets the kind of list that scrolls in such a sheet. */
  children: (List: typeof FlatList) => ReactNode;
}

/** Stands at the foot of the page and can be drawn up over it. */
export function Sheet({ snapPoints, startsHigh, backgroundColor, children }: SheetProps) {
  return (
    <BottomSheet
      snapPoints={snapPoints}
      index={startsHigh ? 1 : 0}
      enableDynamicSizing={false}
      enableOverDrag={false}
      // The app's outermost container makes room for the keyboard.
      android_keyboardInputMode="adjustResize"
      // Else a screen reader takes the sheet and all in it for one control.
      accessible={false}
      accessibilityRole={null}
      accessibilityLabel={null}
      backgroundComponent={null}
      style={[styles.sheet, { backgroundColor }]}
      handleComponent={Handle}
    >
      {children(SheetList)}
    </BottomSheet>
  );
}

// The library's own type leaves out what it handles itself.
const SheetList = BottomSheetFlatList as unknown as typeof FlatList;

function Handle() {
  const { animatedIndex, expand, collapse } = useBottomSheet();
  const move = () => (animatedIndex.get() < 1 ? expand() : collapse());
  return <View {...dragSubstitute(move)} aria-label="Show more or less" style={styles.handle} />;
}

const styles = StyleSheet.create({
  sheet: { borderRadius: 16 },
  handle: { height: 24 },
});
