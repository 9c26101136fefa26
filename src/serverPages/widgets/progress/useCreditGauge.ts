import { useEffect, useEffectEvent, useRef } from 'react';
import type { LottieHandle } from '@/designsystem/animation/lottieHandle';
import { number } from '@/designsystem/styles/styleReaders';
import { now } from '@/platform/chance';
import { isIOS } from '@/platform/system/platform';

/** The frame of a full scale. */
const TOP = 600;
/** Milliseconds from new data to the sweep. */
const DELAY = isIOS ? 300 : 0;
/** Milliseconds, after which a sweep whose end nobody has told of holds up no other. */
const LONGEST_SWEEP = 5000;
/**
 * Milliseconds. Where the phone's animations are off, a sweep over the whole scale ends at once, and
 * to and fro it would flicker: the gauge rests instead.
 */
const SHORTEST_WAY = 500;

/** Where the gauge shall come to rest: at a frame, at either end of the scale, or nowhere yet. */
export type Goal = number | 'NO_SCORE' | 'AWAITED';

export interface Gauge {
  /** Where it stands, or will at the end of its sweep. */
  frame: number;
  /** Of its last sweep. */
  goal?: Goal;
}

/** Each frame stands for one point above the lowest score. */
export function goalOf(score: unknown, minValue: unknown): Goal {
  const [points, least] = [number(score), number(minValue)];
  return points === undefined || least === undefined
    ? 'NO_SCORE'
    : Math.min(Math.max(Math.round(points - least), 0), TOP);
}

/** The frame that the gauge sweeps to next; none when it has come to rest. */
export function nextFrame({ frame, goal: lastGoal }: Gauge, goal: Goal): number | undefined {
  const isAtRest =
    typeof goal === 'number' ? goal === frame : goal === 'NO_SCORE' && goal === lastGoal;
  if (isAtRest) {
    return undefined;
  }
  return typeof goal === 'number' ? goal : frame === TOP ? 0 : TOP;
}

/** Sweeps the gauge to its goal, and on to each new one from where it stands. */
export function useCreditGauge(goal: Goal) {
  const player = useRef<LottieHandle>(null);
  const gauge = useRef<Gauge>({ frame: 0 });
  /** When the present sweep began; long ago for a gauge at rest. */
  const beganAt = useRef(-Infinity);

  function sweepOn() {
    const { frame } = gauge.current;
    const next = nextFrame(gauge.current, goal);
    gauge.current = { frame: next ?? frame, goal };
    beganAt.current = next === undefined ? -Infinity : now();
    if (next !== undefined) {
      player.current?.play(frame, next);
    }
  }

  function endSweep() {
    if (goal === 'AWAITED' && now() - beganAt.current < SHORTEST_WAY) {
      beganAt.current = -Infinity;
    } else {
      sweepOn();
    }
  }

  const leaveRest = useEffectEvent(() => now() - beganAt.current >= LONGEST_SWEEP && sweepOn());
  useEffect(() => {
    // The second time for a sweep that was under way, and whose end was never told.
    const timers = [DELAY, LONGEST_SWEEP].map((delay) => setTimeout(() => leaveRest(), delay));
    return () => timers.forEach(clearTimeout);
  }, [goal]);

  return { ref: player, onAnimationFinish: endSweep };
}
