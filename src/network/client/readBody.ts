import { overNetwork } from '@/network/fetch/overNetwork';

/**
 * Reads a body as its exact content type says; all but files and encrypted texts is JSON. A record
 * is frozen at its top, or the store would walk through all of it, which takes as long as parsing.
 */
export async function readBody(response: Response): Promise<unknown> {
  const type = response.headers.get('content-type');
  if (type === 'application/octet-stream') {
    return overNetwork(response.arrayBuffer());
  }
  const text = await overNetwork(response.text());
  return type === 'text/plain;charset=utf-8' ? text : Object.freeze<unknown>(JSON.parse(text));
}
