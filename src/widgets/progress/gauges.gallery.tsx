import { useState } from 'react';
import { Button, View } from 'react-native';
import { ShimmerContext } from '@/designsystem/loader/Shimmer';
import type { GalleryEntry } from '@/gallery/GalleryEntry';
import type { AnimatedProgressBarData } from '@/network/wire/carousel';
import type { CreditScoreData } from '@/network/wire/progress';
import { staticImage } from '@/platform/assets/staticImage';
import { AnimatedProgressBarWidget } from './AnimatedProgressBarWidget';
import { CreditScore } from './CreditScore';

const scores: CreditScoreData[] = [750, 620, 300, 900].map((score) => ({
  creditScore: {
    value: {
      score,
      scoreCategory: score > 700 ? 'EXCELLENT' : 'FAIR',
      updatedAtString: 'Updated today',
    },
    metadata: { minValue: 300, primaryColor: '#027A48' },
  },
}));

/** Each press brings the next score. */
function ChangingScore() {
  const [presses, setPresses] = useState(0);
  const data = presses === 0 ? {} : scores[(presses - 1) % scores.length]!;
  return (
    <ShimmerContext value={{ showShimmer: presses === 0 }}>
      <CreditScore widgetData={data} />
      <Button title="Next score" onPress={() => setPresses(presses + 1)} />
    </ShimmerContext>
  );
}

const usual: AnimatedProgressBarData = {
  asset: 'PROGRESS_BLUE',
  minValue: 300,
  maxValue: 900,
  currentValue: 750,
  minValueString: { text: '300' },
  maxValueString: { text: '900' },
  title: { text: '750' },
};

const gauge = (name: string, record: AnimatedProgressBarData): GalleryEntry => ({
  name,
  record,
  draw: () => (
    <View>
      <AnimatedProgressBarWidget widgetData={record} />
    </View>
  ),
});

export const gallery: GalleryEntry[] = [
  { name: 'Credit score', record: scores[0], draw: () => <CreditScore widgetData={scores[0]!} /> },
  { name: 'Credit score that is awaited, and changes', draw: () => <ChangingScore /> },
  { name: 'Page without a credit score', record: {}, draw: () => <CreditScore widgetData={{}} /> },
  gauge('Gauge', usual),
  gauge('Gauge with two lines and an icon', {
    ...usual,
    asset: 'PROGRESS_GREEN',
    currentValue: 480,
    title: { text: '480', style: { fontSize: 40, lineHeight: 48 } },
    description: { text: 'Fair', style: { fontSize: 16, lineHeight: 22 } },
    bottomIcon: {
      source: staticImage('transaction/check_verified.png'),
      width: 24,
      height: 24,
    },
  }),
  gauge('Gauge without texts', { asset: 'PROGRESS_PINK', currentValue: 50 }),
];
