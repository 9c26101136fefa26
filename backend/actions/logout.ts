import type { ActionSource } from './ActionSource.ts';

export const logout: ActionSource = {
  answer: ({ signOut }) => {
    signOut();
    return {
      actionSuccess: true,
      actionResponseContext: { type: 'KVLOGIN__LOGOUT_ACTION_RESPONSE' },
    };
  },
};
