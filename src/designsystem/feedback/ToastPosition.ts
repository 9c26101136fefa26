/*
 * Names the two placements of a message, as constants and as a type.
 */
import { sameText } from '@/platform/text/sameText';

export const ToastPosition = sameText('DEFAULT', 'FLOAT');
export type ToastPosition = keyof typeof ToastPosition;
