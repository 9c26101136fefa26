import {
  BHARAT_QR_PATTERN,
  UPI_MANDATE_PATTERN,
  UPI_QR_PATTERN,
  ZENI_QR_PATTERN,
} from '@/platform/constants/paymentTextPrefixes';
import { sameText } from './sameText';

/** The kinds of scanned texts that ask for a payment. */
export const QRStringType = sameText('BHARAT_QR', 'UPI_QR', 'MANDATE');
export type QRStringType = keyof typeof QRStringType;

const typeByPrefix: readonly (readonly [string, QRStringType])[] = [
  [UPI_QR_PATTERN, 'UPI_QR'],
  [ZENI_QR_PATTERN, 'UPI_QR'],
  [BHARAT_QR_PATTERN, 'BHARAT_QR'],
  [UPI_MANDATE_PATTERN, 'MANDATE'],
];

/** The kind of a scanned text; nothing for one that asks for no payment. */
export function getQrType(text: string): QRStringType | undefined {
  return typeByPrefix.find(([prefix]) => text.startsWith(prefix))?.[1];
}
