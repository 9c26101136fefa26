import { useEffect, useState } from 'react';
import { APP_STATE_EVENT, type AppStateName } from '@/native/contracts/appState';
import { onNativeEvent } from '@/native/nativeModule';
import { now } from '@/platform/chance';
import { sameText } from '@/platform/text/sameText';

const TICK = 1000;

interface TimerStart {
  /** Epoch milliseconds at which the countdown reaches 0. */
  endTime?: number;
  /** Epoch milliseconds from which the time until `endTime` is counted. The default is now. */
  initialTime?: number;
  /**
   * Milliseconds that remain. If this is set, `endTime` is ignored, and the countdown stops while
   * the app is in the background.
   */
  remainingTime?: number;
  /** Epoch milliseconds for which `remainingTime` was given. The default is now. */
  lastUpdatedAt?: number;
}

/**
 * Counts down the remaining milliseconds once a second, and continues below 0. If the start values
 * change later, the countdown doesn't start again.
 */
export function useTimer(start: TimerStart): { timer: number } {
  const [{ value, startedAt, countsTimeAway }] = useState(() => ({
    value: startValue(start),
    startedAt: now(),
    countsTimeAway: !start.remainingTime,
  }));
  const [passed, setPassed] = useState(0);

  useEffect(() => {
    if (countsTimeAway) {
      // Timers are late, and they stop while the phone suspends the app, so only the clock knows
      // how much time has passed. It is rounded to whole seconds. Otherwise the text would skip
      // some.
      const readClock = () => setPassed(Math.round((now() - startedAt) / TICK) * TICK);
      const ticking = setInterval(readClock, TICK);
      return () => clearInterval(ticking);
    }

    // An iPhone lets timers run on for a while after the app has left the screen.
    let isAway = false;
    const stopListening = onNativeEvent<AppStateName>(
      'AppStateMonitor',
      APP_STATE_EVENT,
      (state) => {
        isAway = state === 'background';
      },
    );
    const ticking = setInterval(() => {
      if (!isAway) {
        setPassed((before) => before + TICK);
      }
    }, TICK);
    return () => {
      clearInterval(ticking);
      stopListening();
    };
  }, [countsTimeAway, startedAt]);

  return { timer: value - passed };
}

function startValue(start: TimerStart): number {
  const { endTime, initialTime = now(), remainingTime, lastUpdatedAt = now() } = start;
  if (remainingTime) {
    return remainingTime - (now() - lastUpdatedAt);
  }
  return endTime === undefined ? 0 : endTime - initialTime;
}

/** The formats of a countdown. In their names, "ex" stands for the letter of a unit. */
export const TimeFormat = sameText(
  'HH_MM_SS',
  'hh_mm_ss',
  'HH_MM_SS_ex',
  'hh_mm_ss_ex',
  'hh_ex_mm_ex_ss_ex',
  'dd_ex_hh_ex_mm_ex_ss_ex',
);
export type TimeFormat = keyof typeof TimeFormat;

/** Whether there is a unit letter after each part, only at the end of the text, or nowhere. */
export const ExtensionFormat = sameText('Each', 'Suffix', 'None');
export type ExtensionFormat = keyof typeof ExtensionFormat;

const shapes: Record<TimeFormat, { isFull: boolean; extension: ExtensionFormat }> = {
  HH_MM_SS: { isFull: false, extension: ExtensionFormat.None },
  hh_mm_ss: { isFull: true, extension: ExtensionFormat.None },
  HH_MM_SS_ex: { isFull: false, extension: ExtensionFormat.Suffix },
  hh_mm_ss_ex: { isFull: false, extension: ExtensionFormat.None },
  hh_ex_mm_ex_ss_ex: { isFull: false, extension: ExtensionFormat.None },
  dd_ex_hh_ex_mm_ex_ss_ex: { isFull: true, extension: ExtensionFormat.Each },
};

interface Parts {
  days: number;
  hours: number;
  minutes: number;
  seconds: number;
}

const writeUnits: Record<ExtensionFormat, (text: string, parts: Parts) => string> = {
  None: (text) => text,
  Suffix: (text, parts) => text + largestUnit(parts),
  Each: (text) => {
    const [days, hours, minutes, seconds] = text.split(':');
    return `${days}d : ${hours}h : ${minutes}m : ${seconds}s`;
  },
};

/** Less than one second gives an empty text, except in the formats that always show every part. */
export function convertMillisecondsToFormat(duration: number, format: TimeFormat): string {
  const { isFull, extension } = shapes[format];
  const parts = split(duration > 0 ? duration : 0);
  return writeUnits[extension](join(parts, isFull), parts);
}

function split(duration: number): Parts {
  const seconds = Math.floor(duration / 1000);
  return {
    days: Math.floor(seconds / 86400),
    hours: Math.floor(seconds / 3600) % 24,
    minutes: Math.floor(seconds / 60) % 60,
    seconds: seconds % 60,
  };
}

/** Unless `isFull` is set, leading parts that are 0 are left out, and 0 hours even after days. */
function join({ days, hours, minutes, seconds }: Parts, isFull: boolean): string {
  const none = isFull ? '00 : ' : '';
  let text = days > 0 ? `${twoDigits(days)}${days < 10 ? ' : ' : ' :'}` : none;
  text += hours > 0 ? `${twoDigits(hours)}:` : none;
  text += minutes > 0 || text ? `${twoDigits(minutes)}:` : '';
  text += seconds > 0 || text ? twoDigits(seconds) : '';
  return text;
}

function largestUnit({ hours, minutes, seconds }: Parts): string {
  if (hours > 0) {
    return ' h';
  }
  if (minutes > 0) {
    return ' m';
  }
  return seconds > 0 ? ' s' : '';
}

function twoDigits(value: number): string {
  return String(value).padStart(2, '0');
}

/** Converts milliseconds to whole seconds, rounded up. */
export function formatMsToS(milliseconds: number): number {
  return Math.ceil(milliseconds / 1000);
}
