import type { HttpBindings } from '@hono/node-server';

import type { BackendState } from './BackendState.ts';
import type { ReceivedRequest } from './control/ReceivedRequest.ts';
import type { Rule } from './control/Rule.ts';
import type { SignIn } from './session/signIns.ts';

/** What the steps of answering one request hand on to each other. */
export interface BackendEnv {
  Bindings: HttpBindings;
  Variables: {
    state: BackendState;
    request: ReceivedRequest;
    rule?: Rule;
    signIn?: SignIn;
    /** The app must take the answer's session over whole, tokens included. */
    isSessionNew?: boolean;
  };
}
