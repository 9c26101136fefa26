/*
 * Offers the credit score for viewing by hand, first in its awaited state and then with a new
 * score after each press, so that the gauge can be seen moving between goals.
 */
import { useState } from 'react';
import { Button, View } from 'react-native';
import { ShimmerContext } from '@/designsystem/loader/Shimmer';
import type { GalleryEntry } from '@/gallery/GalleryEntry';
import type { CreditScoreData } from '@/network/wire/progress';
import { CreditScore } from './CreditScore';

/**
 * With a lowest value of 300, these lead to the goals 450, 320, 0 and 600, which include both ends
 * of the gauge.
 */
const scores = [750, 620, 300, 900].map((score): CreditScoreData => ({
  creditScore: { value: { score, updatedAtString: 'Updated today' }, metadata: { minValue: 300 } },
}));

/** Shows another score after each press. */
function ChangingScore() {
  const [presses, setPresses] = useState(0);
  // Before the first press there is no data. The first press shows index 0, and the fifth starts
  // again with it, as 4 % 4 is 0.
  const data = presses === 0 ? {} : scores[(presses - 1) % scores.length]!;
  return (
    <View>
      <ShimmerContext value={{ showShimmer: presses === 0 }}>
        <CreditScore widgetData={data} />
      </ShimmerContext>
      <Button title="Next score" onPress={() => setPresses(presses + 1)} />
    </View>
  );
}

export const gallery: GalleryEntry[] = [
  { name: 'Credit score that is awaited, and changes', draw: () => <ChangingScore /> },
];
