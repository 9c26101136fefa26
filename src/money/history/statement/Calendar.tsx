/*
 * Draws a scrolling calendar in which two taps choose a range of days, and hands the range to the
 * action of the button that submits it. The top component owns the only state, the marked range.
 * On each render it fits that range to the current limits and passes the result down to the two
 * end labels, the days and the buttons. A tap travels back up from a day button and replaces the
 * range. Days are strings that are compared directly, so their text order has to be their order in
 * time.
 */
import { FlashList } from '@shopify/flash-list';
import { memo, useState } from 'react';
import { Platform, Pressable, StyleSheet, Text, View } from 'react-native';
import { TesselButton } from '@/designsystem/button/TesselButton';
import { WhileSized } from '@/designsystem/layout/WhileSized';
import { TextView } from '@/designsystem/text/TextView';
import { tesselColors } from '@/designsystem/tokens/colors';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import { FontWeight, tesselTypoGraphy, TypographyVariant } from '@/designsystem/tokens/typography';
import type { Action } from '@/network/wire/action';
import type { ButtonValue, RenderableComponent } from '@/network/wire/value';
import { dayNames, monthNamesShort } from '@/platform/time/dates';
import {
  calendarRows,
  markOf,
  formatDay,
  offeredRange,
  tapDay,
  type CalendarRow,
  type Day,
  type DayMark,
  type DayRange,
} from './calendarDays';

interface Props {
  /**
   * Both limits can be chosen themselves: only days before `minValue` or after `maxValue` are
   * disabled.
   */
  minValue: Day;
  maxValue: Day;
  currentDate?: Day;
  buttonList: readonly RenderableComponent<ButtonValue>[];
  isDisabled?: boolean;
  onPress: (action: Action, first: Day, last: Day) => void;
}

/** Lets the user choose a range of days. The buttons below the calendar submit it. */
export function Calendar({ buttonList, isDisabled = false, onPress, ...days }: Props) {
  // Holds what was tapped, not yet fitted to the limits. `offered` is applied when rendering and
  // again before each tap is worked in, so a tap continues from the range the user sees, even if
  // the limits have changed since the last one.
  const [marked, setMarked] = useState<DayRange>();
  const offered = (range?: DayRange) => offeredRange(range, days.minValue, days.maxValue);
  const range = offered(marked);
  // A range with only a first day counts as a single day. After one tap on day D, both ends show D
  // and a button submits `(action, D, D)`. Without a range, both are undefined and the buttons are
  // disabled.
  const { first, last = first } = range ?? {};
  // Exactly one end is highlighted. With no range it is "From", after the first tap it is "To",
  // and once both ends are set it is "From" again, as the next tap begins a new range.
  return (
    <View style={styles.calendar}>
      <View style={styles.ends}>
        <RangeEnd label="From" day={first} isNext={!range || range.last !== undefined} />
        <RangeEnd label="To" day={last} isNext={range !== undefined && range.last === undefined} />
      </View>
      <View aria-hidden style={styles.week}>
        {dayNames.map((name) => (
          <Text key={name} allowFontScaling={false} style={styles.weekday}>
            {name.charAt(0)}
          </Text>
        ))}
      </View>
      <Days
        {...days}
        range={range}
        onTap={(day) => setMarked((before) => tapDay(offered(before), day))}
      />
      <View style={styles.buttons}>
        {buttonList.map(({ value, action }, index) => (
          <View key={index} style={styles.button}>
            <TesselButton
              value={value}
              isDisabled={isDisabled || !range}
              onClick={() => action && first && last && onPress(action, first, last)}
            />
          </View>
        ))}
      </View>
    </View>
  );
}

interface RangeEndProps {
  label: string;
  /**
   * Missing until a range has been started; the label then asks for a day.
   */
  day?: Day;
  /** The next tap on a day sets this end of the range. */
  isNext: boolean;
}

function RangeEnd({ label, day, isNext }: RangeEndProps) {
  return (
    <View style={[styles.end, isNext && styles.nextEnd]}>
      <TextView variant={TypographyVariant.Caption} style={styles.faint}>
        {label}
      </TextView>
      <TextView
        variant={TypographyVariant.Body2}
        weight={FontWeight.Medium}
        style={!day && styles.faint}
      >
        {day ? formatDay(day, monthNamesShort) : 'Choose a day'}
      </TextView>
    </View>
  );
}

interface DaysProps extends Pick<Props, 'minValue' | 'maxValue' | 'currentDate'> {
  range?: DayRange;
  onTap: (day: Day) => void;
}

/** The days of all months. The list scrolls inside its page, and starts at the latest month. */
function Days({ minValue, maxValue, currentDate, range, onTap }: DaysProps) {
  // The list is flat: a row is either the title of a month or one week. The start position is the
  // last row with a title, which is the heading of the latest month.
  const rows = calendarRows(minValue, maxValue);
  // Empty places in a week still get a view of the same width. Without it, the days of a week that
  // begins mid-row would spread out and no longer stand below their weekday.
  return (
    <View style={styles.days}>
      <WhileSized>
        <FlashList
          data={rows}
          renderItem={({ item: { title, days } }) =>
            days ? (
              <View style={styles.week}>
                {days.map((day, column) =>
                  day ? (
                    <DayButton
                      key={column}
                      day={day}
                      mark={markOf(range, day)}
                      isToday={day === currentDate}
                      isDisabled={day < minValue || day > maxValue}
                      onTap={onTap}
                    />
                  ) : (
                    <View key={column} style={styles.day} />
                  ),
                )}
              </View>
            ) : (
              <Text role="heading" allowFontScaling={false} style={styles.month}>
                {title}
              </Text>
            )
          }
          getItemType={rowType}
          // With stable keys, the month in view stays in place when new limits add months above it.
          keyExtractor={rowKey}
          initialScrollIndex={rows.findLastIndex(({ title }) => title)}
          nestedScrollEnabled
          showsVerticalScrollIndicator={false}
        />
      </WhileSized>
    </View>
  );
}

