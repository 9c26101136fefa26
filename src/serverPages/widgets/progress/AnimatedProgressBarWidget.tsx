import { useEffect, useRef } from 'react';
import { StyleSheet, View, type DimensionValue } from 'react-native';
import type { LottieHandle } from '@/designsystem/animation/lottieHandle';
import { LottieView } from '@/designsystem/animation/LottieView';
import { TesselImageComponent } from '@/designsystem/image/ImageComponent';
import { useStyles } from '@/designsystem/styles/useStyles';
import { TesselRichTextView } from '@/designsystem/text/RichTextView';
import { FontWeight, TypographyVariant } from '@/designsystem/tokens/typography';
import type { AnimatedProgressBarData } from '@/network/wire/carousel';
import type { RichTextValue } from '@/network/wire/value';
import type { WidgetProps } from '@/network/wire/widget';
import { LOTTIE_ASSETS } from '@/platform/assets/lottieAssets';
import { ownEntry } from '@/platform/json';
import { windowWidth } from '@/platform/system/windowSize';

/** In the design, the gauge has a size of 260 by 178 in a window that is 360 wide. */
const WIDTH = (windowWidth * 260) / 360;
const HEIGHT = (WIDTH * 178) / 260;
const SIDE = 32;
/** The largest width of the labels for the lowest and the highest value. "₹10,000" fits in. */
const BOUND = (WIDTH * 58) / 260;
const BETWEEN_BOUNDS = WIDTH - 2 * (SIDE + BOUND);
/** The frame that shows a full gauge. */
const FULL = 60;
/** Milliseconds between a new value and the start of the animation. */
const DELAY = 200;

interface Props extends WidgetProps<AnimatedProgressBarData> {
  /** Moves the texts in the middle of the gauge up. */
  isCarousel?: boolean;
}

/** A gauge that fills up to a value. */
export function AnimatedProgressBarWidget({ widgetData, isCarousel = false }: Props) {
  const { asset, minValueString, maxValueString, title, description, bottomIcon } = widgetData;
  const source = ownEntry(LOTTIE_ASSETS, asset ?? '');
  const player = useFill(widgetData);
  const bottom = ((isCarousel ? 40 : 24) / 178) * HEIGHT - (bottomIcon ? 12 : 0);
  return (
    <View style={styles.box}>
      {source ? (
        <LottieView
          key={asset}
          ref={player}
          source={source}
          speed={2}
          width={WIDTH}
          height={HEIGHT}
        />
      ) : null}
      <View style={[styles.score, { bottom }]}>
        <ScoreText value={title} lines={1} maxWidth="100%" />
        <ScoreText
          value={description}
          // Without a style, the description is as large as the title, and two lines wouldn't fit
          // into the gauge. In a carousel, they would push the title onto the drawing.
          lines={description?.style && !isCarousel ? 2 : 1}
          maxWidth={minValueString || maxValueString ? BETWEEN_BOUNDS : '100%'}
        />
        <TesselImageComponent value={bottomIcon} />
      </View>
      <View style={[styles.bound, styles.least]}>
        <BoundText value={minValueString} />
      </View>
      <View style={[styles.bound, styles.most]}>
        <BoundText value={maxValueString} />
      </View>
    </View>
  );
}

/** Fills the gauge again for each new value. */
function useFill({ asset, currentValue, minValue, maxValue }: AnimatedProgressBarData) {
  const player = useRef<LottieHandle>(null);
  const frame = fillFrame({ currentValue, minValue, maxValue });

  useEffect(() => {
    const timer = setTimeout(() => player.current?.play(0, frame), DELAY);
    return () => clearTimeout(timer);
  }, [asset, currentValue, minValue, maxValue, frame]);
  return player;
}

/** The frame of the animation that shows the current value. */
export function fillFrame({ currentValue, minValue, maxValue }: AnimatedProgressBarData): number {
  const least = minValue ?? 0;
  const share = ((currentValue ?? 0) - least) / ((maxValue ?? 100) - least);
  // If the lowest and the highest value are equal, the share isn't a finite number.
  return Number.isFinite(share) ? Math.round(Math.min(Math.max(share, 0), 1) * FULL) : 0;
}

interface ScoreTextProps {
  value?: RichTextValue;
  lines: number;
  maxWidth: DimensionValue;
}

function ScoreText({ value, lines, maxWidth }: ScoreTextProps) {
  const { formatTextStylesForUI } = useStyles();
  if (!value) {
    return null;
  }
  // A style without a weight makes the text light, so a text without a style must not get one here.
  const style = value.style && ({ textAlign: 'center', ...value.style } as const);
  return (
    <View style={{ maxWidth }}>
      <TesselRichTextView
        richTextValue={{ ...value, style }}
        numberOfLines={lines}
        variant={TypographyVariant.Heading1}
        weight={FontWeight.Bold}
        style={formatTextStylesForUI(style)}
      />
    </View>
  );
}

function BoundText({ value }: { value?: RichTextValue }) {
  return (
    <TesselRichTextView
      richTextValue={value}
      numberOfLines={1}
      variant={TypographyVariant.Body1}
      weight={FontWeight.Medium}
    />
  );
}

const styles = StyleSheet.create({
  box: { width: WIDTH, height: HEIGHT, alignSelf: 'center' },
  score: { position: 'absolute', left: SIDE, right: SIDE, alignItems: 'center', gap: 1 },
  bound: { position: 'absolute', bottom: (32 / 178) * HEIGHT, maxWidth: BOUND },
  least: { left: SIDE },
  most: { right: SIDE },
});
