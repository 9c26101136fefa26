/*
 * Sets the flag that `askForCredential` checks before it opens a transaction, then sends the app
 * to the homepage in `clear` mode.
 */
import type { ActionSource } from '../answers/sources.ts';
import { navigate } from '../builders/action.ts';

/** Binds the user's phone at once. */
export const activateUpi: ActionSource = {
  answer: ({ user }) => {
    user.isUPISessionActive = true;
    return {
      actionSuccess: true,
      actionResponseContext: {
        type: 'DEFAULT_ACTION_RESPONSE',
        action: navigate('/homepage', { params: { mode: 'clear' } }),
      },
    };
  },
};
