import { useEffect, type PropsWithChildren } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { Path, Svg } from 'react-native-svg';
import type { IconName } from '@/assets/icons/iconNames';
import { Icon } from '@/designsystem/icons/Icon';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { usePlatformSafeArea } from '@/platform/system/insets';
import { isIOS } from '@/platform/system/platform';
import { SystemBarManager } from '@/platform/system/SystemBarManager';

interface BarProps {
  onBack: () => void;
  onTorch: () => void;
  onGallery: () => void;
}

interface Props extends PropsWithChildren, BarProps {
  /** Dims what lies around the window. */
  isOverlay: boolean;
}

/** How a camera looks that fills the screen: its children are the live picture. */
export function FullScreenCamera({ isOverlay, children, ...bar }: Props) {
  useLightStatusBar();
  return (
    <View style={styles.screen}>
      <View style={StyleSheet.absoluteFill}>{children}</View>
      <QRScanWindow isOverlay={isOverlay} />
      <CustomTopBar {...bar} />
    </View>
  );
}

/** Only on iOS does the picture reach under the status bar, whose dark signs would be lost there. */
function useLightStatusBar(): void {
  useEffect(() => {
    if (!isIOS) {
      return undefined;
    }
    SystemBarManager.setStatusBarTheme(false);
    return () => SystemBarManager.setStatusBarTheme();
  }, []);
}

/** The window in which the user holds the code. */
function QRScanWindow({ isOverlay }: Pick<Props, 'isOverlay'>) {
  return (
    <View style={styles.centre}>
      <View style={[styles.window, isOverlay && styles.dimmedAround]}>
        {/* The icon of this shape has the strokes of an icon: far too wide at this size. */}
        <Svg viewBox="0 0 64 64" width={WINDOW_SIDE} height={WINDOW_SIDE}>
          <Path d={corners} fill="none" stroke="white" strokeLinecap="round" />
        </Svg>
      </View>
    </View>
  );
}

function CustomTopBar({ onBack, onTorch, onGallery }: BarProps) {
  const { insets } = usePlatformSafeArea();
  return (
    <View style={[styles.bar, { paddingTop: Math.max(insets.top - 12, 0) }]}>
      <BarButton icon="Back" label="Back" onPress={onBack} />
      <View style={styles.tools}>
        <BarButton icon="Torch" label="Torch" onPress={onTorch} />
        <BarButton icon="GalleryImage" label="Gallery" onPress={onGallery} />
      </View>
    </View>
  );
}

interface ButtonProps {
  icon: IconName;
  label: string;
  onPress: () => void;
}

function BarButton({ icon, label, onPress }: ButtonProps) {
  return (
    <Pressable role="button" aria-label={label} hitSlop={8} style={styles.button} onPress={onPress}>
      <Icon name={icon} fill={tesselPalette.white} />
    </Pressable>
  );
}

const WINDOW_SIDE = 256;

const corners =
  'M1 15V8a7 7 0 0 1 7-7h7M49 1h7a7 7 0 0 1 7 7v7M63 49v7a7 7 0 0 1-7 7h-7M15 63H8a7 7 0 0 1-7-7v-7';

const styles = StyleSheet.create({
  screen: { flex: 1, overflow: 'hidden', backgroundColor: tesselPalette.black },
  centre: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    pointerEvents: 'none',
  },
  window: { borderRadius: 30 },
  dimmedAround: { boxShadow: '0 0 0 1000px rgba(0, 0, 0, 0.5)' },
  bar: {
    position: 'absolute',
    top: 15,
    left: 16,
    right: 16,
    flexDirection: 'row',
    justifyContent: 'space-between',
  },
  tools: { flexDirection: 'row', gap: 16 },
  button: { padding: 8, borderRadius: 20, backgroundColor: 'rgba(0, 0, 0, 0.4)' },
});
