/*
 * Gives one name to a value and a type; the type follows the value's keys.
 */
import { sameText } from '@/platform/text/sameText';

export const TextAlign = sameText('auto', 'left', 'right', 'center');
export type TextAlign = keyof typeof TextAlign;
