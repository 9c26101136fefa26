/*
 * Draws a centred column with a picture, a text and one button. It keeps no state: a press on the
 * button is passed to the parent's `onPress`, and the parent decides what follows.
 */
import { Image, StyleSheet, View } from 'react-native';
import { TesselButton } from '@/designsystem/button/TesselButton';
import { TextView } from '@/designsystem/text/TextView';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import { ASSET, requireAsset } from '@/platform/assets/requireAsset';
import { windowWidth } from '@/platform/system/windowSize';

/** Shown while the app knows nobody who can be asked for an invite. */
export const ScanningContactView = ({ onPress }: { onPress: () => void }) => (
  <View style={styles.column}>
    <Image source={requireAsset(ASSET.CONTACT_SYNC)} style={styles.picture} />
    <TextView style={styles.text}>
      {'We’re scanning for zeni.users.\n Please check back in a few minutes. '}
    </TextView>
    <TesselButton
      value={{
        title: 'Okay, got it',
        buttonViewType: 'SOLID',
        buttonTextSize: 16,
        buttonTextWeight: 'semibold',
      }}
      onClick={onPress}
    />
  </View>
);

/**
 * Both sides of the picture derive from the window's width, so its proportions stay the same: a
 * width of 400 gives 188 by 164.
 */
const styles = StyleSheet.create({
  column: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: tesselDimension.normalizeVertical(24),
  },
  picture: { width: 0.47 * windowWidth, height: 0.41 * windowWidth },
  text: { textAlign: 'center' },
});
