import { recall, remember } from './phoneMemory';

type RunningSystem = 'android' | 'ios';

const KEY = 'system';

/** The page's address decides ("?system=ios"), then the choice that the phone remembers. */
export function runningSystem(): RunningSystem {
  const asked = new URLSearchParams(globalThis.location?.search).get('system');
  return (asked ?? recall(KEY, 'android')) === 'ios' ? 'ios' : 'android';
}

/** In force when the app is loaded again. */
export function chooseSystem(system: RunningSystem): void {
  remember(KEY, system);
}

/** Room that the phone's own bars take from the screen. On Android nothing lies under them. */
export const screenInsets =
  runningSystem() === 'ios'
    ? { top: 47, bottom: 34, left: 0, right: 0 }
    : { top: 0, bottom: 0, left: 0, right: 0 };
