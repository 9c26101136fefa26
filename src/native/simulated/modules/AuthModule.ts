/*
 * Keeps the session as JSON text in a secret store of its own and the UPI alias switch in the
 * module's state, so a reset has to clear both.
 */
import { defineModule } from '../defineModule';
import { secretTexts } from '../secretTexts';

const SESSION = 'session';
const secrets = secretTexts('phone-auth-module');

export const authModule = defineModule('AuthModule', {
  kept: { isUpiAliasEnabled: false },
  calls: (module) => ({
    getSession: () => secrets.get(SESSION),
    syncSession: (session) => secrets.set(SESSION, JSON.stringify(session)),
    setUpiAlias: async (isUpiAliasEnabled) => module.change({ isUpiAliasEnabled }),
  }),
  secrets: { syncSession: [0] },
  reset: secrets.clear,
});
