import { StyleSheet, View, type GestureResponderHandlers } from 'react-native';
import { tesselDimension } from '../tokens/tesselDimension';
import { tesselPalette } from '../tokens/tesselPalette';

interface SheetHandleProps {
  panHandlers: GestureResponderHandlers;
  /** For those who can't drag: a plain tap does nothing. */
  onActivate: () => void;
}

/** The strip at the top of a sheet by which it is dragged. */
export function SheetHandle({ panHandlers, onActivate }: SheetHandleProps) {
  return (
    <View
      {...panHandlers}
      accessible
      accessibilityActions={[{ name: 'activate' }]}
      aria-label="Drag down to close"
      role="button"
      style={styles.area}
      onAccessibilityAction={onActivate}
      onClick={({ nativeEvent }) => isFromKeyboard(nativeEvent) && onActivate()}
    >
      <View style={styles.handle} />
    </View>
  );
}

/** A mouse or a finger gives a click that counts its taps. */
function isFromKeyboard(click: object): boolean {
  return !('detail' in click && click.detail);
}

const { normalizeVertical } = tesselDimension;

const styles = StyleSheet.create({
  area: {
    alignItems: 'center',
    paddingTop: normalizeVertical(16),
    paddingBottom: normalizeVertical(8),
  },
  handle: {
    width: '12%',
    height: 4,
    borderRadius: 4,
    backgroundColor: tesselPalette.color_gray_300,
  },
});
