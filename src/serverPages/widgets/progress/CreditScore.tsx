/*
 * Draws a gauge with the score and its category laid over it and a line about the last update
 * below. The shimmer state from the context and the score data are reduced to one goal, and
 * useCreditGauge turns that goal into the props that drive the animation. The texts don't wait for
 * the gauge: they show the new data at once, even while a movement is still running.
 */
import { use } from 'react';
import { StyleSheet, View } from 'react-native';
import { LottieView } from '@/designsystem/animation/LottieView';
import { ShimmerContext } from '@/designsystem/loader/Shimmer';
import { TesselTextView, TextView } from '@/designsystem/text/TextView';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { FontWeight, TypographyVariant } from '@/designsystem/tokens/typography';
import type { CreditScoreData } from '@/network/wire/progress';
import type { WidgetProps } from '@/network/wire/widget';
import { requireAsset } from '@/platform/assets/requireAsset';
import { textOf } from '@/platform/json';
import { goalOf, useCreditGauge } from './useCreditGauge';

/**
 * Also sets where the texts begin: 0.38 * (310 + 20) puts them about 125 below the top.
 */
const SIZE = 310;

/**
 * Shows the user's credit score on a gauge, which moves back and forth until the score is there.
 */
export function CreditScore({ widgetData }: WidgetProps<CreditScoreData>) {
  const { showShimmer } = use(ShimmerContext);
  const { value, metadata } = widgetData.creditScore ?? {};
  // A score of 0 is drawn like a missing one, as an empty text.
  const { score, scoreCategory, updatedAtString } = value ?? {};
  // The shimmer wins over a score that is already in the data. Otherwise the goal is the distance
  // from the lowest value, so 750 with a lowest value of 300 leads to 450, and a missing lowest
  // value counts as no score.
  const gauge = useCreditGauge(showShimmer ? 'AWAITED' : goalOf(score, metadata?.minValue));
  return (
    <View style={styles.column}>
      <LottieView
        {...gauge}
        source={requireAsset('CREDIT_SCORE')}
        speed={3}
        width={SIZE}
        height={SIZE}
        style={styles.gauge}
      />
      <View style={styles.texts}>
        <TesselTextView
          variant={TypographyVariant.Heading1}
          weight={FontWeight.Bold}
          style={[styles.score, metadata?.primaryColor && { color: metadata.primaryColor }]}
          shimmerProps={{ shimmerWidth: 132, shimmerHeight: 49 }}
        >
          {score || ''}
        </TesselTextView>
        <TesselTextView
          variant={TypographyVariant.Heading5}
          weight={FontWeight.Semi}
          numberOfLines={2}
          style={[styles.category, metadata?.secondaryColor && { color: metadata.secondaryColor }]}
          shimmerProps={{ shimmerWidth: 100, shimmerHeight: 25 }}
        >
          {sentenceCase(textOf(scoreCategory))}
        </TesselTextView>
      </View>
      <TextView variant={TypographyVariant.Body2} weight={FontWeight.Medium} style={styles.updated}>
        {updatedAtString || 'Fetching your score...'}
      </TextView>
    </View>
  );
}

/**
 * Turns "VERY GOOD" into "Very good". An empty text stays empty, because charAt and slice both
 * return an empty string for it.
 */
function sentenceCase(text: string): string {
  return text.charAt(0).toUpperCase() + text.slice(1).toLowerCase();
}

const styles = StyleSheet.create({
  column: { alignItems: 'center' },
  gauge: { maxWidth: '100%' },
  // The texts begin at 38 % of the widget's height, which assumes that its last text has one line.
  texts: { position: 'absolute', top: 0.38 * (SIZE + 20), alignItems: 'center', maxWidth: 200 },
  score: { fontSize: 72, color: tesselPalette.color_gray_800 },
  category: { fontSize: 24, color: tesselPalette.color_gray_800, textAlign: 'center' },
  updated: { textAlign: 'center' },
});
