/*
 * Keeps booleans as JSON text, so that a stored false ('false') differs from a missing flag
 * (undefined).
 */
import { keyValueStore } from './keyValueStore';

export async function readFlag(key: string): Promise<boolean | undefined> {
  const text = await keyValueStore.get(key);
  return text ? (JSON.parse(text) as boolean) : undefined;
}

export function writeFlag(key: string, flag: boolean): Promise<void> {
  return keyValueStore.set(key, JSON.stringify(flag));
}
