import type { AutoCapitalize } from '@/network/wire/form';
import { ownEntry } from '@/platform/json';

const capitalizers: Readonly<Record<AutoCapitalize, (text: string) => string>> = {
  characters: (text) => text.toLocaleUpperCase(),
  words: (text) => text.replace(/(^| )[^ ]/gu, (start) => start.toUpperCase()),
  sentences: (text) => text.replace(/(^ *|[.!?] +)[^ ]/gu, (start) => start.toUpperCase()),
  none: (text) => text,
};

/**
 * Returns the text if it is within the limit or at least shorter than the former text, and
 * `undefined` otherwise. The native `maxLength` isn't used for numbers, because it cuts off a
 * pasted text before the blanks in it can be removed. The rest would be a different number.
 */
export function withinLimit(text: string, former: string, limit?: number): string | undefined {
  const isKept = text === former || text.length < former.length;
  return isKept || text.length <= (limit ?? Infinity) ? text : undefined;
}

/** Also removes invisible marks, which numbers copied from contacts or chats may contain. */
export const withoutBlanks = (text: string) =>
  text.replace(/[\s\u200B-\u200F\u202A-\u202E\u2060-\u2069]/g, '');

export const InputUtils = {
  /** Changes only the case of letters, because it runs after each typed letter. */
  autoCapitalize(text: string, mode?: string): string {
    return ownEntry(capitalizers, mode ?? '')?.(text) ?? text;
  },
};
