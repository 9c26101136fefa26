import { useEffect, useEffectEvent, useState } from 'react';
import { Animated, Pressable, StyleSheet, type ViewStyle } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { TextAlign } from '@/network/wire/style';
import { useInternetConnectionStatus } from '@/platform/device/DeviceInfoSlice';
import { ownEntry } from '@/platform/json';
import { sameText } from '@/platform/text/sameText';
import { dismissSnack, selectSnackbar } from '@/platform/ui/UiContextSlice';
import { nativeDriver } from '../animation/nativeDriver';
import { TesselImageComponent } from '../image/ImageComponent';
import { TextView } from '../text/TextView';
import { tesselPalette } from '../tokens/colors';
import { FontWeight, TypographyVariant } from '../tokens/typography';
import { offlineStripHeight } from './NoInternetSnackbar';

/** The kind of a message, which decides the colour of its box. */
export const ToastType = sameText('INFO', 'WARNING', 'ERROR', 'SUCCESS');
export type ToastType = keyof typeof ToastType;

export const ToastPosition = sameText('DEFAULT', 'FLOAT');
export type ToastPosition = keyof typeof ToastPosition;

/** A message at the foot of the screen. Only one is shown at a time. */
export interface SnackbarData {
  message?: string;
  /** In milliseconds. If it is 0 or missing, the message stays until it is dismissed. */
  duration?: number;
  /** The default is `INFO`. */
  snackbarType?: ToastType;
  /** The address of a small picture before the text. */
  image?: string;
  showDismiss?: boolean;
  toastPosition?: ToastPosition;
  /** The distance of a `FLOAT` box from the bottom. */
  floatOffset?: number;
  /** Shows the remaining seconds after the message. */
  showRemainingTime?: boolean;
  dismissWithoutAnimate?: boolean;
  textAlign?: TextAlign;
}

/** Shows the message in the app's state, if there is one. */
export function SnackbarWrapper() {
  const snackbar = useSelector(selectSnackbar);
  // With another key, a message with another duration gets a new box, whose time starts again.
  return snackbar ? <Snackbar key={snackbar.duration} {...snackbar} /> : null;
}

/** A message at the foot of the screen, which disappears after its duration. */
export function Snackbar({
  message = '',
  duration = 0,
  snackbarType = ToastType.INFO,
  image,
  showDismiss = false,
  toastPosition,
  floatOffset,
  showRemainingTime = false,
  dismissWithoutAnimate = false,
  textAlign,
}: SnackbarData) {
  const dispatch = useDispatch();
  const isOnline = useInternetConnectionStatus();
  const secondsLeft = useCountdown(duration);
  const [opacity] = useState(() => new Animated.Value(0));

  const dismiss = () => {
    if (dismissWithoutAnimate) {
      dispatch(dismissSnack());
    } else {
      // If the fade was interrupted, this message has already been removed.
      fade(opacity, 0).start(({ finished }) => finished && dispatch(dismissSnack()));
    }
  };
  const timeOut = useEffectEvent(dismiss);

  useEffect(() => {
    fade(opacity, 1).start();
    return () => opacity.stopAnimation();
  }, [opacity]);
  useEffect(() => {
    if (!duration) {
      return undefined;
    }
    const timer = setTimeout(timeOut, duration);
    return () => clearTimeout(timer);
  }, [duration]);

  const isFloating = toastPosition === ToastPosition.FLOAT && floatOffset !== undefined;
  const place: ViewStyle = {
    marginBottom: isOnline ? 0 : offlineStripHeight,
    ...(isFloating && { bottom: floatOffset }),
  };
  return (
    <Animated.View
      aria-live="polite"
      style={[
        ownEntry(tesselSnackbarStyles, snackbarType) ?? tesselSnackbarStyles.INFO,
        place,
        { opacity },
      ]}
    >
      {image && (
        <TesselImageComponent
          value={{ type: 'ImageValue', source: image, width: 20, height: 20 }}
          style={styles.image}
        />
      )}
      <TextView variant={TypographyVariant.Body1} style={[styles.message, { textAlign }]}>
        {showRemainingTime && duration ? `${message} ${secondsLeft}` : message}
      </TextView>
      {showDismiss && (
        <Pressable
          role="button"
          hitSlop={16}
          style={({ pressed }) => [styles.dismiss, pressed && styles.pressed]}
          onPress={dismiss}
        >
          <TextView
            variant={TypographyVariant.Caption}
            weight={FontWeight.Semi}
            style={styles.text}
          >
            DISMISS
          </TextView>
        </Pressable>
      )}
    </Animated.View>
  );
}

function fade(opacity: Animated.Value, toValue: number) {
  return Animated.timing(opacity, { toValue, duration: 300, useNativeDriver: nativeDriver });
}

const SECOND = 1000;

/** Counts down from `duration`, which is in milliseconds, and returns the remaining seconds. */
function useCountdown(duration: number): number {
  const [left, setLeft] = useState(duration);
  const isOver = left <= 0;

  useEffect(() => {
    if (isOver) {
      return undefined;
    }
    const ticking = setInterval(() => setLeft((time) => Math.max(time - SECOND, 0)), SECOND);
    return () => clearInterval(ticking);
  }, [isOver]);

  return Math.ceil(left / SECOND);
}

const text = { color: '#fff', fontSize: 16 };

const styles = StyleSheet.create({
  image: { marginRight: 16 },
  text,
  message: { ...text, flex: 1 },
  dismiss: { marginLeft: 16 },
  pressed: { opacity: 0.6 },
});

const box: ViewStyle = {
  position: 'absolute',
  bottom: 16,
  left: 16,
  right: 16,
  zIndex: 10,
  flexDirection: 'row',
  alignItems: 'center',
  padding: 16,
  borderRadius: 8,
};

export const tesselSnackbarStyles: Record<ToastType, ViewStyle> = StyleSheet.create({
  INFO: { ...box, backgroundColor: tesselPalette.color_gray_900 },
  SUCCESS: { ...box, backgroundColor: tesselPalette.color_success_500 },
  ERROR: { ...box, backgroundColor: tesselPalette.color_error_500 },
  WARNING: { ...box, backgroundColor: tesselPalette.color_warning_500 },
});
