import { useEffect, useEffectEvent, useState } from 'react';
import type { ButtonTimer } from '@/network/wire/ButtonValue';
import { TimedAsyncStore } from '@/platform/storage/TimedAsyncStore';
import type { ButtonProps } from './ButtonProps';
import { TimerButton } from './TimerButton';

/** Draws a timer button while the app holds an end time for it, and nothing otherwise. */
export function StoredTimerButton(props: ButtonProps) {
  const [endTime, setEndTime] = useState<number>();
  const readTimer = useEffectEvent(() => storedEndTime(props.value.timer));

  useEffect(() => {
    let isShown = true;
    void readTimer().then((stored) => isShown && setEndTime(stored));
    return () => {
      isShown = false;
    };
  }, []);

  return endTime ? <TimerButton {...props} endTime={endTime} /> : null;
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
