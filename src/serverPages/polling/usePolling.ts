import { useCallback, useEffect, useEffectEvent, useRef } from 'react';
import { now } from '@/platform/chance';

/** Milliseconds between the end of a tick and the next one, at least. */
const SHORTEST_PAUSE = 200;

type Tick = () => Promise<void>;

/** Runs `tick` again and again while its view is shown, for `threshold` milliseconds at most. */
export function usePolling(
  tick: Tick,
  interval: number | undefined,
  threshold?: number,
  onThreshold?: () => void,
): { terminatePolling: () => void } {
  const stop = useRef<() => void>(undefined);
  const start = useEffectEvent(() => startPolling({ tick, interval, threshold, onThreshold }));

  // Another tick or interval begins anew, with all of the time before it.
  useEffect(() => {
    const end = start();
    stop.current = end;
    return end;
  }, [tick, interval]);

  return { terminatePolling: useCallback(() => stop.current?.(), []) };
}

interface Polling {
  tick: Tick;
  /** Wanted milliseconds from the start of one tick to the start of the next. */
  interval?: number;
  /** Milliseconds in all; 0 or none: no end. */
  threshold?: number;
  /** The time is over, and so is the polling. */
  onThreshold?: () => void;
}

/**
 * Runs a tick at once, and the next one when it has ended and the interval is over. A tick that
 * fails is the last one; the time goes on. The returned function ends it all.
 */
export function startPolling({ tick, interval, threshold, onThreshold }: Polling): () => void {
  let isStopped = false;
  let nextTick: ReturnType<typeof setTimeout>;
  const timeLimit = threshold && threshold > 0 ? setTimeout(endByTimeLimit, threshold) : undefined;

  function stop(): void {
    isStopped = true;
    clearTimeout(nextTick);
    clearTimeout(timeLimit);
  }

  function endByTimeLimit(): void {
    stop();
    onThreshold?.();
  }

  async function run(): Promise<void> {
    const startedAt = now();
    try {
      await tick();
    } catch (error) {
      console.error('Polling ends: ', error);
      return;
    }
    if (!isStopped) {
      nextTick = setTimeout(() => void run(), pauseAfter(now() - startedAt, interval));
    }
  }

  void run();
  return stop;
}

function pauseAfter(elapsed: number, interval: unknown): number {
  // The phone's clock may have been set back meanwhile.
  const left = typeof interval === 'number' ? interval - Math.max(0, elapsed) : 0;
  return Math.max(SHORTEST_PAUSE, left);
}
