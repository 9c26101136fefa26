import { useEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import type { LottieHandle } from '@/designsystem/animation/lottieHandle';
import { LottieView, type LottieViewProps } from '@/designsystem/animation/LottieView';
import { useStyles } from '@/designsystem/styles/useStyles';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import type { BentoGridData, BentoValue } from '@/network/wire/showcase';
import type { Tracking } from '@/network/wire/tracking';
import type { WidgetProps } from '@/network/wire/widget';
import { reportEvent } from '@/platform/analytics/EventManager';
import { requireLottieAsset } from '@/platform/assets/lottieAssets';
import { listOf } from '@/platform/json';
import { windowWidth } from '@/platform/system/windowSize';
import { ValueType } from '@/serverPages/cards/ValueMapper';
import { placeName, TappablePicture } from '../TappablePicture';
import { bentoGrid } from './bentoGrid';

const { normalizeHorizontal } = tesselDimension;
const ROOM = windowWidth - normalizeHorizontal(32);

/** Pictures and animations of different sizes that fill one rectangle. */
export function BentoGridWidget({ widgetData, tracking, dataId }: WidgetProps<BentoGridData>) {
  const { formatViewStylesForUI } = useStyles();
  useViewEvent(tracking, dataId);
  const grid = bentoGrid(widgetData, ROOM);
  const cards = listOf(widgetData.cardsData);
  return (
    <View
      style={[
        styles.grid,
        formatViewStylesForUI(widgetData.style),
        { width: grid.width, height: grid.height },
      ]}
    >
      {cards.map(({ cardSpan, value, action }, index) => {
        const place = grid.place(cardSpan);
        return place ? (
          <TappablePicture
            key={index}
            image={value?.type === ValueType.IMAGE_VALUE ? value : undefined}
            width={place.width}
            height={place.height}
            resizeMode="contain"
            action={action}
            title={value?.alternateText}
            place={placeName(index, cards.length)}
            style={[styles.card, place]}
          >
            <CardAnimation value={value} width={place.width} height={place.height} />
          </TappablePicture>
        ) : null;
      })}
    </View>
  );
}

/** Reports that the grid is shown, only to the engagement service. */
function useViewEvent(tracking: Tracking | undefined, dataId: string | undefined): void {
  useEffect(() => {
    if (tracking) {
      reportEvent('WIDGET_VIEW', `${tracking.ck}_view`, ['MoEngage'], tracking);
    }
  }, [tracking, dataId]);
}

const TIMES_TO_PLAY = 2;

interface AnimationProps extends Pick<LottieViewProps, 'width' | 'height'> {
  value?: BentoValue;
}

/** An animation that plays twice and stays on its last frame. */
function CardAnimation({ value, ...size }: AnimationProps) {
  const player = useRef<LottieHandle>(null);
  const timesPlayed = useRef(0);
  const source =
    value?.type === ValueType.LOTTIE_VALUE ? requireLottieAsset(value.source ?? '') : undefined;

  function playAgain() {
    timesPlayed.current += 1;
    if (timesPlayed.current < TIMES_TO_PLAY) {
      player.current?.play();
    }
  }
  return source ? (
    <LottieView {...size} ref={player} source={source} autoPlay onAnimationFinish={playAgain} />
  ) : null;
}

const styles = StyleSheet.create({
  grid: { alignSelf: 'center', marginHorizontal: normalizeHorizontal(16) },
  card: { position: 'absolute' },
});
