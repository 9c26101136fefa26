import { createElement } from 'react';
import { StyleSheet, View } from 'react-native';
import type { GalleryEntry } from '@/gallery/GalleryEntry';
import { DynamicQRScannerThemes } from '@/platform/remoteConfig/defaults/scanSettings';
import { DynamicQRScanner, DynamicQRScannerThemeMapper } from './artwork/themes';
import { WINDOW_HEIGHT, WINDOW_TOP } from './scanPageSizes';

const WIDTH = 300;
const CODE_SIDE = 160;

function Window({ theme, isOverlay }: { theme: string; isOverlay: boolean }) {
  return (
    <View style={styles.window}>
      {createElement(DynamicQRScannerThemeMapper(theme), {
        width: WIDTH,
        height: 330,
        isOverlay,
        windowYOffset: 0,
      })}
      <View style={styles.code}>
        {isOverlay &&
          createElement(DynamicQRScanner(theme), { width: CODE_SIDE, height: CODE_SIDE })}
      </View>
    </View>
  );
}

export const gallery: GalleryEntry[] = Object.values(DynamicQRScannerThemes).flatMap((theme) => [
  { name: `${theme}, camera off`, draw: () => <Window theme={theme} isOverlay /> },
  { name: `${theme}, camera on`, draw: () => <Window theme={theme} isOverlay={false} /> },
]);

const styles = StyleSheet.create({
  window: { width: WIDTH, alignItems: 'center', backgroundColor: '#101828' },
  code: { position: 'absolute', top: WINDOW_TOP + (WINDOW_HEIGHT - CODE_SIDE) / 2 },
});
