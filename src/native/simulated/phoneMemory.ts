import { parseOr } from '@/platform/json';
import { surroundings, texts } from './surroundings';

/**
 * The prefix of everything that the phone itself stores. It is separate from the app's own storage,
 * so it stays when the app restarts or its data is cleared. In tests, it only lasts until the end
 * of the test file.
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
