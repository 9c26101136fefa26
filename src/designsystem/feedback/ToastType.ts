import { sameText } from '@/platform/text/sameText';

/** What a message is about; it decides the colour of its box. */
export const ToastType = sameText('INFO', 'WARNING', 'ERROR', 'SUCCESS');
export type ToastType = keyof typeof ToastType;
