import { runningSystem } from './runningSystem';

/** Room that the phone's own bars take from the screen. On Android nothing lies under them. */
export const screenInsets =
  runningSystem() === 'ios'
    ? { top: 47, bottom: 34, left: 0, right: 0 }
    : { top: 0, bottom: 0, left: 0, right: 0 };
