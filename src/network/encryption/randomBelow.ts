import { randomBytes } from '@/platform/chance/chance';

/** A whole number from 0 up to, not including, `limit` (256 at most), each equally likely. */
export function randomBelow(limit: number): number {
  // Bytes beyond the last whole multiple of the limit would favour the low numbers.
  const end = 256 - (256 % limit);
  for (;;) {
    const [byte = end] = randomBytes(1);
    if (byte < end) {
      return byte % limit;
    }
  }
}
