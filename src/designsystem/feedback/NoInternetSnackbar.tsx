import { useEffect, useState } from 'react';
import { Animated, StyleSheet } from 'react-native';
import { useInternetConnectionStatus } from '@/platform/device/DeviceInfoSlice';
import { usePlatformSafeArea } from '@/platform/system/insets';
import { isIOS } from '@/platform/system/platform';
import { tesselPalette } from '../tokens/colors';
import { tesselTypoGraphy } from '../tokens/typography';
import { Vibrator } from './Vibrator';

/**
 * Views at the foot of the screen leave this much room for the strip while the phone is offline.
 */
export const offlineStripHeight = 26;

/** A strip at the very bottom that says when the connection is lost and when it is back. */
export function NoInternetSnackbar() {
  const isOnline = useInternetConnectionStatus();
  const { insets } = usePlatformSafeArea();
  /** 0 while the strip is collapsed, 1 while it is open. */
  const [opening] = useState(() => new Animated.Value(0));

  useEffect(() => {
    if (!isOnline) {
      opening.setValue(0);
    }
    const motion = isOnline ? { toValue: 0, delay: 2000 } : { toValue: 1 };
    // The native driver can't animate a height.
    Animated.timing(opening, { ...motion, duration: 300, useNativeDriver: false }).start();
    return () => opening.stopAnimation();
  }, [isOnline, opening]);

  // On phones with a home bar, the strip extends below that bar, but its text stays above.
  const hasHomeBar = insets.bottom > 0;
  const height = Animated.multiply(opening, hasHomeBar ? insets.bottom + 6 : offlineStripHeight);
  return (
    <Animated.View
      aria-hidden={isOnline}
      aria-live="polite"
      style={[styles.strip, isOnline ? styles.online : styles.offline, { height }]}
    >
      <Animated.Text
        allowFontScaling={false}
        style={[styles.text, hasHomeBar && styles.aboveHomeBar, Vibrator.vibrationStyle]}
      >
        {isOnline ? 'We are back with a seamless experience' : 'Internet connection lost!'}
      </Animated.Text>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  strip: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
    ...(isIOS && { position: 'absolute', bottom: 0, left: 0, right: 0 }),
  },
  online: { backgroundColor: tesselPalette.color_success_500 },
  offline: { backgroundColor: tesselPalette.color_error_500 },
  text: {
    ...tesselTypoGraphy.body2.medium,
    lineHeight: 18,
    color: tesselPalette.white,
  },
  aboveHomeBar: { paddingBottom: 12 },
});
