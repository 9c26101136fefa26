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
  const { isInFront, offset, opacity } = useSheetMotion();
  const focusProps = useSheetFocus(isInFront);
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
  const canTapBeside = useCanTap();
  const justClosed = useTimedMark(1000);
  const pendingTap = useTimedMark(300, () => {
    if (canDismissBottomSheet && !justClosed.isSet) {
      justClosed.set();
      closeIfInFront(onClose);
    }
  });

  return (
    <Animated.View
      // A second tap on a button that closes the sheet would close the screen below too.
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

/** On Android the app's outermost container raises the whole sheet above the keyboard. */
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

/** Slides the sheet up whenever its screen comes to the front, and away when it leaves it. */
function useSheetMotion() {
  const navigation = useNavigation<StackNavigationProp<ParamListBase>>();
  const isInFront = useIsFocused();
  const [offset] = useState(() => new Animated.Value(windowHeight));
  const [opacity] = useState(() => new Animated.Value(1));

  // Before the first frame, which would hide the screen below for a moment.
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

/** A mark that takes itself off after a while, then calls `onEnd`; neither once the view is gone. */
function useTimedMark(lifetime: number, onEnd?: () => void) {
  const [isSet, setMark] = useState(false);
  const end = useEffectEvent(() => {
    setMark(false);
    onEnd?.();
  });

  useEffect(() => {
    if (!isSet) {
      return undefined;
    }
    const timer = setTimeout(end, lifetime);
    return () => clearTimeout(timer);
  }, [isSet, lifetime]);

  return { isSet, set: () => setMark(true) };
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
    // A browser's own outline ignores the width alone.
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
});
