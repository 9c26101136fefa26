/** A typed or stored number without India's country code and the usual separators. */
export function sanitizeMobileNumber(text: string): string;
export function sanitizeMobileNumber(text: string | null | undefined): string | null | undefined;
export function sanitizeMobileNumber(text: string | null | undefined): string | null | undefined {
  if (!text) {
    return text;
  }
  const number = text
    .trim()
    .replace('+91', '')
    .replace(/[-() ]/g, '');
  return number.length === 12 && number.startsWith('91') ? number.slice(2) : number;
}
