/*
 * Lists the four corners and the centre as places for a child image.
 */
import { sameText } from '@/platform/text/sameText';

export const ChildImagePosition = sameText(
  'TOP_LEFT',
  'TOP_RIGHT',
  'BOTTOM_LEFT',
  'BOTTOM_RIGHT',
  'CENTER',
);
export type ChildImagePosition = keyof typeof ChildImagePosition;
