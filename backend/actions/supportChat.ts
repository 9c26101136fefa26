import type { ActionSource } from '../answers/sources.ts';

/** The chat service has made an id for the user, who comes back with it on any phone. */
export const keepChat: ActionSource = {
  answer: ({ user, params: { restoreId } }) => {
    if (typeof restoreId === 'string') {
      user.records.chatRestoreId = restoreId;
    }
    return { actionSuccess: true };
  },
};
