import type { PropsWithChildren } from 'react';
import { StyleSheet, View, type ViewStyle } from 'react-native';
import { useSelector } from 'react-redux';
import { FontWeight } from '@/network/wire/style';
import type { ImageValue, RichTextValue } from '@/network/wire/value';
import { LOTTIE_ASSETS, type LottieSource } from '@/platform/assets/lottieAssets';
import { staticImage } from '@/platform/assets/staticImage';
import { useInternetConnectionStatus } from '@/platform/device/DeviceInfoSlice';
import { LottieLoaderSource, selectLottieLoader } from '@/platform/ui/UiContextSlice';
import { LottieView } from '../animation/LottieView';
import { offlineStripHeight } from '../feedback/NoInternetSnackbar';
import { TesselImageComponent } from '../image/ImageComponent';
import { useTabBarStyle } from '../layout/useTabBarStyle';
import { useStyles } from '../styles/useStyles';
import { TextView } from '../text/TextView';
import { tesselPalette } from '../tokens/colors';
import { TypographyVariant } from '../tokens/typography';

/** Draws a kind of loader, with its children at the foot. */
export function LoaderView({ kind, children }: PropsWithChildren<{ kind: LottieLoaderSource }>) {
  const { animation, animationSize, isCentered, title, description, footerImage } =
    LottieLoaderPageData[kind];
  const surroundings = useSurroundings(isCentered);

  return (
    <View style={[styles.container, isCentered && StyleSheet.absoluteFill, surroundings]}>
      <View role="progressbar" aria-label="Loading">
        <LottieView source={animation} loop autoPlay width={animationSize} height={animationSize} />
      </View>
      {(title || description) && (
        <View style={styles.texts}>
          <LoaderText value={title} />
          <LoaderText value={description} />
        </View>
      )}
      {footerImage && (
        <View style={styles.footer}>
          <TesselImageComponent value={footerImage} />
        </View>
      )}
      {children}
    </View>
  );
}

/** Every loader follows the raised one in this, also one that a list draws. */
function useSurroundings(isCentered: boolean): ViewStyle {
  const raised = useSelector(selectLottieLoader);
  const isOnline = useInternetConnectionStatus();
  const { coveredHeight } = useTabBarStyle();
  return {
    backgroundColor: raised?.isEntryLoader
      ? 'rgba(249, 250, 251, 0.4)'
      : tesselPalette.color_gray_50,
    ...(isCentered && raised?.displayBottomTab && { bottom: roomForTabs(coveredHeight, isOnline) }),
  };
}

/** How far above the foot of the screen a loader ends that leaves the bottom tabs free. */
export function roomForTabs(coveredHeight: number, isOnline: boolean): number {
  return coveredHeight + (isOnline ? 0 : offlineStripHeight);
}

function LoaderText({ value }: { value?: RichTextValue }) {
  const { formatTextStylesForUI } = useStyles();
  return (
    value && (
      <TextView variant={TypographyVariant.Body1} style={formatTextStylesForUI(value.style)}>
        {value.text}
      </TextView>
    )
  );
}

const styles = StyleSheet.create({
  container: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  texts: { alignItems: 'center', gap: 8, marginTop: 8, paddingHorizontal: 24 },
  footer: { position: 'absolute', bottom: 10, alignItems: 'center' },
});

interface LoaderLayout {
  animation: LottieSource;
  /** Width and height. */
  animationSize: number;
  /** Covers the whole area; otherwise it stands in the flow of its parent. */
  isCentered: boolean;
  title?: RichTextValue;
  description?: RichTextValue;
  footerImage?: ImageValue;
}

const poweredByUpi = staticImage('app/powered_by_upi_rupay.png');

const pageLoader: LoaderLayout = {
  animation: LOTTIE_ASSETS.LOADER_LOTTIE,
  animationSize: 120,
  isCentered: true,
};

/** What each kind of loader draws. */
export const LottieLoaderPageData: Record<LottieLoaderSource, LoaderLayout> = {
  [LottieLoaderSource.PAGE_LOADER]: pageLoader,
  [LottieLoaderSource.SIMBinding]: {
    ...pageLoader,
    title: {
      type: 'RichTextValue',
      text: 'Verifying mobile number...',
      showClipboard: false,
      style: {
        fontSize: 24,
        lineHeight: 28,
        color: tesselPalette.color_secondary_500,
        fontWeight: FontWeight.semibold,
        textAlign: 'center',
      },
    },
    description: {
      type: 'RichTextValue',
      text: 'Kindly do not press back or switch apps.',
      showClipboard: false,
      style: {
        fontSize: 16,
        lineHeight: 20,
        color: tesselPalette.color_gray_500,
        textAlign: 'center',
      },
    },
    footerImage: {
      type: 'ImageValue',
      source: poweredByUpi,
      dynamicImageUrl: poweredByUpi,
      width: 360,
      height: 40,
      alternateText: 'Powered by UPI',
    },
  },
  [LottieLoaderSource.PAGINATION_LOADER]: {
    animation: LOTTIE_ASSETS.PAGINATION_LOADER_LOTTIE,
    animationSize: 120,
    isCentered: false,
  },
  [LottieLoaderSource.TXN_PROCESSING_LOADER]: {
    animation: LOTTIE_ASSETS.TXN_PROCESSING_LOTTIE,
    animationSize: 500,
    isCentered: true,
  },
};
