import { sameText } from '@/platform/text/sameText';

/** What the phone reports when a SIM card is inserted, removed or becomes usable. */
export const SIMStates = sameText('ABSENT', 'NOT_READY', 'READY', 'IMSI', 'LOADED');
export type SIMStates = keyof typeof SIMStates;
