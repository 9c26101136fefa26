import type { PropsWithChildren } from 'react';
import { StyleSheet, View, type ViewStyle } from 'react-native';
import { useSelector } from 'react-redux';
import type { RichTextValue } from '@/network/wire/RichTextValue';
import { useInternetConnectionStatus } from '@/platform/connectivity/useInternetConnectionStatus';
import { selectLottieLoader } from '@/platform/ui/UiContextSlice';
import { LottieView } from '../animation/LottieView';
import { TesselImageComponent } from '../image/TesselImageComponent';
import { useTabBarStyle } from '../layout/useTabBarStyle';
import { useStyles } from '../styles/useStyles';
import { TextView } from '../text/TextView';
import { tesselPalette } from '../tokens/tesselPalette';
import { TypographyVariant } from '../tokens/TypographyVariant';
import { roomForTabs } from './loaderRules';
import { LottieLoaderPageData } from './LottieLoaderPageData';
import type { LottieLoaderSource } from './LottieLoaderSource';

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
  const { tabBarHeight } = useTabBarStyle();
  return {
    backgroundColor: raised?.isEntryLoader
      ? 'rgba(249, 250, 251, 0.4)'
      : tesselPalette.color_gray_50,
    ...(isCentered && raised?.displayBottomTab && { bottom: roomForTabs(tabBarHeight, isOnline) }),
  };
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
