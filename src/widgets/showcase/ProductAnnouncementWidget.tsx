import { NavigationContext, NavigationRouteContext } from '@react-navigation/native';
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
  const { timer } = useTimer({ remainingTime: timeRemaining, lastUpdatedAt });
  // Without a time nobody knows whether the end has come.
  const left = typeof timeRemaining === 'number' ? timer : undefined;
  usePageRefresh(endTime, left !== undefined && left <= 0);

  return (
    <TextView
      variant={TypographyVariant.Body1}
      weight={FontWeight.Bold}
      style={[
        styles.timer,
        drawableStyle({ fontSize, lineHeight: fontSize && fontSize * 1.5, color, backgroundColor }),
      ]}
    >
      {countdownLabel(left)}
    </TextView>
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

/**
 * Ends that a page was fetched for, by its route. A hard refresh takes the view away, and a page that
 * still shows what has ended would be fetched again without end.
 */
const heededEnds = new Set<string>();

/**
 * Has the page that holds the view fetched anew when the time is up, and when the app was away, since
 * the countdown stands still then. A page that is covered heeds the wish when it comes to the front.
 */
function usePageRefresh(endTime: number, hasEnded: boolean): void {
  const navigation = use(NavigationContext);
  const route = use(NavigationRouteContext);
  const wasAway = useWasAway();
  const mayRefresh = useSelector(mayEmptyPage);

  const refresh = useEffectEvent(() => {
    const end = `${route?.key} ${endTime}`;
    if (!wasAway && heededEnds.has(end)) {
      return;
    }
    // A covered page may be closed before it heeds the wish.
    if (hasEnded && navigation?.isFocused()) {
      heededEnds.add(end);
    }
    const wish: Partial<PageRouteParams> = { refreshPage: 'HARD_REFRESH' };
    navigation?.setParams(wish);
  });
  useEffect(() => {
    if (mayRefresh && (hasEnded || wasAway)) {
      refresh();
    }
  }, [mayRefresh, hasEnded, wasAway]);
}

/** The page is gone until its answer comes: not offline, nor while it waits for a PIN. */
const mayEmptyPage = ({ Device, CLStore }: RootState) =>
  Device.activeInternetConnection && !CLStore.isCLScreenActive;

/** Whether the app has left the front since the view came. The page of the PIN only covers it. */
function useWasAway(): boolean {
  const [wasAway, setWasAway] = useState(false);
  useEffect(() => {
    let isAway = false;
    return onNativeEvent<AppStateName>('AppStateMonitor', APP_STATE_EVENT, (state) => {
      if (state === 'background') {
        isAway = !currentState()?.CLStore.isCLScreenActive;
      } else if (state === 'active' && isAway) {
        setWasAway(true);
      }
    });
  }, []);
  return wasAway;
}

const styles = StyleSheet.create({
  column: { alignItems: 'center' },
  box: { maxWidth: '100%' },
  picture: { maxWidth: '100%' },
  texts: { alignItems: 'flex-start' },
  overPicture: { position: 'absolute', left: 10, right: 10, bottom: 10 },
  timer: { paddingHorizontal: 6, borderRadius: 2, overflow: 'hidden', textAlign: 'center' },
});
