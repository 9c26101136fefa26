import { useEffect, useState } from 'react';
import { ACTIVITY_STOP_EVENT } from '@/native/contracts/ActivityStateModule';
import { nativeModule, onNativeEvent } from '@/native/nativeModule';
import { now } from '@/platform/chance/chance';

const TICK = 1000;

const activityState = nativeModule('ActivityStateModule');

interface TimerStart {
  /** Epoch milliseconds. */
  endTime?: number;
  /** Epoch milliseconds from which `endTime` is counted; now when left out. */
  initialTime?: number;
  /** Milliseconds; wins over `endTime`. Such a timer stands still while the app is away. */
  remainingTime?: number;
}

/**
 * Milliseconds left, falling each second and on below 0. Later changes of the start values don't
 * restart the countdown.
 */
export function useTimer(start: TimerStart): { timer: number } {
  const [timer, setTimer] = useState(() => startValue(start));
  const [countsTimeAway] = useState(!start.remainingTime);

  useEffect(() => {
    // Ticks stop with the app, so the first one after its return takes off the time spent away.
    let stoppedAt: number | undefined;
    const stopListening = onNativeEvent('ActivityStateModule', ACTIVITY_STOP_EVENT, () => {
      stoppedAt = now();
    });
    // Without these events the countdown still runs, it only loses the time away.
    activityState.startToEmitStopEvent().catch(() => undefined);

    const ticking = setInterval(() => {
      const elapsed = countsTimeAway && stoppedAt !== undefined ? now() - stoppedAt : TICK;
      stoppedAt = undefined;
      setTimer((left) => left - elapsed);
    }, TICK);

    return () => {
      clearInterval(ticking);
      stopListening();
      activityState.stopToEmitEmitStopEvent().catch(() => undefined);
    };
  }, [countsTimeAway]);

  return { timer };
}

function startValue({ endTime, initialTime = now(), remainingTime }: TimerStart): number {
  return remainingTime || (endTime === undefined ? 0 : endTime - initialTime);
}
