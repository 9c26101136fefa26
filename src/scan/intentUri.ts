/** Marks payments that the partner's card program starts. */
const PARTNER_CODE = 'KVRA';

/** The payment that the partner's card program asks for inside the app. */
export function checkIfUpswingQrString(uri: string): boolean {
  return parameterOf(uri, 'usw-pc') === PARTNER_CODE;
}

/** The reference that the asking app gave the payment. */
export function getUpiRequestId(uri: string): string | undefined {
  return parameterOf(uri, 'tr') || undefined;
}

function parameterOf(uri: string, name: string): string | null {
  return new URLSearchParams(uri.slice(uri.indexOf('?') + 1)).get(name);
}
