import { runningSystem } from './simulated/runningSystem';

/** A browser alone would say "web", and every step of a phone's system would go dead. */
export const systemName: string = runningSystem();
