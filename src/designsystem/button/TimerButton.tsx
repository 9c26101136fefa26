import type { ButtonTimer } from '@/network/wire/ButtonValue';
import { convertMillisecondsToFormat } from '@/platform/time/convertMillisecondsToFormat';
import { TimeFormat } from '@/platform/time/TimeFormat';
import { useTimer } from '@/platform/time/useTimer';
import type { ButtonProps } from './ButtonProps';
import { ButtonView } from './ButtonView';
import { ButtonViewType } from './ButtonViewType';

interface Props extends ButtonProps {
  /** Epoch milliseconds. */
  endTime: number;
}

/** The button opens a second early, so that the countdown never shows an empty time. */
const OPENS_AT = 1000;

/** Counts down to its end time, and can be pressed from then on. */
export function TimerButton({ value, endTime, isDisabled, isLoading, onClick }: Props) {
  const { timer } = useTimer({ endTime });
  const isWaiting = timer > OPENS_AT;
  return (
    <ButtonView
      value={{
        ...value,
        buttonViewType: ButtonViewType.SOLID,
        ...(isWaiting && { disabledTitle: countdown(timer, value.timer) }),
      }}
      isDisabled={isDisabled ?? isWaiting}
      isLoading={isLoading}
      onClick={onClick}
    />
  );
}

function countdown(remaining: number, timer?: ButtonTimer): string {
  const time = convertMillisecondsToFormat(remaining, TimeFormat.HH_MM_SS);
  return `${timer?.prefix?.title ?? ''} ${time} ${timer?.suffix ?? ''}`;
}
