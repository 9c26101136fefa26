import type { ImageValue } from '@/network/wire/ImageValue';

/** A picture of this server; for many paths the app has a drawing or a file of its own. */
export function picture(
  origin: string,
  path: string,
  options: Omit<ImageValue, 'source'> = {},
): ImageValue {
  return { type: 'ImageValue', source: `${origin}/kv-payments/images/${path}`, ...options };
}
