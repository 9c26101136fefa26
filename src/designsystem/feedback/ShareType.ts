import { sameText } from '@/platform/text/sameText';

/** What a share gives away: the code on screen, the whole screen, or its own text and picture. */
export const ShareType = sameText('QR', 'SCREENSHOT', 'NATIVE');
export type ShareType = keyof typeof ShareType;
