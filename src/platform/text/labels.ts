/** Writes each word with a capital first letter and small letters after it: "Payment Failed". */
export function capitalize(text: string): string;
export function capitalize(text: string | null | undefined): string | undefined;
export function capitalize(text: string | null | undefined): string | undefined {
  return text
    ?.split(' ')
    .map((word) => word.charAt(0).toUpperCase() + word.slice(1).toLowerCase())
    .join(' ');
}

/** Does the same as `capitalize`, but any white space separates words, not only a blank. */
export function convertStringToTitleCase(text: string): string {
  return text.toLowerCase().replace(/(^|\s)\S/g, (start) => start.toUpperCase());
}

const ELLIPSIS = '...';

/** Shortens a text with more than `limit` characters, and ends it with "...". */
export function truncateText(text: string, limit: number): string {
  return text.length <= limit
    ? text
    : text.slice(0, Math.max(0, limit - ELLIPSIS.length)) + ELLIPSIS;
}
