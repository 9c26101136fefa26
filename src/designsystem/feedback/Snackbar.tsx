import { useEffect, useEffectEvent, useState } from 'react';
import { Animated, Pressable, StyleSheet, type ViewStyle } from 'react-native';
import { useDispatch } from 'react-redux';
import type { SnackbarData } from '@/network/wire/SnackbarData';
import { useInternetConnectionStatus } from '@/platform/connectivity/useInternetConnectionStatus';
import { ownEntry } from '@/platform/json/ownEntry';
import { dismissSnack } from '@/platform/ui/UiContextSlice';
import { nativeDriver } from '../animation/nativeDriver';
import { TesselImageComponent } from '../image/TesselImageComponent';
import { TextView } from '../text/TextView';
import { FontWeight } from '../tokens/FontWeight';
import { TypographyVariant } from '../tokens/TypographyVariant';
import { offlineStripHeight } from './offlineStripHeight';
import { tesselSnackbarStyles } from './tesselSnackbarStyles';
import { ToastPosition } from './ToastPosition';
import { ToastType } from './ToastType';
import { useCountdown } from './useCountdown';

/** A message at the foot of the screen, which goes when its time is up. */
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
      // A fade that is broken off belongs to a message that is gone.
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

const text = { color: '#fff', fontSize: 16 };

const styles = StyleSheet.create({
  image: { marginRight: 16 },
  text,
  message: { ...text, flex: 1 },
  dismiss: { marginLeft: 16 },
  pressed: { opacity: 0.6 },
});
