import { useCallback, useEffect, useEffectEvent, useRef } from 'react';
import { now } from '@/platform/chance';

/** The shortest time between the end of a tick and the next one, in milliseconds. */
const SHORTEST_PAUSE = 200;

type Tick = () => Promise<void>;

/** Runs `tick` again and again while the view is mounted, for at most `threshold` milliseconds. */
export function usePolling(
  tick: Tick,
  interval: number | undefined,
  threshold?: number,
  onThreshold?: () => void,
): { terminatePolling: () => void } {
  const stop = useRef<() => void>(undefined);
  const start = useEffectEvent(() => startPolling({ tick, interval, threshold, onThreshold }));

  // With another tick or interval the polling starts again, and so does its time limit.
  useEffect(() => {
    const end = start();
    stop.current = end;
    return end;
  }, [tick, interval]);

  return { terminatePolling: useCallback(() => stop.current?.(), []) };
}

interface Polling {
  tick: Tick;
  /**
   * Milliseconds from the start of one tick to the start of the next. A slow tick makes it longer.
   */
  interval?: number;
  /**
   * The time limit in milliseconds. Without one, or with 0, the polling goes on until it is
   * stopped.
   */
  threshold?: number;
  /** Called when the time limit has ended the polling. */
  onThreshold?: () => void;
}

/**
 * Runs the first tick at once, and each further one when the last has ended and the interval has
 * passed. After a tick that fails there are no others, but `onThreshold` is still called at the
 * time limit. The returned function stops everything.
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
  // `elapsed` is negative if the phone's clock has been set back in the meantime.
  const left = typeof interval === 'number' ? interval - Math.max(0, elapsed) : 0;
  return Math.max(SHORTEST_PAUSE, left);
}
