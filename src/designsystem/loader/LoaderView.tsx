/*
 * Looks up a layout by the loader's kind and draws its animation, then any texts, footer image and
 * children. The content follows from `kind` alone. The background and the room at the bottom come
 * from elsewhere: the loader in the app's state, the connection status and the size of the tab
 * bar.
 */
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

/** Draws a loader of the given kind, with its children at the bottom. */
export function LoaderView({ kind, children }: PropsWithChildren<{ kind: LottieLoaderSource }>) {
  const { animation, animationSize, isCentered, title, description, footerImage } =
    LottieLoaderPageData[kind];
  // Passing `isCentered` matters because only a loader that covers its parent may get a `bottom`.
  // On one that stands among its siblings, the same value would shift it upwards.
  const areaStyle = useAreaStyle(isCentered);

  // The order of these styles matters. `absoluteFill` sets `bottom` to 0, and `areaStyle` has to
  // come after it to replace that with the room for the tabs.
  return (
    <View style={[styles.container, isCentered && StyleSheet.absoluteFill, areaStyle]}>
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

/** This depends on the loader in the app's state, even for loaders that a list draws itself. */
function useAreaStyle(isCentered: boolean): ViewStyle {
  // Without a loader in the state, the background is the opaque gray and no room is left for tabs.
  // An entry loader gets an alpha of 0.4 instead, so what lies behind it shines through.
  const appLoader = useSelector(selectLottieLoader);
  const isOnline = useInternetConnectionStatus();
  const { coveredHeight } = useTabBarStyle();
  return {
    backgroundColor: appLoader?.isEntryLoader
      ? 'rgba(249, 250, 251, 0.4)'
      : tesselPalette.color_gray_50,
    ...(isCentered &&
      appLoader?.displayBottomTab && { bottom: roomForTabs(coveredHeight, isOnline) }),
  };
}

/** How much room a loader leaves for the bottom tabs, and for the offline strip below them. */
export function roomForTabs(coveredHeight: number, isOnline: boolean): number {
  // With 66 covered by the bar and a strip of 26, a loader ends 66 above the bottom while online
  // and 92 while offline.
  return coveredHeight + (isOnline ? 0 : offlineStripHeight);
}

/**
 * Without a value this returns undefined, which React draws as nothing. The caller can therefore
 * pass both the title and the description when just one of them exists.
 */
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

/**
 * The footer is out of the flow, so it doesn't move the animation. The texts are in the flow and
 * are centred together with the animation, which moves up to make room for them.
 */
const styles = StyleSheet.create({
  container: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  texts: { alignItems: 'center', gap: 8, marginTop: 8, paddingHorizontal: 24 },
  footer: { position: 'absolute', bottom: 10, alignItems: 'center' },
});

/**
 * One row of the table below. The table is a `Record` over all kinds, so a new kind fails the type
 * check until it has a layout, and the lookup by `kind` needs no fallback.
 */
interface LoaderLayout {
  animation: LottieSource;
  /** Both the width and the height. */
  animationSize: number;
  /**
   * Whether the loader covers its whole parent. Otherwise it takes its place among the siblings.
   */
  isCentered: boolean;
  /**
   * Either text is enough for the block below the animation to appear.
   */
  title?: RichTextValue;
  description?: RichTextValue;
  /**
   * Stands 10 above the lower edge of the loader, so it moves up with that edge when room is left
   * for the tabs.
   */
  footerImage?: ImageValue;
}

const poweredByUpi = staticImage('app/powered_by_upi_rupay.png');

/**
 * Also the base of the SIM binding layout, which spreads it and adds texts and a footer. A change
 * of the size here changes both.
 */
const pageLoader: LoaderLayout = {
  animation: LOTTIE_ASSETS.LOADER_LOTTIE,
  animationSize: 120,
  isCentered: true,
};

/** The layout of each kind of loader. */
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
