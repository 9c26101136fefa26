import { useEffect, useState, type PropsWithChildren } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { Path, Svg } from 'react-native-svg';
import type { IconName } from '@/assets/icons/iconNames';
import { TesselButton } from '@/designsystem/button/TesselButton';
import { Icon } from '@/designsystem/icons/Icon';
import { TextView } from '@/designsystem/text/TextView';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { TypographyVariant } from '@/designsystem/tokens/typography';
import { usePlatformSafeArea } from '@/platform/system/insets';

interface BarProps {
  onBack: () => void;
  onTorch: () => void;
  onGallery: () => void;
}

interface Props extends PropsWithChildren, BarProps {
  /** Dims the picture around the scan window. */
  isOverlay: boolean;
}

/**
 * Fills the screen with its children, the camera, and draws the scan window and buttons over them.
 */
export function Viewfinder({ isOverlay, children, ...bar }: Props) {
  return (
    <View style={styles.screen}>
      <View style={StyleSheet.absoluteFill}>{children}</View>
      <QRScanWindow isOverlay={isOverlay} />
      <CustomTopBar {...bar} />
    </View>
  );
}

/** Four corners that show the user where to hold the code. */
function QRScanWindow({ isOverlay }: Pick<Props, 'isOverlay'>) {
  return (
    <View style={styles.centre}>
      <View style={[styles.window, isOverlay && styles.dimmedAround]}>
        {/* The icon `ScannerBorder` has the same shape, but its strokes would be far too wide here. */}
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

interface Notice {
  text?: string;
  button?: { title: string; onPress: () => void };
}

/** Tells the user inside the scan window why nothing is scanned, or offers a button that helps. */
export function CameraNotice({ text, button }: Notice) {
  return (
    <View style={styles.notice}>
      {text && (
        <TextView variant={TypographyVariant.Body1} style={styles.noticeText}>
          {text}
        </TextView>
      )}
      {button && (
        <TesselButton
          value={{ title: button.title, buttonViewType: 'OUTLINE' }}
          onClick={button.onPress}
        />
      )}
    </View>
  );
}

export const CameraFailureNotice = () => (
  <CameraNotice text="The camera doesn't start. You can pick a picture of the code instead." />
);

/** Milliseconds that the camera may take to start before the user is told that it doesn't. */
const LONGEST_START = 5_000;

/**
 * Returns whether the camera has failed to start. `isDue` means that its picture should be there
 * but isn't. With the returned setter, a caller can report a failure earlier.
 */
export function useCameraFailure(isDue: boolean) {
  const [hasFailed, setFailed] = useState(false);
  useEffect(() => {
    if (!isDue) {
      return undefined;
    }
    const timer = setTimeout(() => setFailed(true), LONGEST_START);
    return () => {
      clearTimeout(timer);
      setFailed(false);
    };
  }, [isDue]);
  // An iPhone also reports failures after which its picture goes on. Those don't count.
  return [isDue && hasFailed, setFailed] as const;
}

const WINDOW_SIDE = 256;

const corners =
  'M1 15V8a7 7 0 0 1 7-7h7M49 1h7a7 7 0 0 1 7 7v7M63 49v7a7 7 0 0 1-7 7h-7M15 63H8a7 7 0 0 1-7-7v-7';

const styles = StyleSheet.create({
  screen: { flex: 1, overflow: 'hidden', backgroundColor: tesselPalette.black },
  notice: {
    ...StyleSheet.absoluteFill,
    justifyContent: 'center',
    gap: 16,
    // Keeps the text within the corners of the scan window.
    paddingHorizontal: 80,
    pointerEvents: 'box-none',
  },
  noticeText: { color: tesselPalette.white, textAlign: 'center' },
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
