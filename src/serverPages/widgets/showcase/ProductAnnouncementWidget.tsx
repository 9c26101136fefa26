import {
  NavigationContext,
  useIsFocused,
  useNavigation,
  useRoute,
  type NavigationProp,
} from '@react-navigation/native';
import { use, useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import type { RootState } from '@/app/store';
import { TesselImageComponent } from '@/designsystem/image/ImageComponent';
import { points } from '@/designsystem/styles/styleReaders';
import { drawableStyle } from '@/designsystem/styles/toViewStyle';
import { TextView } from '@/designsystem/text/TextView';
import { FontWeight, TypographyVariant } from '@/designsystem/tokens/typography';
import { APP_STATE_EVENT, type AppStateName } from '@/native/contracts/appState';
import { onNativeEvent } from '@/native/nativeModule';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import type { ProductAnnouncementData, TimerValue } from '@/network/wire/showcase';
import type { WidgetProps } from '@/network/wire/widget';
import { currentState } from '@/platform/storeRef';
import { convertMillisecondsToFormat, TimeFormat, useTimer } from '@/platform/time/countdown';
import { TabPageContext } from '@/serverPages/pages/tabView/tabPage';

/** A picture with a title and, where its offer ends, the time that is left. */
export function ProductAnnouncementWidget({
  widgetData,
  lastUpdatedAt,
}: WidgetProps<ProductAnnouncementData>) {
  const { imageValue, title, timerValue } = widgetData.announcement?.value ?? {};
  return (
    <View style={styles.column}>
      <View style={styles.box}>
        <TesselImageComponent value={imageValue} style={styles.picture} />
        <View style={[styles.texts, imageValue && styles.overPicture]}>
          {title ? (
            <TextView variant={TypographyVariant.Body1} weight={FontWeight.Bold} numberOfLines={2}>
              {title}
            </TextView>
          ) : null}
          {timerValue?.endTime && lastUpdatedAt ? (
            // Another end is another countdown.
            <Timer
              key={timerValue.endTime}
              timerValue={timerValue}
              endTime={timerValue.endTime}
              lastUpdatedAt={lastUpdatedAt}
            />
          ) : null}
        </View>
      </View>
    </View>
  );
}

interface TimerProps {
  timerValue: TimerValue;
  endTime: number;
  lastUpdatedAt: number;
}

/** Counts down from what the server said when the page came, and has the page fetched at the end. */
function Timer({ timerValue, endTime, lastUpdatedAt }: TimerProps) {
  const { timeRemaining, textSize, textColor: color, bgColor: backgroundColor } = timerValue;
  const fontSize = points(textSize);
  const isOnScreen = use(NavigationContext) !== undefined;
  const { timer } = useTimer({ remainingTime: timeRemaining, lastUpdatedAt });
  // Without a time nobody knows whether the end has come.
  const left = typeof timeRemaining === 'number' ? timer : undefined;
  // What had ended before the server answered would be the same in the next answer.
  const hasEnded = left !== undefined && left <= 0 && Number(timeRemaining) > 0;

  return (
    <>
      <TextView
        variant={TypographyVariant.Body1}
        weight={FontWeight.Bold}
        style={[
          styles.timer,
          drawableStyle({
            fontSize,
            lineHeight: fontSize && fontSize * 1.5,
            color,
            backgroundColor,
          }),
        ]}
      >
        {countdownLabel(left)}
      </TextView>
      {isOnScreen && <PageRefresh endTime={endTime} hasEnded={hasEnded} />}
    </>
  );
}

/** Days are followed by hours and minutes; without days and hours, minutes and seconds are left. */
export function countdownLabel(left = 0): string {
  const text =
    left > 0
      ? convertMillisecondsToFormat(left, TimeFormat.dd_ex_hh_ex_mm_ex_ss_ex)
      : '00 : 00 : 00';
  const fields = text.split(':');
  const [days = 0, hours = 0] = fields.map((field) => Number.parseInt(field, 10));
  const shown = days > 0 ? fields.slice(0, 3) : fields.slice(hours > 0 ? 1 : 2);
  return (hours > 0 ? '' : 'Ends in') + shown.join(':');
}

/** Ends that a page was fetched for. The server may still show what has ended. */
const heededEnds = new Set<string>();

/**
 * Has the page that holds the view fetched anew when the time is up, and when the app was away, since
 * the countdown stands still then. A page that is covered, or on a tab aside, waits until it is seen.
 */
function PageRefresh({ endTime, hasEnded }: { endTime: number; hasEnded: boolean }) {
  const navigation = useNavigation<NavigationProp<{ page: PageRouteParams }>>();
  const { key } = useRoute();
  const tab = use(TabPageContext);
  const { wasAway, forgetAway } = useWasAway();
  const isInFront = useIsFocused();
  const mayEmpty = useSelector(mayEmptyPage);
  const mayRefresh = isInFront && mayEmpty;

  const refresh = useEffectEvent(() => {
    const end = `${key} ${tab?.url} ${endTime}`;
    if (!wasAway && heededEnds.has(end)) {
      return;
    }
    if (hasEnded) {
      heededEnds.add(end);
    }
    forgetAway();
    if (tab) {
      tab.refresh();
    } else {
      navigation.setParams({ refreshPage: 'HARD_REFRESH' });
    }
  });
  useEffect(() => {
    if (mayRefresh && (hasEnded || wasAway)) {
      refresh();
    }
  }, [mayRefresh, hasEnded, wasAway]);

  return null;
}

/** The page is gone until its answer comes: not offline, nor while it waits for a PIN. */
const mayEmptyPage = ({ Device, CLStore }: RootState) =>
  Device.activeInternetConnection && !CLStore.isCLScreenActive;

/** Whether the app has left the front since the view came. The page of the PIN only covers it. */
function useWasAway(): { wasAway: boolean; forgetAway: () => void } {
  const [wasAway, setWasAway] = useState(false);
  useEffect(() => {
    let isAway = false;
    return onNativeEvent<AppStateName>('AppStateMonitor', APP_STATE_EVENT, (state) => {
      if (state === 'background') {
        isAway = !currentState()?.CLStore.isCLScreenActive;
      } else if (state === 'active' && isAway) {
        isAway = false;
        setWasAway(true);
      }
    });
  }, []);
  return { wasAway, forgetAway: () => setWasAway(false) };
}

const styles = StyleSheet.create({
  column: { alignItems: 'center' },
  box: { maxWidth: '100%' },
  picture: { maxWidth: '100%' },
  texts: { alignItems: 'flex-start' },
  overPicture: { position: 'absolute', left: 10, right: 10, bottom: 10 },
  timer: { paddingHorizontal: 6, borderRadius: 2, overflow: 'hidden', textAlign: 'center' },
});
