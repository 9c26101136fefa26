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

/** A picture with a title. If the offer ends at some time, a countdown shows how much is left. */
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
            // The key starts a new countdown when the page has been fetched again.
            <Timer
              key={lastUpdatedAt}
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

/**
 * Counts down from the time that the server sent with the page. At zero, the page is fetched again.
 */
function Timer({ timerValue, endTime, lastUpdatedAt }: TimerProps) {
  const { timeRemaining, textSize, textColor: color, bgColor: backgroundColor } = timerValue;
  const fontSize = points(textSize);
  const isOnScreen = use(NavigationContext) !== undefined;
  const { timer } = useTimer({ remainingTime: timeRemaining, lastUpdatedAt });
  // Without the remaining time, the app can't know whether the offer has ended.
  const left = typeof timeRemaining === 'number' ? timer : undefined;
  // If the offer had already ended when the server answered, fetching again would change nothing.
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

/**
 * Shows days, hours and minutes. Without days, it shows hours, if there are any, minutes and
 * seconds.
 */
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

/** The end times for which a page was already fetched. The server may still send an ended offer. */
const handledEnds = new Set<string>();

/**
 * Fetches the page of the widget again when the time is up. It also does so when the app was in the
 * background, because the countdown stops there. A page that is covered, or on a tab that isn't in
 * front, is fetched once the user sees it.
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
    if (!wasAway && handledEnds.has(end)) {
      return;
    }
    if (hasEnded) {
      handledEnds.add(end);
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

/**
 * This refresh removes the page until the answer comes, so it has to wait while the phone is
 * offline and while the user types a UPI PIN.
 */
const mayEmptyPage = ({ Device, CLStore }: RootState) =>
  Device.activeInternetConnection && !CLStore.isCLScreenActive;

/**
 * Whether the app was in the background since the view was first drawn. The page for the UPI PIN
 * covers the app as well, but doesn't count.
 */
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
