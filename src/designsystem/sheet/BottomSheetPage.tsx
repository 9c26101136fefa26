import { useIsFocused, useNavigation, type ParamListBase } from '@react-navigation/native';
import type { StackNavigationProp } from '@react-navigation/stack';
import {
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useState,
  type PropsWithChildren,
} from 'react';
import {
  Animated,
  Pressable,
  StyleSheet,
  View,
  type LayoutRectangle,
  type StyleProp,
  type ViewStyle,
} from 'react-native';
import { useKeyboardHeight, usePlatformSafeArea } from '@/platform/system/insets';
import { isIOS } from '@/platform/system/platform';
import { windowHeight } from '@/platform/system/windowSize';
import { nativeDriver } from '../animation/nativeDriver';
import { animateFadeIn } from '../animation/screenTransitions';
import { KeyboardAvoidingWrapper } from '../layout/safeArea';
import { useCanTap } from '../layout/useCanTap';
import { tesselPalette } from '../tokens/colors';
import { tesselDimension } from '../tokens/sizes';
import { SheetHandle, useDragToClose } from './SheetHandle';
import { useSheetFocus } from './useSheetFocus';

type BottomSheetPageProps = PropsWithChildren<{
  onClose?: () => void;
  /** Whether the user can close the sheet, by dragging it down or by tapping beside it. */
  canDismissBottomSheet?: boolean;
  /** If set, dragging the sheet down calls `onClose`. Otherwise it goes back one screen. */
  isDismissActionPresent?: boolean;
  customInnerContainerStyle?: StyleProp<ViewStyle>;
  /** Called with the size of the sheet. */
  onContentLayout?: (layout: LayoutRectangle) => void;
}>;

/** A screen that slides up over the previous one as a sheet. */
export function BottomSheetPage({
  onClose,
  canDismissBottomSheet = false,
  isDismissActionPresent = false,
  customInnerContainerStyle,
  onContentLayout,
  children,
}: BottomSheetPageProps) {
  const navigation = useNavigation();
  const { isInFront, offset, opacity } = useSheetMotion();
  const focusProps = useSheetFocus(isInFront);
  // On Android, the system bars and the keyboard make the area smaller than the window.
  const [areaHeight, setAreaHeight] = useState(windowHeight);

  /** If another screen is in front by now, `close` would close that screen. */
  const closeIfInFront = (close: (() => void) | undefined) => {
    if (navigation.isFocused()) {
      close?.();
    }
  };
  const { panHandlers, slideOut } = useDragToClose(offset, () =>
    closeIfInFront(isDismissActionPresent ? onClose : navigation.goBack),
  );
  const canTapBeside = useCanTap();
  const justClosed = useTimedFlag(1000);
  const pendingTap = useTimedFlag(300, () => {
    if (canDismissBottomSheet && !justClosed.isSet) {
      justClosed.set();
      closeIfInFront(onClose);
    }
  });

  return (
    <Animated.View
      // While the sheet closes, it ignores taps. A second tap on a button that closes the sheet
      // would close the screen below too.
      pointerEvents={isInFront ? 'auto' : 'none'}
      style={[styles.area, { opacity }]}
      onLayout={({ nativeEvent }) => setAreaHeight(nativeEvent.layout.height)}
    >
      {canDismissBottomSheet ? (
        <Pressable
          aria-label="Close"
          role="button"
          style={styles.backdrop}
          disabled={!canTapBeside}
          onPress={pendingTap.set}
        />
      ) : (
        <View style={styles.backdrop} />
      )}
      <Animated.View
        {...focusProps}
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

/** On Android, the app's outermost container moves the whole sheet above the keyboard. */
const SheetContent = isIOS ? ContentAboveKeyboard : ContentAlone;

function ContentAlone({ children }: PropsWithChildren) {
  return children;
}

function ContentAboveKeyboard({ children }: PropsWithChildren) {
  const keyboardHeight = useKeyboardHeight();
  const { insets } = usePlatformSafeArea();
  return (
    <KeyboardAvoidingWrapper
      style={{ flexShrink: 1, marginBottom: keyboardHeight - insets.bottom }}
    >
      {children}
    </KeyboardAvoidingWrapper>
  );
}

const overTheScreenBelow = {
  cardStyleInterpolator: animateFadeIn,
  cardStyle: { backgroundColor: 'transparent' },
};

/** Slides the sheet up when its screen comes to the front, and down when it leaves the front. */
function useSheetMotion() {
  const navigation = useNavigation<StackNavigationProp<ParamListBase>>();
  const isInFront = useIsFocused();
  const [offset] = useState(() => new Animated.Value(windowHeight));
  const [opacity] = useState(() => new Animated.Value(1));

  // This runs before the first frame, which would otherwise hide the screen below for a moment.
  useLayoutEffect(() => {
    if (isInFront) {
      navigation.setOptions(overTheScreenBelow);
      Animated.parallel([move(offset, 0, 200), move(opacity, 1, 100)]).start();
    } else {
      Animated.sequence([move(offset, windowHeight, 100), move(opacity, 0, 100)]).start();
    }
  }, [isInFront, navigation, offset, opacity]);

  return { isInFront, offset, opacity };
}

function move(value: Animated.Value, toValue: number, duration: number) {
  return Animated.timing(value, { toValue, duration, useNativeDriver: nativeDriver });
}

/**
 * A flag that resets itself after `lifetime` milliseconds, and then calls `onEnd`. Neither happens
 * if the view has been removed.
 */
function useTimedFlag(lifetime: number, onEnd?: () => void) {
  const [isSet, setFlag] = useState(false);
  const end = useEffectEvent(() => {
    setFlag(false);
    onEnd?.();
  });

  useEffect(() => {
    if (!isSet) {
      return undefined;
    }
    const timer = setTimeout(end, lifetime);
    return () => clearTimeout(timer);
  }, [isSet, lifetime]);

  return { isSet, set: () => setFlag(true) };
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
    // In browsers, `outlineWidth` has no effect without this.
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
});
