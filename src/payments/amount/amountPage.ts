import type { PageResponse } from '@/network/wire/page';
import type { SendMoneyMode } from '@/network/wire/payment';
import type { QRScanSource } from '@/platform/text/paymentTexts';
import type { QrParsedData } from '@/scan/qrParser';

/** Whom an amount page asks for, from a code, a contact or a bill, and what the server knows of them. */
export interface PayeeOnPage extends QrParsedData {
  source?: QRScanSource;
  merchantVerified?: boolean;
  /** A mobile number, where the payee was given by one. */
  number?: string;
  /** Of a bill. */
  description?: string;
  upiRequestId?: string;
}

/** An amount page like the server's, which the app builds so that it shows at once. */
export function getAmountInputMockedData(
  _payee: PayeeOnPage,
  _isReady: boolean,
  _mode: SendMoneyMode,
): PageResponse {
  return { pageData: {}, pageMeta: {}, slots: [] };
}
