import { CustomCrashlyticsLogger } from '@/platform/analytics/analyticsServices';
import { reportEvent } from '@/platform/analytics/EventManager';
import { EVENT_TYPE } from '@/platform/analytics/eventNames';
import { errorText } from '@/platform/json';
import { UPI_MANDATE_PATTERN, ZENI_MANDATE_PATTERN } from '@/platform/text/paymentTexts';

/** The value of `usw-pc` in payments that the partner's card program starts. */
const PARTNER_CODE = 'KVRA';

/** Whether the partner's card program, which runs inside the app, has requested the payment. */
export function checkIfUpswingQrString(uri: string): boolean {
  const parameters = readOrReport(uri, upiQrParser, 'UPI_QR_PARSE_FAIL_CHECK_UPSWING');
  return parameters?.['usw-pc'] === PARTNER_CODE;
}

/**
 * Whether another app asks the user to agree to regular payments. Only the server knows the page
 * for that.
 */
export const isMandate = (uri = ''): boolean =>
  uri.includes(UPI_MANDATE_PATTERN) || uri.includes(ZENI_MANDATE_PATTERN);

/** Returns the reference that the requesting app has given the payment. */
export function getUpiRequestId(uri: string): string | undefined {
  const parameters = readOrReport(uri, upiQrParser, 'Failed  to get UPI Request id');
  if (parameters && !parameters.tr) {
    reportEvent(
      'INTENT_EVENT',
      EVENT_TYPE.BACKGROUND_APP_OPENED_VIA_DEEPLINK,
      ['Vurorov', 'Relic'],
      { url: uri },
    );
  }
  return parameters?.tr || undefined;
}

/** Returns the parameters of a payment address. If one is given twice, its last value counts. */
export function upiQrParser(uri: string): Partial<Record<string, string>> {
  return Object.fromEntries(new URL(uri).searchParams);
}

/**
 * Parses a payment text with `read`. If that throws, it reports the failure and returns
 * `undefined`.
 */
export function readOrReport<Result>(
  text: string,
  read: (text: string) => Result,
  failureName: string,
): Result | undefined {
  try {
    return read(text);
  } catch (error) {
    CustomCrashlyticsLogger.logError(failureName, 'qrParser', `${errorText(error)} ${text}`);
    return undefined;
  }
}