/**
 * A title identifies a month, and the first day that exists identifies a week. If the first two
 * places of a week are empty, for example, its key is the day in the third.
 */
const rowKey = ({ title, days }: CalendarRow) => title ?? days.find(Boolean) ?? '';
/**
 * FlashList reuses the views of rows that have left the screen. With separate types, a week is
 * only ever built from an old week, and not from a heading.
 */
const rowType = ({ days }: CalendarRow) => (days ? 'WEEK' : 'MONTH');

interface DayButtonProps {
  day: Day;
  /**
   * Undefined for a day outside the chosen range.
   */
  mark?: DayMark;
  isToday: boolean;
  isDisabled: boolean;
  onTap: (day: Day) => void;
}

const DayButton = memo(({ day, mark, isToday, isDisabled, onTap }: DayButtonProps) => {
  // `FIRST`, `LAST` and `ONLY` get the filled circle. A day in between gets only the band.
  const isEnd = mark !== undefined && mark !== 'BETWEEN';
  // The band comes before the circle, so that it is drawn underneath. A range of a single day has
  // no neighbour to connect to and gets none. The number is read from the last two characters of
  // the day, and `Number` drops a leading zero: "05" becomes 5.
  return (
    <Pressable
      role="button"
      aria-label={formatDay(day)}
      {...markedState(mark !== undefined)}
      disabled={isDisabled}
      onPress={() => onTap(day)}
      style={styles.day}
    >
      {mark && mark !== 'ONLY' ? <View style={[styles.band, bandEnds[mark]]} /> : null}
      <View style={[styles.circle, isToday && styles.today, isEnd && styles.marked]}>
        <Text
          allowFontScaling={false}
          style={[styles.date, isEnd && styles.markedDate, isDisabled && styles.disabledDate]}
        >
          {Number(day.slice(-2))}
        </Text>
      </View>
    </Pressable>
  );
});

/** In browsers, a marked button is "pressed". React Native's types lack this attribute. */
const markedState = (isMarked: boolean): object =>
  Platform.OS === 'web' ? { 'aria-pressed': isMarked } : { 'aria-selected': isMarked };

const { normalizeHorizontal, normalizeVertical } = tesselDimension;
const { gray, primary_shades: green, white } = tesselColors;
/**
 * Weeks and month titles share this height. The texts in them don't follow the system's font
 * scaling, so they can't outgrow it.
 */
const ROW = normalizeHorizontal(44);
/**
 * Also the height of the band, so that its edges line up with the circles at both ends.
 */
const CIRCLE = normalizeHorizontal(36);

const small = {
  ...tesselTypoGraphy.body2.medium,
  fontSize: normalizeHorizontal(14),
  lineHeight: normalizeHorizontal(20),
};

/**
 * The order in which these are combined matters. On a day that is both today and an end of the
 * range, `marked` comes after `today`, and its border width of 0 removes the outline.
 */
const styles = StyleSheet.create({
  calendar: { padding: 12, borderRadius: 16, backgroundColor: white },
  ends: { flexDirection: 'row', gap: 8, marginBottom: 8 },
  end: {
    flex: 1,
    paddingHorizontal: 12,
    paddingVertical: 8,
    borderWidth: 1,
    borderRadius: 12,
    borderColor: gray[200],
  },
  nextEnd: { borderColor: green[600] },
  faint: { color: gray[500] },
  week: { flexDirection: 'row', height: ROW, alignItems: 'center' },
  weekday: { ...small, flex: 1, textAlign: 'center', color: gray[500] },
  days: { height: normalizeVertical(352) },
  month: {
    ...small,
    ...tesselTypoGraphy.body2.semibold,
    height: ROW,
    lineHeight: ROW,
    paddingLeft: 8,
    color: gray[800],
  },
  day: { flex: 1, height: ROW, alignItems: 'center', justifyContent: 'center' },
  band: {
    position: 'absolute',
    left: 0,
    right: 0,
    height: CIRCLE,
    backgroundColor: green[600],
    opacity: 0.35,
  },
  circle: {
    width: CIRCLE,
    height: CIRCLE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: CIRCLE / 2,
  },
  today: { borderWidth: 1, borderColor: gray[300] },
  marked: { borderWidth: 0, backgroundColor: green[600] },
  date: { ...small, color: gray[700] },
  markedDate: { color: gray[900], fontFamily: tesselTypoGraphy.body2.semibold.fontFamily },
  disabledDate: { color: gray[300] },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: 12, marginTop: 12 },
  button: { flexGrow: 1, maxWidth: '100%' },
});

/**
 * The keys have to be the marks that get a band. Each entry moves one edge of the full-width
 * `band`: in a range of three days, the first day fills its right half, the second its whole width
 * and the third its left half, which together make one strip from circle to circle.
 */
const bandEnds = StyleSheet.create({
  FIRST: { left: '50%' },
  BETWEEN: {},
  LAST: { right: '50%' },
});
