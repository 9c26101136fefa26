const MARK = '...';

/** The text, or its start and three full stops, in at most `limit` characters. */
export function truncateText(text: string, limit: number): string {
  return text.length <= limit ? text : text.slice(0, Math.max(0, limit - MARK.length)) + MARK;
}
