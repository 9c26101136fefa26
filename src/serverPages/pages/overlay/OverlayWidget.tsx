import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import { LottieView } from '@/designsystem/animation/LottieView';
import { nativeDriver } from '@/designsystem/animation/nativeDriver';
import { TesselImageComponent } from '@/designsystem/image/ImageComponent';
import { number } from '@/designsystem/styles/styleReaders';
import { RichTextView } from '@/designsystem/text/RichTextView';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { FontWeight, TypographyVariant } from '@/designsystem/tokens/typography';
import type { TransactionMode } from '@/navigation/Routes';
import type { OverlayCard } from '@/network/wire/receipt';
import type { ImageValue, RichTextValue } from '@/network/wire/value';
import { IMAGE_ASSETS } from '@/platform/assets/imageAssets';
import { LOTTIE_ASSETS, type LottieAssetKey } from '@/platform/assets/lottieAssets';
import { ownEntry } from '@/platform/json';
import { actuatedNormalizeVertical, windowWidth } from '@/platform/system/windowSize';
import { FooterWidget } from '@/serverPages/widgets/FooterWidget';
import { WidgetContainer } from '../list/WidgetContainer';

/** The animation for each status that the `source` of an overlay's icon can have. */
const animations = {
  PENDING: 'TXN_PENDING_LOTTIE',
  SUCCESS: 'TXN_SUCCESS_LOTTIE',
  FAILED: 'TXN_FAILED_LOTTIE',
  PROCESSING: 'TXN_PROCESSING_LOTTIE',
  CBC_AXIS_CARD_ALLOCATED: 'CBC_AXIS_CARD_ALLOCATED',
  CBC_UTKARSH_CARD_ALLOCATED: 'CBC_UTKARSH_CARD_ALLOCATED',
} as const satisfies Record<string, LottieAssetKey>;
export type LottieType = keyof typeof animations;

export interface OverlayProps extends OverlayCard {
  transactionMode?: TransactionMode;
  /** Called when the animation has ended and the texts have moved up. */
  onLottieEnd?: () => void;
  /** The texts don't move up after the animation, and `onLottieEnd` isn't called. */
  skipYTranslate?: boolean;
  /** Calls `onLottieEnd` even if `skipYTranslate` is set. */
  lottieEndCallbackWithoutAnimation?: boolean;
  /** The animation repeats without end, so `onLottieEnd` is never called. */
  enableLottieLoop?: boolean;
  /** Shows "Powered by UPI" in place of any other footer. */
  enableFooter?: boolean;
  applyPageMargin?: boolean;
}

/** Shows the status of a payment in the middle of the page, as an animation with a few texts. */
export function OverlayWidget({
  icon,
  superTitle,
  title,
  description,
  transactionMode,
  onLottieEnd,
  skipYTranslate = false,
  lottieEndCallbackWithoutAnimation = false,
  enableLottieLoop = false,
  applyPageMargin = false,
  ...footer
}: OverlayProps) {
  const { offset, moveUp } = useMoveUp(transactionMode === 'REWARDS' ? 85 : 50, onLottieEnd);

  function endAnimation() {
    if (!skipYTranslate) {
      moveUp();
    } else if (lottieEndCallbackWithoutAnimation) {
      onLottieEnd?.();
    }
  }

  const hasFooter = Boolean(footer.enableFooter || footer.footerValue);
  return (
    <View
      style={[styles.column, hasFooter && styles.aboveFooter, applyPageMargin && styles.pageMargin]}
    >
      {icon ? (
        <LottieView
          source={LOTTIE_ASSETS[ownEntry(animations, icon.source ?? '') ?? animations.PENDING]}
          autoPlay
          loop={enableLottieLoop}
          isLongWait
          resizeMode="cover"
          {...animationSize(icon)}
          style={[styles.animation, { marginBottom: hasFooter ? -24 : 24 }]}
          onAnimationFinish={endAnimation}
        />
      ) : null}
      <Animated.View
        aria-live="polite"
        style={[styles.texts, { transform: [{ translateY: offset }] }]}
      >
        <Line value={superTitle} />
        {title?.value ? (
          <View style={styles.title}>
            <Line value={title.value} />
          </View>
        ) : null}
        <Line value={description?.value} />
      </Animated.View>
      <Footer {...footer} />
    </View>
  );
}

