import type { AutoCapitalize } from '@/network/wire/form';
import { ownEntry } from '@/platform/json';

const capitalizers: Readonly<Record<AutoCapitalize, (text: string) => string>> = {
  characters: (text) => text.toLocaleUpperCase(),
  words: (text) => text.replace(/(^| )[^ ]/gu, (start) => start.toUpperCase()),
  sentences: (text) => text.replace(/(^ *|[.!?] +)[^ ]/gu, (start) => start.toUpperCase()),
  none: (text) => text,
};

/**
 * The text if it fits, or is at least shorter than the former one. The native `maxLength` would cut
 * a pasted text, blanks included, before anybody could take them out: a number that is cut short is
 * another number.
 */
export function fitting(text: string, former: string, limit?: number): string | undefined {
  const isKept = text === former || text.length < former.length;
  return isKept || text.length <= (limit ?? Infinity) ? text : undefined;
}

/** Numbers copied from contacts or chats may begin and end with invisible marks. */
export const withoutBlanks = (text: string) =>
  text.replace(/[\s\u200B-\u200F\u202A-\u202E\u2060-\u2069]/g, '');

export const InputUtils = {
  /** Runs on each typed letter, so it changes nothing but the case. */
  autoCapitalize(text: string, mode?: string): string {
    return ownEntry(capitalizers, mode ?? '')?.(text) ?? text;
  },
};
