import { sameText } from '@/platform/text/sameText';

/** Which way a card or a list of cards is laid out. Each view says what an absent one means. */
export const OrientationType = sameText('PORTRAIT', 'LANDSCAPE', 'GRID');
export type OrientationType = keyof typeof OrientationType;
