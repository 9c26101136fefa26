import { sameText } from '@/platform/text/sameText';

/** Order of a transaction request: `DESC` asks for older transactions, `ASC` for newer ones. */
export const OrderByType = sameText('DESC', 'ASC');

export type OrderByType = keyof typeof OrderByType;
