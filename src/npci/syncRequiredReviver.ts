/** The library writes the flag `syncRequired` as a text at times. */
export function syncRequiredReviver(key: string, value: unknown): unknown {
  return key === 'syncRequired' && typeof value === 'string' ? value !== 'false' : value;
}
