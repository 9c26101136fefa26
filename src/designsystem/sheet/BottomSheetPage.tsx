import { useNavigation } from '@react-navigation/native';
import { useState, type PropsWithChildren } from 'react';
import {
  Animated,
  Pressable,
  StyleSheet,
  View,
  type LayoutRectangle,
  type StyleProp,
  type ViewStyle,
} from 'react-native';
import { isIOS } from '@/platform/system/platform';
import { windowHeight } from '@/platform/system/scaling';
import { tesselDimension } from '../tokens/tesselDimension';
import { tesselPalette } from '../tokens/tesselPalette';
import { SheetContent } from './SheetContent';
import { SheetHandle } from './SheetHandle';
import { useDragToClose } from './useDragToClose';
import { useSheetMotion } from './useSheetMotion';
import { useTimedMark } from './useTimedMark';

type BottomSheetPageProps = PropsWithChildren<{
  onClose?: () => void;
  /** The user may close the sheet: by dragging it down and by a tap beside it. */
  canDismissBottomSheet?: boolean;
  /** A sheet dragged down calls `onClose`, where it would otherwise go back one screen. */
  isDismissActionPresent?: boolean;
  customInnerContainerStyle?: StyleProp<ViewStyle>;
  /** Hears the size of the sheet. */
  onContentLayout?: (layout: LayoutRectangle) => void;
}>;

/** A screen that slides up over the one before it. */
export function BottomSheetPage({
  onClose,
  canDismissBottomSheet = false,
  isDismissActionPresent = false,
  customInnerContainerStyle,
  onContentLayout,
  children,
}: BottomSheetPageProps) {
  const navigation = useNavigation();
  const { offset, opacity } = useSheetMotion();
  // On Android the system's bars and the keyboard take their part of the window.
  const [areaHeight, setAreaHeight] = useState(windowHeight);

  /** A sheet that has lost its place in front would close the screen that is there now. */
  const closeIfInFront = (close: (() => void) | undefined) => {
    if (navigation.isFocused()) {
      close?.();
    }
  };
  const { panHandlers, slideOut } = useDragToClose(offset, () =>
    closeIfInFront(isDismissActionPresent ? onClose : navigation.goBack),
  );
  const justClosed = useTimedMark(1000);
  const pendingTap = useTimedMark(300, () => {
    if (canDismissBottomSheet && !justClosed.isSet) {
      justClosed.set();
      closeIfInFront(onClose);
    }
  });

  return (
    <Animated.View
      style={[styles.area, { opacity }]}
      onLayout={({ nativeEvent }) => setAreaHeight(nativeEvent.layout.height)}
    >
      {canDismissBottomSheet ? (
        <Pressable
          aria-label="Close"
          role="button"
          style={styles.backdrop}
          onPress={pendingTap.set}
        />
      ) : (
        <View style={styles.backdrop} />
      )}
      <Animated.View
        style={[
          styles.sheet,
          { maxHeight: areaHeight * 0.8 + 24 },
          customInnerContainerStyle,
          { transform: [{ translateY: offset }] },
        ]}
        onLayout={({ nativeEvent }) => onContentLayout?.(nativeEvent.layout)}
      >
        {canDismissBottomSheet && <SheetHandle panHandlers={panHandlers} onActivate={slideOut} />}
        <SheetContent>{children}</SheetContent>
      </Animated.View>
    </Animated.View>
  );
}

const { normalizeHorizontal, normalizeVertical } = tesselDimension;
const lowerCorner = isIOS ? 32 : 16;

const styles = StyleSheet.create({
  area: {
    flex: 1,
    backgroundColor: 'rgba(0, 0, 0, 0.3)',
    paddingBottom: normalizeVertical(12),
  },
  backdrop: { flexGrow: 1 },
  sheet: {
    marginHorizontal: normalizeHorizontal(12),
    minHeight: normalizeVertical(220),
    borderRadius: 16,
    borderBottomLeftRadius: lowerCorner,
    borderBottomRightRadius: lowerCorner,
    borderCurve: 'continuous',
    backgroundColor: tesselPalette.color_gray_50,
    elevation: 4,
    overflow: 'hidden',
  },
});
