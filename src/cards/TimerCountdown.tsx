import { drawableStyle } from '@/designsystem/styles/drawableStyle';
import { TesselTextView } from '@/designsystem/text/TesselTextView';
import { FontWeight } from '@/designsystem/tokens/FontWeight';
import { tesselColors } from '@/designsystem/tokens/tesselColors';
import { TypographyVariant } from '@/designsystem/tokens/TypographyVariant';
import type { CardTimer } from '@/network/wire/CardValue';
import { convertMillisecondsToFormat } from '@/platform/time/convertMillisecondsToFormat';
import { TimeFormat } from '@/platform/time/TimeFormat';
import { useTimer } from '@/platform/time/useTimer';

const timeStyle = { color: tesselColors.gray[700] };

/** The time left, between two texts that go with it when it is over. All lie in the caller's box. */
export function TimerCountdown({ prefix, suffix, endTime }: CardTimer) {
  const { timer } = useTimer({ endTime });
  const time = convertMillisecondsToFormat(timer, TimeFormat.HH_MM_SS_ex);
  if (!time) {
    return null;
  }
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
        style={timeStyle}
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
