import { sameText } from '@/platform/text/sameText';

/** A column or a row of buttons; a card that names neither gets a row. */
export const ButtonListOrientationType = sameText('PORTRAIT', 'LANDSCAPE');
export type ButtonListOrientationType = keyof typeof ButtonListOrientationType;
