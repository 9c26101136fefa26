import type { ReceivedRequest } from './ReceivedRequest.ts';
import type { Rule } from './Rule.ts';

/** Steers a running backend from a test. */
export interface BackendControl {
  addRule(rule: Rule): Promise<void>;
  clearRules(): Promise<void>;
  /** What the backend was asked since the last clearing, oldest first. */
  requests(): Promise<ReceivedRequest[]>;
  clearRequests(): Promise<void>;
  /** Replaces all remote settings; the app sees them at its next fetch. */
  setRemoteConfig(settings: Record<string, string>): Promise<void>;
  /** Back to the state after the start: nobody is signed in, no rule is set. */
  reset(): Promise<void>;
}

export function createControl(backendOrigin: string): BackendControl {
  async function send(method: string, path: string, body?: unknown): Promise<Response> {
    const response = await fetch(`${backendOrigin}/dev/control${path}`, {
      method,
      ...(body === undefined ? {} : { body: JSON.stringify(body) }),
    });
    if (!response.ok) {
      throw new Error(`${method} ${path}: the backend answered with status ${response.status}`);
    }
    return response;
  }
  async function tell(...request: Parameters<typeof send>): Promise<void> {
    await send(...request);
  }

  return {
    addRule: (rule) => tell('POST', '/rules', rule),
    clearRules: () => tell('DELETE', '/rules'),
    requests: async () => (await send('GET', '/requests')).json() as Promise<ReceivedRequest[]>,
    clearRequests: () => tell('DELETE', '/requests'),
    setRemoteConfig: (settings) => tell('PUT', '/remote-config', settings),
    reset: () => tell('DELETE', ''),
  };
}
