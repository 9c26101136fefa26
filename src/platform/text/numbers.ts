/** Ten digits, without country code or leading zero. */
export const INDIAN_MOBILE_NUMBER_REGEX = /^[6-9]\d{9}$/;

/** Removes India's country code and the usual separators from a typed or stored number. */
export function sanitizeMobileNumber(text: string): string;
export function sanitizeMobileNumber(text: string | null | undefined): string | null | undefined;
export function sanitizeMobileNumber(text: string | null | undefined): string | null | undefined {
  if (!text) {
    return text;
  }
  const number = text
    .trim()
    .replace('+91', '')
    .replace(/[-()\s]/g, '');
  return number.length === 12 && number.startsWith('91') ? number.slice(2) : number;
}

/** White space, invisible marks, dashes, "." and round brackets. */
const SEPARATORS =
  /[\s\u00AD\u200B-\u200F\u202A-\u202E\u2060-\u2069\uFEFF\-\u2010-\u2015\u2212\uFE58\uFE63\uFF0D.()]/g;

/**
 * Finds the ten digits by which the server knows an Indian mobile number, however it is written.
 * Any other text gives `undefined`. If the other characters were simply dropped, a foreign number,
 * or one with an extension, could become the number of a stranger.
 */
export function tenDigitsOf(number: string | null | undefined): string | undefined {
  return number?.replace(SEPARATORS, '').match(/^(?:(?:\+|00)?91)?0?([6-9]\d{9})$/)?.[1];
}

/** Letters of all scripts count, because names may be written in any of them. */
export const hasLetters = (text: string) => /\p{L}/u.test(text);

/**
 * Returns the digits by which a search finds a number, however it was typed or pasted. A text with
 * letters or without digits has none, and "+91" alone is the beginning of every number.
 */
export function digitsToFind(text: string): string | undefined {
  return hasLetters(text) || !/\d/.test(text)
    ? undefined
    : (tenDigitsOf(text) ?? sanitizeMobileNumber(text));
}

export const VISA_PATTERN = /^4[0-9]{12}(?:[0-9]{3})?$/;

export const MASTERCARD_PATTERN = /^5[1-5][0-9]{14}$/;

// Issuer prefixes 508500-508999, 606985-607984, 607990-608879 and 652150-653159.
const rupayPrefixes = [
  '508[5-9]\\d{2}',
  '60698[5-9]|60699\\d|607[0-8]\\d{2}|6079[0-7]\\d|60798[0-4]',
  '60799\\d|608[0-7]\\d{2}|6088[0-7]\\d',
  '6521[5-9]\\d|652[2-9]\\d{2}|6530\\d{2}|6531[0-5]\\d',
];

export const RUPAY_PATTERN = new RegExp(`^(?:${rupayPrefixes.join('|')})\\d{10}$`);
