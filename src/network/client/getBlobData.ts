import type { ServerNamedCall } from './hasStateChanged';
import type { Endpoint } from './runEndpoint';

/** Downloads a file; the answer is its bytes (an `ArrayBuffer`) when the server marks it as one. */
export const getBlobData: Endpoint<ServerNamedCall, unknown> = {
  request: ({ url = '', method, payload }) => ({ url, method, body: payload }),
};
