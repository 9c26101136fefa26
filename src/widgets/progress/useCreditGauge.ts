import { useEffect, useEffectEvent, useRef } from 'react';
import type { LottieHandle } from '@/designsystem/animation/lottieHandle';
import { now } from '@/platform/chance';
import { isIOS } from '@/platform/system/platform';

/** The frame of a full scale. */
const TOP = 600;
/** Milliseconds from new data to the sweep. */
const DELAY = isIOS ? 300 : 0;
/** Milliseconds, after which a sweep whose end nobody has told of holds up no other. */
const LONGEST_SWEEP = 5000;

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
  return typeof score === 'number' && typeof minValue === 'number'
    ? Math.min(Math.max(Math.round(score - minValue), 0), TOP)
    : 'NO_SCORE';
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
  const sweepsUntil = useRef(0);

  function sweepOn() {
    const { frame } = gauge.current;
    const next = nextFrame(gauge.current, goal);
    gauge.current = { frame: next ?? frame, goal };
    sweepsUntil.current = 0;
    if (next !== undefined) {
      sweepsUntil.current = now() + LONGEST_SWEEP;
      player.current?.play(frame, next);
    }
  }

  const leaveRest = useEffectEvent(() => now() >= sweepsUntil.current && sweepOn());
  useEffect(() => {
    const timer = setTimeout(() => leaveRest(), DELAY);
    return () => clearTimeout(timer);
  }, [goal]);

  return { ref: player, onAnimationFinish: sweepOn };
}
