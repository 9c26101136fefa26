import type { PushMessage } from '@/native/contracts/push';
import type { LedgerChange } from '../ledger/ledgerChanges.ts';
import type { NpciDesk } from '../npci.ts';
import type { PushOrder } from '../pushes.ts';
import type { ControlView, LedgerView, PanelView } from './controlRoutes.ts';
import type { ReceivedRequest, Rule } from './rules.ts';

/** Steers a running backend from a test. */
export interface BackendControl {
  addRule(rule: Rule): Promise<void>;
  clearRules(): Promise<void>;
  /** Mobile numbers, one for each phone. */
  signedIn(): Promise<string[]>;
  /** What the backend was asked since the last clearing, oldest first. */
  requests(): Promise<ReceivedRequest[]>;
  clearRequests(): Promise<void>;
  /** Every access token that is in use must be refreshed from now on. */
  outdateTokens(): Promise<void>;
  /** No token that is in use is accepted any more: everybody has to sign in again. */
  refuseTokens(): Promise<void>;
  /** Refuses NPCI tokens or keys, or lets them expire soon; what is not given is as at the start. */
  setNpci(desk: Partial<NpciDesk>): Promise<void>;
  /** All accounts, and every movement of money since the last reset. */
  ledger(): Promise<LedgerView>;
  /** Changes the payments of who has signed in last. */
  changeLedger(change: LedgerChange): Promise<void>;
  /** The mobile number of who gets the messages to a phone, by its push token. */
  phoneOwners(): Promise<PanelView['phoneOwners']>;
  /** Answers the message that the phone gets, or null. */
  push(order: PushOrder): Promise<PushMessage | null>;
  /** The message that the server has sent last. */
  lastSms(): Promise<ControlView['lastSms']>;
  /** Replaces all remote settings; the app sees them at its next fetch. */
  setRemoteConfig(settings: Record<string, string>): Promise<void>;
  /** Back to the state after the start: nobody is signed in, no rule is set. */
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
    setNpci: (desk) => tell('PUT', '/npci', desk),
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
