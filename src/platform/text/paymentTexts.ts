import { sameText } from './sameText';

/** The first field of every BharatQR text, which says that the text follows the EMV standard. */
export const BHARAT_QR_PATTERN = '000201';

export const UPI_QR_PATTERN = 'upi://pay';
export const UPI_MANDATE_PATTERN = 'upi://mandate';

/** The brand's own schemes, which mean the same as the UPI schemes above. */
export const ZENI_QR_PATTERN = 'zeni://pay';
export const ZENI_MANDATE_PATTERN = 'zeni://mandate';

/** The title of a merchant whose code contains no name. */
export const DEFAULT_MERCHANT_TITLE = 'Merchant';

/** The kinds of scanned texts that ask for a payment. */
export const QRStringType = sameText('BHARAT_QR', 'UPI_QR', 'MANDATE');
export type QRStringType = keyof typeof QRStringType;

/** The source of a scanned code. Callers that don't know it pass "CAMERA". */
export const QRScanSource = sameText('CAMERA', 'GALLERY');
export type QRScanSource = keyof typeof QRScanSource;

const typeByPrefix: readonly (readonly [string, QRStringType])[] = [
  [UPI_QR_PATTERN, 'UPI_QR'],
  [ZENI_QR_PATTERN, 'UPI_QR'],
  [BHARAT_QR_PATTERN, 'BHARAT_QR'],
  [UPI_MANDATE_PATTERN, 'MANDATE'],
];

/** The kind of a scanned text, or `undefined` if it doesn't ask for a payment. */
export function getQrType(text: string): QRStringType | undefined {
  return typeByPrefix.find(([prefix]) => text.startsWith(prefix))?.[1];
}
