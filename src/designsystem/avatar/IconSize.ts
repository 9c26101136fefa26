/*
 * Offers the icon sizes as values and as a type.
 */
import { sameText } from '@/platform/text/sameText';

export const IconSize = sameText('XSMALL', 'SMALL', 'MEDIUM', 'LARGE', 'XLARGE', 'XXLARGE');
export type IconSize = keyof typeof IconSize;
