import {
  useNavigation,
  useRoute,
  type ParamListBase,
  type RouteProp,
} from '@react-navigation/native';
import type { StackNavigationProp } from '@react-navigation/stack';
import { useEffect, useEffectEvent, useLayoutEffect, useState } from 'react';
import { Animated, StyleSheet } from 'react-native';
import type { TransactionMode } from '@/navigation/Routes';
import type { PageNudges, PageResponse } from '@/network/wire/page';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import { reportEvent } from '@/platform/analytics/EventManager';
import { EVENT_TYPE } from '@/platform/analytics/eventNames';
import { sameText } from '@/platform/text/sameText';
import { WrappedMultiWidgetPage } from '@/serverPages/pages/list/MultiWidgetPage';
import { usePageNudge } from '@/serverPages/pages/nudges/usePageNudge';
import { PassingOverlay } from '@/serverPages/pages/overlay/OverlayWidget';
import {
  HeaderBackButton,
  headerOptions,
  useHeaderSetting,
} from '@/serverPages/pages/root/pageHeader';

/**
 * Either the page that waits for the bank, or the result of a reward, which follows an animation.
 */
export const TransactionStep = sameText('POLLING', 'ANIMATED_OVERLAY');
export type TransactionStep = keyof typeof TransactionStep;

interface Props {
  transactionStep: TransactionStep;
  pageResponse: PageResponse;
  transactionMode: TransactionMode;
  /** Called by the arrow in the header of the result. It does the same as the back key. */
  onBack: () => void;
}

/** Shows the progress or the result of a payment inside the payment page. */
export function AnimatedTransactionWidget({ transactionStep, ...result }: Props) {
  const { pageResponse } = result;
  useNudge('AUDIO', pageResponse);
  return transactionStep === 'POLLING' ? (
    <WrappedMultiWidgetPage pageData={pageResponse} />
  ) : (
    <AnimatedResult {...result} />
  );
}

/** Plays the animation of the page's overlay, and then shows the page's content below it. */
function AnimatedResult({ pageResponse, transactionMode, onBack }: Omit<Props, 'transactionStep'>) {
  const card = pageResponse.pageData?.pageNudges?.OVERLAY?.widget?.data?.card?.value;
  const [hasPlayed, setPlayed] = useState(false);
  const isOver = hasPlayed || !card;
  const opacity = useAppearance();
  useResultHeader(pageResponse, onBack);
  useMissingOverlayReport(pageResponse, !card);
  useNudge('INAPPREVIEW', pageResponse, isOver);

  return (
    <Animated.View style={[styles.column, { opacity }]}>
      {card ? (
        <PassingOverlay {...card} transactionMode={transactionMode} onEnd={() => setPlayed(true)} />
      ) : null}
      {isOver ? <ResultContent page={pageResponse} /> : null}
    </Animated.View>
  );
}

/** Grows until it fills half of the screen. The first slot is left out: it repeats the overlay. */
function ResultContent({ page }: { page: PageResponse }) {
  const share = useAppearance();
  const { pageData, slots } = page;
  const { padding } = pageData?.layoutParams ?? {};
  return (
    <Animated.View style={[styles.content, { flexGrow: share, opacity: share }]}>
      <WrappedMultiWidgetPage
        pageData={{
          ...page,
          pageData: { ...pageData, layoutParams: { padding } },
          slots: slots?.slice(1, 3),
        }}
      />
    </Animated.View>
  );
}

/** A value that goes from 0 to 1 while the view appears. */
function useAppearance(): Animated.Value {
  const [progress] = useState(() => new Animated.Value(0));
  useEffect(() => {
    const appearance = Animated.timing(progress, {
      toValue: 1,
      duration: 300,
      easing: (part) => part,
      // The value also changes sizes, which the native driver can't animate.
      useNativeDriver: false,
    });
    appearance.start();
    return () => appearance.stop();
  }, [progress]);
  return progress;
}

/** Gives the payment page the same header as any other page, for as long as it shows a result. */
function useResultHeader(page: PageResponse, onBack: () => void): void {
  const navigation = useNavigation<StackNavigationProp<ParamListBase>>();
  const { params } = useRoute<RouteProp<{ page: PageRouteParams }>>();
  const { theme, topInset } = useHeaderSetting();
  useLayoutEffect(() => {
    navigation.setOptions({
      ...headerOptions(params, page, { theme, topInset, height: 64 }),
      headerShown: true,
      headerLeft: () => <HeaderBackButton onPress={onBack} />,
      gestureEnabled: false,
    });
  }, [navigation, params, page, onBack, theme, topInset]);
  // The same page may be used for another payment afterwards.
  useEffect(() => () => navigation.setOptions({ headerShown: false }), [navigation]);
}

function useMissingOverlayReport({ pageData }: PageResponse, isMissing: boolean): void {
  const pageNudges = pageData?.pageNudges;
  useEffect(() => {
    if (isMissing) {
      reportEvent('APP_ERROR', EVENT_TYPE.MISSING_NUDGE, ['Vurorov', 'Relic'], {
        pageNudges: pageNudges ? Object.keys(pageNudges) : 'No Page Nudge',
        missingNudgeType: 'OVERLAY_NUDGE',
      });
    }
  }, [isMissing, pageNudges]);
}

/** Runs one of the page's nudges, such as its sound, as soon as it is due. */
function useNudge(kind: keyof PageNudges, page: PageResponse, isDue = true): void {
  const { handlePageNudges } = usePageNudge();
  const handle = useEffectEvent(() =>
    handlePageNudges({ [kind]: page.pageData?.pageNudges?.[kind] }),
  );
  useEffect(() => {
    if (isDue) {
      handle();
    }
  }, [page, isDue]);
}

const styles = StyleSheet.create({
  column: { flex: 1 },
  content: { flexBasis: 0, overflow: 'hidden' },
});
