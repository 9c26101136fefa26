import type { ReceivedRequest } from './control/ReceivedRequest.ts';
import type { Rule } from './control/Rule.ts';
import { createNpciDesk, type NpciDesk } from './npci/NpciDesk.ts';
import type { SignIn } from './session/signIns.ts';
import { createUsers, type User } from './session/users.ts';

/** All that the backend remembers. A reset replaces it whole. */
export interface BackendState {
  users: User[];
  signIns: SignIn[];
  rules: Rule[];
  requests: ReceivedRequest[];
  /** By request id, the answers that a repeat of the request gets again. */
  answers: Map<string, Promise<Response | undefined>>;
  npci: NpciDesk;
  /** The app's remote settings: a text for each key. */
  remoteConfig: Record<string, string>;
}

export function createState(): BackendState {
  return {
    users: createUsers(),
    signIns: [],
    rules: [],
    requests: [],
    answers: new Map(),
    npci: createNpciDesk(),
    remoteConfig: { weakConnectionCheckEnabled: 'true' },
  };
}
