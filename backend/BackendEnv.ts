import type { HttpBindings } from '@hono/node-server';
import type { BackendState } from './BackendState.ts';
import type { ReceivedRequest } from './control/ReceivedRequest.ts';
import type { Rule } from './control/Rule.ts';
import type { SymmetricKey } from './encryption/symmetricForm.ts';
import type { SignIn } from './session/signIns.ts';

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
