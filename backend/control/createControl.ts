import type { PushMessage } from '@/native/contracts/push';
import type { LedgerChange } from '../ledger/ledgerChanges.ts';
import type { NpciSettings } from '../npci.ts';
import type { PushOrder } from '../pushes.ts';
import type { ControlView, LedgerView, PanelView } from './controlRoutes.ts';
import type { ReceivedRequest, Rule } from './rules.ts';

/** Controls a running backend from a test. */
export interface BackendControl {
  addRule(rule: Rule): Promise<void>;
  clearRules(): Promise<void>;
  /** The mobile numbers of signed-in users. A user with two phones is listed twice. */
  signedIn(): Promise<string[]>;
  /** All requests since they were last cleared, oldest first. */
  requests(): Promise<ReceivedRequest[]>;
  clearRequests(): Promise<void>;
  /** Makes all access tokens outdated, so that each phone has to refresh its own. */
  outdateTokens(): Promise<void>;
  /** Refuses all tokens, so that everybody has to sign in again. */
  refuseTokens(): Promise<void>;
  /**
   * Refuses NPCI tokens or keys, or lets them expire soon. Settings that are left out get their
   * default.
   */
  setNpci(settings: Partial<NpciSettings>): Promise<void>;
  /** All accounts, and every movement of money since the last reset. */
  ledger(): Promise<LedgerView>;
  /** Changes the payments of the user who has signed in last. */
  changeLedger(change: LedgerChange): Promise<void>;
  /** The mobile numbers of the users who get a phone's messages, by the phone's push token. */
  phoneOwners(): Promise<PanelView['phoneOwners']>;
  /**
   * Pushes a message. Returns it as the phone gets it, or null if the phone isn't registered for
   * the user.
   */
  push(order: PushOrder): Promise<PushMessage | null>;
  /** The last SMS that the server has sent. */
  lastSms(): Promise<ControlView['lastSms']>;
  /** Replaces all remote settings. The app sees them when it next fetches them. */
  setRemoteConfig(settings: Record<string, string>): Promise<void>;
  /** Returns to the state after the start: nobody is signed in, and there are no rules. */
  reset(): Promise<void>;
}

export function createControl(backendOrigin: string, ask = fetch): BackendControl {
  async function send(method: string, path: string, body?: unknown): Promise<Response> {
    const response = await ask(`${backendOrigin}/dev/control${path}`, {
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

  async function view(): Promise<ControlView> {
    return (await send('GET', '')).json() as Promise<ControlView>;
  }

  return {
    addRule: (rule) => tell('POST', '/rules', rule),
    clearRules: () => tell('DELETE', '/rules'),
    signedIn: async () => (await view()).signedIn,
    requests: async () => (await view()).requests,
    clearRequests: () => tell('DELETE', '/requests'),
    outdateTokens: () => tell('POST', '/outdate-tokens'),
    refuseTokens: () => tell('POST', '/refuse-tokens'),
    setNpci: (settings) => tell('PUT', '/npci', settings),
    ledger: async () => (await view()).ledger,
    changeLedger: (change) => tell('POST', '/ledger', { change }),
    phoneOwners: async () =>
      ((await (await send('GET', '/panel')).json()) as PanelView).phoneOwners,
    push: async (order) =>
      (await send('POST', '/push', order)).json() as Promise<PushMessage | null>,
    lastSms: async () => (await view()).lastSms,
    setRemoteConfig: (settings) => tell('PUT', '/remote-config', settings),
    reset: () => tell('DELETE', ''),
  };
}
