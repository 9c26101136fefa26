/*
 * Offers the container shapes as values and as a type.
 */
import { sameText } from '@/platform/text/sameText';

export const ContainerViewType = sameText('CIRCLE', 'SQUARE');
export type ContainerViewType = keyof typeof ContainerViewType;
