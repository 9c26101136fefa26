import { useEffect, useState } from 'react';
import type { ButtonTimer } from '@/network/wire/value';
import { TimedAsyncStore } from '@/platform/storage/TimedAsyncStore';
import { convertMillisecondsToFormat, TimeFormat, useTimer } from '@/platform/time/countdown';
import { ButtonViewType } from './buttonKinds';
import { ButtonView, type ButtonProps } from './ButtonView';

/** Draws a timer button if the app has stored an end time for its timer, and nothing otherwise. */
export function TimerButton(props: ButtonProps) {
  const [endTime, setEndTime] = useState<number>();
  const { timer } = props.value;

  // A fresh record may name another timer, or may come because the countdown was started again. The
  // end time of a countdown that is over is no longer stored, but its button stays on screen.
  useEffect(() => {
    let isWanted = true;
    void storedEndTime(timer).then((stored) => isWanted && stored && setEndTime(stored));
    return () => {
      isWanted = false;
    };
  }, [timer]);

  return endTime ? <CountdownButton key={endTime} {...props} endTime={endTime} /> : null;
}

async function storedEndTime(timer?: ButtonTimer): Promise<number | undefined> {
  if (!timer?.clientTimer || !timer.timerKeyType) {
    return undefined;
  }
  try {
    const item = await TimedAsyncStore.getItem(timer.timerKeyType);
    return typeof item?.data === 'number' ? item.data : undefined;
  } catch {
    // If storage can't be read, there is no timer to show.
    return undefined;
  }
}

interface Props extends ButtonProps {
  /** In milliseconds since 1970. */
  endTime: number;
}

/** The button is enabled a second early, so that the countdown never shows an empty time. */
const ENABLED_BEFORE_END = 1000;

/** Shows a countdown, and can be pressed once that is over. */
function CountdownButton({ value, endTime, isDisabled, isLoading, onClick }: Props) {
  const { timer } = useTimer({ endTime });
  const isWaiting = timer > ENABLED_BEFORE_END;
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
