import { useEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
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

/** The gauge is drawn in a box of 260 by 178, for a window of 360. */
const WIDTH = (windowWidth * 260) / 360;
const HEIGHT = (WIDTH * 178) / 260;
const FULL = 60;
const DELAY = 200;

interface Props extends WidgetProps<AnimatedProgressBarData> {
  /** Raises the texts in its middle. */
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
        <ScoreText value={title} />
        <ScoreText value={description} />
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

/** Fills the gauge anew for each value. */
function useFill({ asset, currentValue, minValue, maxValue }: AnimatedProgressBarData) {
  const player = useRef<LottieHandle>(null);
  const frame = fillFrame({ currentValue, minValue, maxValue });

  useEffect(() => {
    const timer = setTimeout(() => player.current?.play(0, frame), DELAY);
    return () => clearTimeout(timer);
  }, [asset, currentValue, minValue, maxValue, frame]);
  return player;
}

/** The frame that shows the value. */
export function fillFrame({ currentValue, minValue, maxValue }: AnimatedProgressBarData): number {
  const least = minValue ?? 0;
  const share = ((currentValue ?? 0) - least) / ((maxValue ?? 100) - least);
  // Equal bounds give none.
  return Number.isFinite(share) ? Math.round(Math.min(Math.max(share, 0), 1) * FULL) : 0;
}

function ScoreText({ value }: { value?: RichTextValue }) {
  const { formatTextStylesForUI } = useStyles();
  return (
    <TesselRichTextView
      richTextValue={value}
      variant={TypographyVariant.Heading1}
      weight={FontWeight.Bold}
      style={formatTextStylesForUI(value?.style)}
    />
  );
}

function BoundText({ value }: { value?: RichTextValue }) {
  return (
    <TesselRichTextView
      richTextValue={value}
      variant={TypographyVariant.Body1}
      weight={FontWeight.Medium}
    />
  );
}

const styles = StyleSheet.create({
  box: { width: WIDTH, height: HEIGHT, alignSelf: 'center' },
  score: { position: 'absolute', left: 0, right: 0, alignItems: 'center', gap: 1 },
  bound: { position: 'absolute', bottom: (32 / 178) * HEIGHT },
  least: { left: 32 },
  most: { right: 32 },
});
