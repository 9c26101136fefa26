import BottomSheet, {
  BottomSheetFlatList,
  BottomSheetModalProvider,
  useBottomSheet,
  useBottomSheetModalInternal,
} from '@gorhom/bottom-sheet';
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
export function Sheet(props: SheetProps) {
  return (
    <BottomSheetModalProvider>
      <SheetInPlace {...props} />
    </BottomSheetModalProvider>
  );
}

function SheetInPlace({ snapPoints, startsHigh, backgroundColor, children }: SheetProps) {
  const { containerLayoutState } = useBottomSheetModalInternal();
  return (
    <BottomSheet
      // A page that is hidden in a browser has no sizes. Only a modal sheet passes over that: another
      // one takes all its heights for 0 and comes back lowered.
      $modal
      containerLayoutState={containerLayoutState}
      snapPoints={snapPoints}
      index={startsHigh ? 1 : 0}
      // A drag that breaks off the first rise would leave it unfinished: the sheet would go back to
      // its first height at the next change of sizes.
      animateOnMount={false}
      enableDynamicSizing={false}
      enableOverDrag={false}
      // Else there is room below the sheet, which a browser may scroll into view.
      overDragResistanceFactor={0}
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
