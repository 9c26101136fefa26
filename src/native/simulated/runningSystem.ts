import { recall, remember } from './phoneMemory';

export type RunningSystem = 'android' | 'ios';

const KEY = 'system';

/** The page's address decides ("?system=ios"), then the choice that the phone remembers. */
export function runningSystem(): RunningSystem {
  const system = new URLSearchParams(location.search).get('system') ?? recall(KEY, 'android');
  return system === 'ios' ? 'ios' : 'android';
}

/** In force when the app is loaded again. */
export function chooseSystem(system: RunningSystem): void {
  remember(KEY, system);
}
