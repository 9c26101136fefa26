import { parseOr } from '@/platform/json';
import { surroundings, texts } from './surroundings';

/**
 * What the phone itself remembers. It lies beside the app's own storage, so that it outlives a
 * restart of the app and the clearing of the app's data. In tests it lasts for the test file.
 */
export const PHONE_MEMORY_PREFIX = 'phone/';

export const isInPage = surroundings === 'page';

export function remember(key: string, value: unknown): void {
  texts.set(PHONE_MEMORY_PREFIX + key, JSON.stringify(value));
}

export function recall<Value>(key: string, fallback: Value): Value {
  return parseOr(texts.get(PHONE_MEMORY_PREFIX + key), fallback);
}

export function forgetEverything(): void {
  texts
    .keys()
    .filter((key) => key.startsWith(PHONE_MEMORY_PREFIX))
    .forEach((key) => texts.delete(key));
}