/** Moves the texts up when `moveUp` is called, and then calls `onEnd`. */
function useMoveUp(distance: number, onEnd?: () => void) {
  const [offset] = useState(() => new Animated.Value(0));
  const [hasPlayed, setPlayed] = useState(false);
  const reportEnd = useEffectEvent(() => onEnd?.());

  useEffect(() => {
    if (!hasPlayed) {
      return undefined;
    }
    const move = Animated.timing(offset, {
      toValue: -actuatedNormalizeVertical(distance),
      duration: 100,
      easing: (part) => part,
      useNativeDriver: nativeDriver,
    });
    move.start(({ finished }) => finished && reportEnd());
    return () => move.stop();
  }, [hasPlayed, offset, distance]);

  return { offset, moveUp: () => setPlayed(true) };
}

/**
 * The animation is a square. If the server sends "cover" and a ratio of at least 1, it is as wide
 * as the window.
 */
function animationSize({ resizeMode, aspectRatio, height }: NonNullable<OverlayCard['icon']>) {
  const ratio = Math.floor(number(aspectRatio) ?? 0);
  const side = number(height);
  return resizeMode === 'cover' && ratio >= 1
    ? { width: windowWidth, height: windowWidth / ratio }
    : { width: side, height: side };
}

function Line({ value }: { value?: RichTextValue }) {
  return value ? (
    <RichTextView
      richTextValue={{
        textColor: tesselPalette.color_gray_800,
        ...value,
        // A server style without a weight would be drawn in the regular weight, despite `weight`.
        style: { textAlign: 'center', fontWeight: 'bold', ...value.style },
      }}
      variant={TypographyVariant.Body1}
      weight={FontWeight.Bold}
    />
  ) : null;
}

type FooterProps = Pick<OverlayProps, 'enableFooter' | 'footerValue' | 'footerWidgetData'>;

function Footer({ enableFooter, footerValue, footerWidgetData }: FooterProps) {
  if (enableFooter) {
    return (
      <View style={styles.footer}>
        <TesselImageComponent value={poweredByUPI} resizeMode="contain" />
      </View>
    );
  }
  if (footerValue) {
    return (
      <View style={styles.footer}>
        <WidgetContainer widget={footerValue} dataId={footerValue.tracking?.pgid ?? ''} />
      </View>
    );
  }
  return footerWidgetData ? (
    <View style={[styles.footer, styles.footerPicture]}>
      <FooterWidget widgetData={footerWidgetData} />
    </View>
  ) : null;
}

const poweredByUPI: ImageValue = {
  requireSource: IMAGE_ASSETS.POWERED_BY_UPI_NON_RUPAY_LOGO,
  alternateText: 'Powered by UPI',
  width: 360,
  height: 40,
};

export interface PassingProps extends Omit<OverlayProps, 'onLottieEnd'> {
  /** Called once, when the overlay should be removed. */
  onEnd: () => void;
  /** How long the overlay stays after its animation, in milliseconds. */
  stay?: number;
}

const LONGEST_SHOW_MS = 5000;

/**
 * An overlay that ends by itself, so that the page can be shown. An animation that loops, is
 * missing or can't be played never reports its end, so a timer ends the overlay at the latest.
 */
export function PassingOverlay({ onEnd, stay, ...overlay }: PassingProps) {
  const [timeLeft, setTimeLeft] = useState(LONGEST_SHOW_MS);
  const hasEnded = useRef(false);
  function end() {
    if (!hasEnded.current) {
      hasEnded.current = true;
      onEnd();
    }
  }

  const endInTime = useEffectEvent(end);
  useEffect(() => {
    const timer = setTimeout(() => endInTime(), timeLeft);
    return () => clearTimeout(timer);
  }, [timeLeft]);

  return <OverlayWidget {...overlay} onLottieEnd={stay ? () => setTimeLeft(stay) : end} />;
}

const styles = StyleSheet.create({
  column: { flexGrow: 1, flexShrink: 1, alignItems: 'center', justifyContent: 'center' },
  aboveFooter: { paddingBottom: 40 },
  // In a low window, the animation is cut at its empty edges before anything else has to shrink.
  animation: { flexShrink: 1 },
  pageMargin: { marginHorizontal: 24, marginBottom: 12 },
  texts: { alignItems: 'center' },
  title: { marginBottom: 8 },
  footer: { position: 'absolute', bottom: 0, alignSelf: 'center' },
  footerPicture: { bottom: 16 },
});
