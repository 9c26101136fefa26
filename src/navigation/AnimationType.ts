import { sameText } from '@/platform/text/sameText';

/** Screen transitions. */
export const AnimationType = sameText(
  'ANIMATE_FADE_IN',
  'ANIMATE_FROM_RIGHT',
  'ANIMATE_TO_DOWN',
  'ANIMATE_FROM_DOWN',
);

export type AnimationType = keyof typeof AnimationType;
