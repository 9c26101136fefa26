import type { AutoCapitalize } from '@/network/wire/form';
import { ownEntry } from '@/platform/json';

const capitalizers: Readonly<Record<AutoCapitalize, (text: string) => string>> = {
  characters: (text) => text.toLocaleUpperCase(),
  words: (text) => text.replace(/(^| )[^ ]/gu, (start) => start.toUpperCase()),
  sentences: (text) => text.replace(/(^ *|[.!?] +)[^ ]/gu, (start) => start.toUpperCase()),
  none: (text) => text,
};

export const InputUtils = {
  /** Runs on each typed letter, so it changes nothing but the case. */
  autoCapitalize(text: string, mode?: string): string {
    return ownEntry(capitalizers, mode ?? '')?.(text) ?? text;
  },
};
