import { recall, remember } from './phoneMemory';

type RunningSystem = 'android' | 'ios';

const KEY = 'system';

/**
 * Returns the system in the page's address, such as "?system=ios", or otherwise the one that was
 * chosen last.
 */
export function runningSystem(): RunningSystem {
  const asked = new URLSearchParams(globalThis.location?.search).get('system');
  return (asked ?? recall(KEY, 'android')) === 'ios' ? 'ios' : 'android';
}

/** Chooses the system for the next time that the app is loaded. */
export function chooseSystem(system: RunningSystem): void {
  remember(KEY, system);
}

/** The space that the phone's own bars cover. On Android, the app isn't drawn below them. */
export const screenInsets =
  runningSystem() === 'ios'
    ? { top: 47, bottom: 34, left: 0, right: 0 }
    : { top: 0, bottom: 0, left: 0, right: 0 };
