/** How every platform's broken connections are told; each has a wording of its own. */
export const NETWORK_FAILURE = 'TypeError: Network request failed';

/** Waits for something that only the connection can break. */
export async function overNetwork<T>(work: Promise<T>): Promise<T> {
  try {
    return await work;
  } catch {
    throw new TypeError('Network request failed');
  }
}
