/*
 * Passes analytics calls to the receiver, and keeps the global properties in its own state so that
 * the app can read them back.
 */
import type { Attributes } from '../../contracts/analyticsServices';
import { defineModule } from '../defineModule';
import { receiverOf } from '../received';

const receive = receiverOf('VurorovInsight');

export const vurorovInsight = defineModule('VurorovInsight', {
  run: { globalProperties: {} as Attributes },
  calls: (module) => ({
    start: (_token, options) => receive('start', '', options),
    setGlobalProperty: async (key, value) => {
      // A key that is set again gets the new value and the others stay. The state changes before
      // the receiver is awaited, so the value can be read at once.
      module.change({ globalProperties: { ...module.state.globalProperties, [key]: value } });
      await receive('globalProperty', key, { value });
    },
    getGlobalProperties: async () => module.state.globalProperties,
    setUserId: (id) => receive('userId', id),
    setUserProperties: (properties) => receive('userProperties', '', properties),
    capture: (name, attributes) => receive('event', name, attributes),
    // The global properties are emptied whether or not this is a logout; isLogout is only passed
    // on.
    clear: async (isLogout = false) => {
      module.change({ globalProperties: {} });
      await receive('clear', '', { isLogout });
    },
    recordPush: (message, appState) => receive('push', appState, { message }),
    // The token isn't passed on to the receiver.
    recordCommunication: (_token, message, state) => receive('communication', state, { message }),
  }),
  secrets: { start: [0], recordCommunication: [0] },
});
