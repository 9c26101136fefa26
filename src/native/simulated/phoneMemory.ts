import { parseOr } from '@/platform/json';

/**
 * What the phone itself remembers. It lies beside the app's own storage, so that it outlives a
 * restart of the app and the clearing of the app's data. In tests it lasts for the test file.
 */
export const PHONE_MEMORY_PREFIX = 'phone/';

export const isInPage = typeof document !== 'undefined';

const inTests = new Map<string, string>();

export function remember(key: string, value: unknown): void {
  const text = JSON.stringify(value);
  if (isInPage) {
    localStorage.setItem(PHONE_MEMORY_PREFIX + key, text);
  } else {
    inTests.set(key, text);
  }
}

export function recall<Value>(key: string, fallback: Value): Value {
  const text = isInPage ? localStorage.getItem(PHONE_MEMORY_PREFIX + key) : inTests.get(key);
  return parseOr(text, fallback);
}

export function forgetEverything(): void {
  inTests.clear();
  if (isInPage) {
    Object.keys(localStorage)
      .filter((key) => key.startsWith(PHONE_MEMORY_PREFIX))
      .forEach((key) => localStorage.removeItem(key));
  }
}
