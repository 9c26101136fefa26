/*
 * Passes the user's id and properties to the receiver; the properties have no name, so theirs is
 * empty.
 */
import { defineModule } from '../defineModule';
import { receiverOf } from '../received';

const receive = receiverOf('FirebaseAnalytics');

export const firebaseAnalytics = defineModule('FirebaseAnalytics', {
  calls: () => ({
    setUserId: (id) => receive('userId', id),
    setUserProperties: (properties) => receive('userProperties', '', properties),
  }),
});
