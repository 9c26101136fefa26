import { StyleSheet, View } from 'react-native';
import { LottieView } from '@/designsystem/animation/LottieView';
import { useStyles } from '@/designsystem/styles/useStyles';
import { TextView } from '@/designsystem/text/TextView';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import { FontWeight, TypographyVariant } from '@/designsystem/tokens/typography';
import type { LoadingDetailItem, LoadingWidgetData, PollingContext } from '@/network/wire/polling';
import type { WidgetProps } from '@/network/wire/widget';
import { LOTTIE_ASSETS, type LottieAssetKey } from '@/platform/assets/lottieAssets';
import { ownEntry } from '@/platform/json';
import { isDeviceBinding, type PollingType } from './pollingEffects';
import { useLoadingWidgetLogic } from './useLoadingWidgetLogic';

/** A waiting screen with an animation and two lines of text. */
export function LoadingWidget({ widgetData }: WidgetProps<LoadingWidgetData>) {
  const { currentTitle, items, initialPollingContext, guards } = useLoadingWidgetLogic(widgetData);
  const { formatImageStylesForUI } = useStyles();
  const animation = LOTTIE_ASSETS[animationFor(initialPollingContext)];
  return (
    <View style={styles.screen}>
      {guards}
      {items.map((detail, index) => (
        <View key={index} style={styles.item}>
          {detail.image && (
            <LottieView
              source={animation}
              loop
              isLongWait
              autoPlay
              resizeMode="cover"
              width={detail.image.width ?? 360}
              height={detail.image.height ?? 322}
              style={formatImageStylesForUI(detail.image.style)}
            />
          )}
          <LoadingDetail detail={detail} title={currentTitle} />
        </View>
      ))}
    </View>
  );
}

/** All other polling types, except the device binding, use the animation of a payment. */
const animations: Readonly<Partial<Record<PollingType, LottieAssetKey>>> = {
  REDEMPTION: 'REWARDS_LOADING_LOTTIE',
  CBC_LEAD_END_STATUS: 'CARD_APPLICATION_PROCCESSING',
  CBC_KYC_STATUS: 'MAGNIFYING_GLASS_LOTTIE',
  CBC_APPLICATION_STATUS: 'MAGNIFYING_GLASS_LOTTIE',
};

function animationFor(context: PollingContext): LottieAssetKey {
  return isDeviceBinding(context)
    ? 'DEVICE_BINDING_LOTTIE'
    : (ownEntry(animations, context.pollingType ?? '') ?? 'TXN_PROCESSING_LOTTIE');
}

interface DetailProps {
  detail: LoadingDetailItem;
  /** Replaces the item's own title. */
  title?: string;
}

/** The title and subtitle of an item. */
export function LoadingDetail({ detail: { title, subTitle }, title: currentTitle }: DetailProps) {
  const { formatTextStylesForUI, formatViewStylesForUI } = useStyles();
  const lineBox = formatViewStylesForUI(subTitle?.containerStyle);
  return (
    <View aria-live="polite" style={[styles.texts, formatViewStylesForUI(title?.containerStyle)]}>
      {title && (
        <View style={lineBox}>
          <TextView
            variant={TypographyVariant.Body1}
            weight={FontWeight.Bold}
            style={[styles.text, formatTextStylesForUI(title.style)]}
          >
            {currentTitle || title.text}
          </TextView>
        </View>
      )}
      {subTitle && (
        <View style={[styles.subTitle, lineBox]}>
          <TextView
            variant={TypographyVariant.Body1}
            weight={FontWeight.Bold}
            style={[styles.text, formatTextStylesForUI(subTitle.style)]}
          >
            {subTitle.text}
          </TextView>
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  screen: {
    flex: 1,
    // `flex` alone would leave the screen as low as its content, unless the page lets the slot
    // grow.
    minHeight: tesselDimension.normalizeVertical(640),
    justifyContent: 'center',
  },
  // Centred, an animation as wide as the window extends into both margins of the page.
  item: { alignItems: 'center' },
  texts: { alignItems: 'center', paddingHorizontal: 24 },
  text: { textAlign: 'center' },
  subTitle: { marginTop: 8 },
});
