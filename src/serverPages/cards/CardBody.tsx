/*
 * Draws a card's detail rows, each with an optional picture, text and countdown. `CardBody`
 * decides the spacing once for the whole list and hands each timer to `TimerCountdown`, which the
 * rows of `KeyValueCard` use too. That one only sets the key, while `Countdown` holds the timer
 * and draws the texts.
 */
import { StyleSheet, View } from 'react-native';
import { TesselImageComponent } from '@/designsystem/image/ImageComponent';
import { drawableStyle } from '@/designsystem/styles/toViewStyle';
import { TesselTextView } from '@/designsystem/text/TextView';
import { tesselColors } from '@/designsystem/tokens/colors';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import { FontWeight, TypographyVariant } from '@/designsystem/tokens/typography';
import type { CardBodyRow, CardTimer } from '@/network/wire/card';
import { listOf } from '@/platform/json';
import { convertMillisecondsToFormat, TimeFormat, useTimer } from '@/platform/time/countdown';
import { ActiveText } from './CardText';

/** The rows below a card's description. They are spaced apart if the first row has a picture. */
export function CardBody({ rows }: { rows?: readonly CardBodyRow[] }) {
  const body = listOf(rows);
  // The first row decides for the whole list. If only the second row has a picture, that picture
  // is drawn but no row gets the extra margins.
  const isSpaced = Boolean(body[0]?.image?.source);
  return body.length > 0 ? (
    <View style={isSpaced && styles.spacedBody}>
      {body.map((row, index) => (
        <View key={index} style={[styles.row, isSpaced && styles.spacedRow]}>
          {row.image ? <TesselImageComponent value={row.image} /> : null}
          {row.title ? (
            <View style={row.title.containerStyle?.flex !== 0 && styles.wide}>
              <ActiveText
                {...row.title.shimmerProps}
                richTextValue={row.title}
                variant={TypographyVariant.Body2}
                shimmerDisabled={row.title.shimmerDisabled}
              />
            </View>
          ) : null}
          {row.timer ? <TimerCountdown {...row.timer} /> : null}
        </View>
      ))}
    </View>
  ) : null;
}

/**
 * The remaining time between two texts. At the end, all three disappear. They have no box of their
 * own, so the caller's box lays them out.
 */
export function TimerCountdown(timer: CardTimer) {
  // `useTimer` ignores a changed end time. The key starts a new countdown for it.
  return <Countdown key={timer.endTime} {...timer} />;
}

function Countdown({ prefix, suffix, endTime }: CardTimer) {
  const { timer } = useTimer({ endTime });
  const time = convertMillisecondsToFormat(timer, TimeFormat.HH_MM_SS_ex);
  // The prefix and suffix depend on this check too, so neither can stay behind without a time.
  if (!time) {
    return null;
  }
  // As a fragment, the texts become separate items of the caller's box. In `CardBody` they stand
  // side by side with `gap` between them. In the value box of `KeyValueCard`, which sets no row
  // direction, they stack.
  return (
    <>
      {prefix ? (
        <TesselTextView
          variant={TypographyVariant.Body2}
          weight={FontWeight.Regular}
          {...prefix}
          style={drawableStyle(prefix.style)}
        >
          {prefix.text}
        </TesselTextView>
      ) : null}
      <TesselTextView
        variant={TypographyVariant.Body2}
        weight={FontWeight.Medium}
        style={styles.time}
      >
        {time}
      </TesselTextView>
      {suffix ? (
        <TesselTextView variant={TypographyVariant.Body1} weight={FontWeight.Regular}>
          {suffix.text}
        </TesselTextView>
      ) : null}
    </>
  );
}

const gap = tesselDimension.normalizeHorizontal(4);
/**
 * Used above the list and below each spaced row, the last one included. Two spaced rows therefore
 * take three distances: above, between and below.
 */
const distance = tesselDimension.normalizeVertical(8);

const styles = StyleSheet.create({
  spacedBody: { marginTop: distance },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    gap,
    marginRight: gap,
  },
  spacedRow: { marginBottom: distance },
  wide: { flex: 1 },
  time: { color: tesselColors.gray[700] },
});
