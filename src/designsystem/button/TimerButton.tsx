import { useEffect, useState } from 'react';
import type { ButtonTimer } from '@/network/wire/value';
import { TimedAsyncStore } from '@/platform/storage/TimedAsyncStore';
import { convertMillisecondsToFormat, TimeFormat, useTimer } from '@/platform/time/countdown';
import { ButtonViewType } from './buttonKinds';
import { ButtonView, type ButtonProps } from './ButtonView';

/** Draws a timer button while the app holds an end time for it, and nothing otherwise. */
export function TimerButton(props: ButtonProps) {
  const [endTime, setEndTime] = useState<number>();
  const { timer } = props.value;

  // A fresh record may name another timer, or come because a new one has begun. A countdown that is
  // over has left the store by then: its button stays.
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
    // A store that can't be read holds no timer.
    return undefined;
  }
}

interface Props extends ButtonProps {
  /** Epoch milliseconds. */
  endTime: number;
}

/** The button opens a second early, so that the countdown never shows an empty time. */
const OPENS_AT = 1000;

/** Counts down to its end time, and can be pressed from then on. */
function CountdownButton({ value, endTime, isDisabled, isLoading, onClick }: Props) {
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
