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
