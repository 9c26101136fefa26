/** "SUCCESS" as "Success", word by word. */
export function capitalize(text: string): string;
export function capitalize(text: string | null | undefined): string | undefined;
export function capitalize(text: string | null | undefined): string | undefined {
  return text
    ?.split(' ')
    .map((word) => word.charAt(0).toUpperCase() + word.slice(1).toLowerCase())
    .join(' ');
}

/** A name as it is written: its words begin after white space. */
export function convertStringToTitleCase(text: string): string {
  return text.toLowerCase().replace(/(^|\s)\S/g, (start) => start.toUpperCase());
}

const MARK = '...';

/** The text, or its start and three full stops, in at most `limit` characters. */
export function truncateText(text: string, limit: number): string {
  return text.length <= limit ? text : text.slice(0, Math.max(0, limit - MARK.length)) + MARK;
}
