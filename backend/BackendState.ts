import type { HttpBindings } from '@hono/node-server';
import type { ReceivedRequest, Rule } from './control/rules.ts';
import { payees } from './dataSync/payees.ts';
import type { SymmetricKey } from './encryption/symmetricForm.ts';
import { createBank, type Bank } from './ledger/bank.ts';
import { accountAt } from './ledger/pay.ts';
import type { Transaction } from './ledger/transactions.ts';
import { createNpciDesk, type NpciDesk } from './npci.ts';
import type { Orders } from './orders/orders.ts';
import type { BindingMode, Bindings } from './session/binding.ts';
import type { SignIn } from './session/signIns.ts';
import { createUsers, type User } from './session/users.ts';

/** All that the backend remembers. A reset replaces it whole. */
export interface BackendState {
  /** Epoch milliseconds. */
  startedAt: number;
  users: User[];
  bank: Bank;
  /** By UPI transaction id, what users were asked to give a credential for. */
  transactions: Map<string, Transaction>;
  orders: Orders;
  /** What the server does once its time has come. */
  later: { time: number; run: () => void }[];
  signIns: SignIn[];
  /** Who has signed in last, also if they have signed out since. */
  lastUser?: User;
  /** By the push token of a phone, the user who gets its messages. */
  pushTokens: Map<string, User>;
  rules: Rule[];
  requests: ReceivedRequest[];
  /** By request id, the answers that a repeat of the request gets again. */
  answers: Map<string, Promise<Response | undefined>>;
  npci: NpciDesk;
  /** Phones that are being bound, by the id that their messages name. */
  bindings: Bindings;
  bindingMode: BindingMode;
  /** The message that the server has sent last: a phone may receive it. */
  lastSms?: { senderId: string; text: string };
  /** The app's remote settings: a text for each key. */
  remoteConfig: Record<string, string>;
}

export function createState(): BackendState {
  const bank = createBank();
  const users = createUsers(bank);
  // Whoever can be paid has an account from the start.
  payees.forEach((payee) => accountAt({ users, bank }, payee));
  return {
    startedAt: Date.now(),
    users,
    bank,
    transactions: new Map(),
    orders: new Map(),
    later: [],
    signIns: [],
    pushTokens: new Map(),
    rules: [],
    requests: [],
    answers: new Map(),
    npci: createNpciDesk(),
    bindings: new Map(),
    bindingMode: 'WORKS',
    remoteConfig: { weakConnectionCheckEnabled: 'true' },
  };
}

/** What the steps of answering one request hand on to each other. */
export interface BackendEnv {
  Bindings: HttpBindings;
  Variables: {
    state: BackendState;
    request: ReceivedRequest;
    /** What the request says, also where its body was encrypted. */
    body: unknown;
    /** Set for a call in the symmetric form. */
    symmetricKey?: SymmetricKey;
    rule?: Rule;
    signIn?: SignIn;
    /** The app must take the answer's session over whole, tokens included. */
    isSessionNew?: boolean;
  };
}
