/*
 * Passes the user's id, attributes and errors to the receiver.
 */
import { defineModule } from '../defineModule';
import { receiverOf } from '../received';

const receive = receiverOf('FirebaseCrashlytics');

export const firebaseCrashlytics = defineModule('FirebaseCrashlytics', {
  calls: () => ({
    setUserId: (id) => receive('userId', id),
    setAttributes: (attributes) => receive('attributes', '', attributes),
    // Message and stack are picked by name because an Error's own ones aren't enumerable, and a
    // spread or JSON would lose them.
    recordError: ({ name, message, stack }) => receive('error', name, { message, stack }),
  }),
});
