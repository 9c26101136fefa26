/*
 * Stacks the card in layers: the camera at the bottom, the artwork's background over it, then a
 * pressable column with the text and buttons, and the camera's tools on top. The camera reports
 * through `onLiveChange` whether it is running, and `isLive` then swaps the artwork for the live
 * picture and its tools. Commands go the other way, through the `scanner` ref. Scrolling bypasses
 * this state and moves the drawing through an animated value.
 */
import { useRef, useState, type RefObject } from 'react';
import { Animated, Pressable, StyleSheet, View } from 'react-native';
import { Icon } from '@/designsystem/icons/Icon';
import { Picture } from '@/designsystem/image/Picture';
import { TesselRichTextView } from '@/designsystem/text/RichTextView';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import { TypographyVariant } from '@/designsystem/tokens/typography';
import type { QRScannerWidgetData, WidgetProps } from '@/network/wire/widget';
import { IMAGE_ASSETS } from '@/platform/assets/imageAssets';
import { windowWidth } from '@/platform/system/windowSize';
import { lazyView } from '@/platform/ui/lazyView';
import { useIsPainted } from '@/platform/ui/useIsPainted';
import { ActionArea } from '@/serverPages/cards/ActionArea';
import { useAnimatedMultiWidgetScroll } from '@/serverPages/pages/animated/pageContexts';
import { ButtonListWidget } from '@/serverPages/widgets/ButtonListWidget';
import { scanActionEvent, TapToScanAction, TapToScanClicked } from '../scannerEvents';
import { artworkStyle } from './cardScrollMotion';
import type { HomeCardCameraHandle } from './HomeCardCamera';

/**
 * The dynamic import keeps the camera's code out of what loads with the card. The import at the
 * top of the file brings in only a type.
 */
const HomeCardCamera = lazyView(async () => (await import('./HomeCardCamera')).HomeCardCamera);

const { normalizeHorizontal } = tesselDimension;
/**
 * Rounded down to whole points: a window of 411.4 with a margin of 32 gives 379. The card is
 * square, so this is its height too.
 */
const SIDE = Math.floor(windowWidth - normalizeHorizontal(32));

/**
 * A card with a camera that opens by itself while the page is at its top. A tap on the card opens
 * the full-screen scanner.
 */
export function QRScannerWidgetV2({
  widgetData,
}: Pick<WidgetProps<QRScannerWidgetData>, 'widgetData'>) {
  const { successAction, scannerText, scannerTextAction, buttonListStyle } = widgetData;
  // Null until the camera has been loaded and mounted. The optional calls below turn a tap before
  // that into a no-op.
  const scanner = useRef<HomeCardCameraHandle>(null);
  const [isLive, setLive] = useState(false);
  // Holds the camera back until the card has been painted, so that loading it doesn't delay the
  // first picture of the page.
  const isPainted = useIsPainted();
  // The two lists don't stand in for each other: if the data has no `buttonListCameraOpen`, the
  // card shows no buttons while the camera is live.
  const buttonList = isLive ? widgetData.buttonListCameraOpen : widgetData.buttonList;
  return (
    <View style={styles.card}>
      <View style={StyleSheet.absoluteFill}>
        {isPainted && (
          <HomeCardCamera ref={scanner} successAction={successAction} onLiveChange={setLive} />
        )}
      </View>
      <CardBackground isShown={!isLive} />
      <Pressable
        role="button"
        aria-label="Scan any QR"
        style={styles.column}
        onPress={() => scanner.current?.tapToScan(TapToScanClicked.SCANNER)}
      >
        <View style={styles.drawing}>{!isLive && <ScannerDrawing />}</View>
        <ActionArea action={scannerTextAction}>
          <TesselRichTextView
            richTextValue={scannerText}
            icon={scannerText?.icon}
            variant={TypographyVariant.Body1}
          />
        </ActionArea>
        {buttonList && <ButtonListWidget widgetData={{ buttonList, style: buttonListStyle }} />}
      </Pressable>
      {isLive && <CameraTools scanner={scanner} />}
    </View>
  );
}

/**
 * Stays mounted while it is hidden, because a picture that is mounted again appears a moment late.
 */
function CardBackground({ isShown }: { isShown: boolean }) {
  // Lies over the camera, so an opacity of 0 uncovers the live picture. It comes before the
  // pressable column, which therefore still receives the taps.
  return (
    <View style={[styles.background, !isShown && styles.hidden]}>
      <Picture source={IMAGE_ASSETS.QR_SCANNER_V2_BG} style={styles.picture} />
    </View>
  );
}

/** Shrinks towards the pill while the page is scrolled. */
function ScannerDrawing() {
  // With a `SIDE` of 328 the drawing has faded out at a scroll offset of 278, and reaches its
  // smallest scale, 0.13, at 328.
  const { scrollY } = useAnimatedMultiWidgetScroll();
  return (
    <Animated.View style={artworkStyle(scrollY, SIDE)}>
      <Icon name="QRWithScanner" width={SIDE / 2} height={SIDE / 2} />
    </Animated.View>
  );
}

/** The buttons over the live picture. */
function CameraTools({ scanner }: { scanner: RefObject<HomeCardCameraHandle | null> }) {
  // A sibling of the pressable column, not a child, so pressing a tool doesn't also open the
  // full-screen scanner.
  return (
    <View style={styles.tools}>
      <Pressable
        role="button"
        aria-label="Gallery"
        hitSlop={8}
        onPress={() => {
          scanActionEvent(TapToScanAction.GALLERY_UPLOAD);
          scanner.current?.openGallery();
        }}
      >
        <Icon name="GalleryImage" />
      </Pressable>
      <Pressable
        role="button"
        aria-label="Torch"
        hitSlop={8}
        onPress={() => {
          scanActionEvent(TapToScanAction.FLASHLIGHT);
          scanner.current?.toggleTorch();
        }}
      >
        <Icon name="Torch" />
      </Pressable>
    </View>
  );
}

/**
 * `drawing` has a fixed size so that the text and buttons stay in place when the drawing is
 * unmounted. `overflow` clips the camera and the background to the rounded corners.
 */
const styles = StyleSheet.create({
  card: {
    width: SIDE,
    height: SIDE,
    alignSelf: 'center',
    borderRadius: 20,
    overflow: 'hidden',
  },
  background: {
    ...StyleSheet.absoluteFill,
    backgroundImage: 'linear-gradient(#3019BE, #4541FD)',
  },
  hidden: { opacity: 0 },
  picture: { width: '100%', height: '100%' },
  column: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'space-between',
    padding: normalizeHorizontal(16),
  },
  drawing: { width: SIDE / 2, height: SIDE / 2 },
  tools: {
    position: 'absolute',
    top: normalizeHorizontal(16),
    right: normalizeHorizontal(16),
    flexDirection: 'row',
    gap: normalizeHorizontal(16),
  },
});
