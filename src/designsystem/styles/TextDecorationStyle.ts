/*
 * The text decorations that a server style can name, as values and as a type.
 */
import { sameText } from '@/platform/text/sameText';

export const TextDecorationStyle = sameText('line_through', 'underline', 'underline_line_through');
export type TextDecorationStyle = keyof typeof TextDecorationStyle;
