import type { HttpBindings } from '@hono/node-server';
import type { ReceivedRequest, Rule } from './control/rules.ts';
import { knownPayees } from './dataSync/payees.ts';
import type { SymmetricKey } from './encryption/symmetricForm.ts';
import { createBank, type Bank } from './ledger/bank.ts';
import { accountAt } from './ledger/pay.ts';
import type { Transaction } from './ledger/transactions.ts';
import { defaultNpciSettings, type NpciSettings } from './npci.ts';
import type { Orders } from './orders/orders.ts';
import type { BindingMode, Bindings } from './session/binding.ts';
import type { SignIn } from './session/signIns.ts';
import { createUsers, type User } from './session/users.ts';

/** The backend's whole memory. A reset replaces it with a new one. */
export interface BackendState {
  /** Epoch milliseconds. */
  startedAt: number;
  users: User[];
  bank: Bank;
  /** Everything that users were asked to confirm with a credential, by UPI transaction id. */
  transactions: Map<string, Transaction>;
  orders: Orders;
  /** Functions that run once the clock has reached their time. */
  scheduledTasks: { time: number; run: () => void }[];
  signIns: SignIn[];
  /** The user who has signed in last, even if they have signed out since. */
  lastUser?: User;
  /** The user who gets a phone's pushed messages, by the phone's push token. */
  pushTokens: Map<string, User>;
  rules: Rule[];
  requests: ReceivedRequest[];
  /**
   * The answers to earlier requests, by request id. A repeated request gets the same answer again.
   */
  answers: Map<string, Promise<Response | undefined>>;
  npci: NpciSettings;
  /** Phones that are being bound to a SIM card, by the id that their binding SMS contains. */
  bindings: Bindings;
  bindingMode: BindingMode;
  /** The last SMS that the server has sent. The simulated phone can receive it. */
  lastSms?: { senderId: string; text: string };
  /** The values of the app's remote settings, by key. */
  remoteConfig: Record<string, string>;
}

export function createState(): BackendState {
  const bank = createBank();
  const users = createUsers(bank);
  // Every known payee has an account from the start.
  knownPayees({ users }).forEach((payee) => accountAt({ users, bank }, payee));
  return {
    startedAt: Date.now(),
    users,
    bank,
    transactions: new Map(),
    orders: new Map(),
    scheduledTasks: [],
    signIns: [],
    pushTokens: new Map(),
    rules: [],
    requests: [],
    answers: new Map(),
    npci: defaultNpciSettings(),
    bindings: new Map(),
    bindingMode: 'WORKS',
    remoteConfig: { weakConnectionCheckEnabled: 'true' },
  };
}

/** The values that the middlewares and handlers of one request pass on to each other. */
export interface BackendEnv {
  Bindings: HttpBindings;
  Variables: {
    state: BackendState;
    request: ReceivedRequest;
    /** The content of the request, decrypted if necessary. */
    body: unknown;
    /** The key of a request that was encrypted in the symmetric form. */
    symmetricKey?: SymmetricKey;
    /** The rule that changes how this request is answered. */
    rule?: Rule;
    signIn?: SignIn;
    /** The app must replace its whole session, including the tokens, with the one in the answer. */
    isSessionNew?: boolean;
  };
}
