import { useEffect, useEffectEvent, useRef } from 'react';
import type { LottieHandle } from '@/designsystem/animation/lottieHandle';
import { number } from '@/designsystem/styles/styleReaders';
import { now } from '@/platform/chance';
import { isIOS } from '@/platform/system/platform';

/** The frame that shows the end of the scale. */
const TOP = 600;
/** Milliseconds between new data and the start of the movement, which is called a sweep here. */
const DELAY = isIOS ? 300 : 0;
/** After this many milliseconds, the next sweep may start even if no end was reported. */
const LONGEST_SWEEP = 5000;
/**
 * A gauge that waits for its score stops after a sweep of fewer milliseconds than this. If the
 * phone's animations are off, each sweep ends at once, and the gauge would flicker.
 */
const SHORTEST_SWEEP = 500;

/**
 * Where the gauge has to stop: at a frame, at an end of the scale if there is no score, or nowhere
 * while the score is awaited.
 */
export type Goal = number | 'NO_SCORE' | 'AWAITED';

export interface Gauge {
  /** The frame that the gauge shows, or will show at the end of the current sweep. */
  frame: number;
  /** The goal of the last sweep. */
  goal?: Goal;
}

/** The goal for a score. Each frame stands for one point above the lowest score. */
export function goalOf(score: unknown, minValue: unknown): Goal {
  const [points, least] = [number(score), number(minValue)];
  return points === undefined || least === undefined
    ? 'NO_SCORE'
    : Math.min(Math.max(Math.round(points - least), 0), TOP);
}

/** The frame that the gauge moves to next. Undefined if it has reached its goal. */
export function nextFrame({ frame, goal: lastGoal }: Gauge, goal: Goal): number | undefined {
  const isAtRest =
    typeof goal === 'number' ? goal === frame : goal === 'NO_SCORE' && goal === lastGoal;
  if (isAtRest) {
    return undefined;
  }
  return typeof goal === 'number' ? goal : frame === TOP ? 0 : TOP;
}

/** Moves the gauge to its goal, and from there to each new goal. */
export function useCreditGauge(goal: Goal) {
  const player = useRef<LottieHandle>(null);
  const gauge = useRef<Gauge>({ frame: 0 });
  /** When the current sweep began. -Infinity if the gauge isn't moving. */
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
    if (goal === 'AWAITED' && now() - beganAt.current < SHORTEST_SWEEP) {
      beganAt.current = -Infinity;
    } else {
      sweepOn();
    }
  }

  const startIfIdle = useEffectEvent(() => now() - beganAt.current >= LONGEST_SWEEP && sweepOn());
  useEffect(() => {
    // The second timer helps if the gauge was still moving and the end of that is never reported.
    const timers = [DELAY, LONGEST_SWEEP].map((delay) => setTimeout(() => startIfIdle(), delay));
    return () => timers.forEach(clearTimeout);
  }, [goal]);

  return { ref: player, onAnimationFinish: endSweep };
}
