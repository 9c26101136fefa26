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
  /** The two heights at which the sheet rests. */
  snapPoints: [lower: number, upper: string];
  /** Whether the sheet is first shown at its upper height. */
  startsHigh: boolean;
  backgroundColor: string;
  /** Draws the content. `List` is the kind of list that can scroll inside the sheet. */
  children: (List: typeof FlatList) => ReactNode;
}

/** A sheet at the bottom of the page, which the user can pull up over the page. */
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
      // In a browser, a hidden page has no sizes. Only a modal sheet ignores that. Any other sheet
      // would take all its heights for 0 and come back lowered.
      $modal
      containerLayoutState={containerLayoutState}
      snapPoints={snapPoints}
      index={startsHigh ? 1 : 0}
      // If the sheet rose with an animation and a drag interrupted it, the sheet would return to
      // its first height at the next change of sizes.
      animateOnMount={false}
      enableDynamicSizing={false}
      enableOverDrag={false}
      // Otherwise there would be room below the sheet, which a browser may scroll into view.
      overDragResistanceFactor={0}
      // The app's outermost container already makes room for the keyboard.
      android_keyboardInputMode="adjustResize"
      // Otherwise screen readers would treat the sheet and everything in it as one control.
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

// The library's type omits the props that the library sets itself, such as `onScroll`.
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
