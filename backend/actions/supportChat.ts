import type { ActionSource } from '../answers/sources.ts';

/**
 * Saves the id that the chat service has given the user, so that any of the user's phones can
 * restore the conversation.
 */
export const saveSupportChat: ActionSource = {
  answer: ({ user, params: { restoreId } }) => {
    if (typeof restoreId === 'string') {
      user.records.chatRestoreId = restoreId;
    }
    return { actionSuccess: true };
  },
};
