/*
 * Offers the button sizes as values and as a type.
 */
import { sameText } from '@/platform/text/sameText';

export const ButtonSize = sameText('LARGE', 'SMALL');
export type ButtonSize = keyof typeof ButtonSize;
