import { sameText } from './sameText';

/** Start of every BharatQR text: the payload-format element of the EMV form. */
export const BHARAT_QR_PATTERN = '000201';

export const UPI_QR_PATTERN = 'upi://pay';
export const UPI_MANDATE_PATTERN = 'upi://mandate';

/** The brand's own schemes, treated as their UPI twins. */
export const ZENI_QR_PATTERN = 'zeni://pay';
export const ZENI_MANDATE_PATTERN = 'zeni://mandate';

/** Payee title of a merchant's code that carries no name. */
export const DEFAULT_MERCHANT_TITLE = 'Merchant';

/** The kinds of scanned texts that ask for a payment. */
export const QRStringType = sameText('BHARAT_QR', 'UPI_QR', 'MANDATE');
export type QRStringType = keyof typeof QRStringType;

/** Where a scanned code came from; callers that know no source say "CAMERA". */
export const QRScanSource = sameText('CAMERA', 'GALLERY');
export type QRScanSource = keyof typeof QRScanSource;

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
