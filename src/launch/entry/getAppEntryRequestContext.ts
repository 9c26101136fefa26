import type { AppEntryRequestContext } from '@/network/wire/UserStateRequest';
import {
  UPI_MANDATE_PATTERN,
  UPI_QR_PATTERN,
  ZENI_MANDATE_PATTERN,
  ZENI_QR_PATTERN,
} from '@/platform/constants/paymentTextPrefixes';

/** In place of an address: the app was started without one. */
export const INITIAL = 'INITIAL';

const mandates = [UPI_MANDATE_PATTERN, ZENI_MANDATE_PATTERN];
const intents = [UPI_QR_PATTERN, ZENI_QR_PATTERN, ...mandates];

/** What an address that the app was opened with asks for. */
export function getAppEntryRequestContext(
  url: string | null | undefined,
): AppEntryRequestContext | undefined {
  if (url == null || url === INITIAL) {
    return undefined;
  }
  const isIntent = intents.some((pattern) => url.includes(pattern));
  return { appEntryRequestType: isIntent ? 'INTENT_PAY' : 'DEEPLINK', entryRequestURL: url };
}

/** Another app asks to agree to regular payments. The server knows the page for it. */
export const isMandate = (url = ''): boolean => mandates.some((pattern) => url.includes(pattern));

/** Another app asks for a payment, which the app starts by itself. */
export function isPaymentIntent(entry: AppEntryRequestContext | undefined): boolean {
  return entry?.appEntryRequestType === 'INTENT_PAY' && !isMandate(entry.entryRequestURL);
}
