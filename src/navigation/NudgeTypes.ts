import { sameText } from '@/platform/text/sameText';

/** What a page may do of its own accord once it is shown. */
export const NudgeTypes = sameText(
  'TOAST',
  'AUDIO',
  'BOTTOMSHEET',
  'INTENTCLOSE',
  'INTENT_CLOSE_NUDGE',
  'INAPPREVIEW',
);

export type NudgeTypes = keyof typeof NudgeTypes;
