import { sameText } from '@/platform/text/sameText';

/** The font weights of server styles. The design system's own are in tokens/FontWeight. */
export const FontWeight = sameText('normal', 'medium', 'semibold', 'bold');
export type FontWeight = keyof typeof FontWeight;
