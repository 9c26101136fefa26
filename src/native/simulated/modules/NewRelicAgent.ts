/*
 * Passes the agent's calls to the receiver until it is shut down. After that they resolve without
 * recording anything, until a restart resets the flag.
 */
import { defineModule } from '../defineModule';
import { receiverOf } from '../received';

const record = receiverOf('NewRelicAgent');

export const newRelicAgent = defineModule('NewRelicAgent', {
  run: { isShutDown: false },
  calls: (module) => {
    const receive: typeof record = async (...event) => {
      if (!module.state.isShutDown) {
        await record(...event);
      }
    };
    return {
      // The token is left out of the record.
      start: (_token, settings) => receive('start', '', settings),
      setAppVersion: (version) => receive('appVersion', version),
      trackHeaders: (names) => receive('trackedHeaders', '', { names }),
      shutDown: async () => {
        // The shutdown is recorded before the flag is set; in the other order, receive would drop
        // it.
        await receive('shutDown', '');
        module.change({ isShutDown: true });
      },
      recordBreadcrumb: (name, attributes) => receive('breadcrumb', name, attributes),
      setAttribute: (name, value) => receive('attribute', name, { value }),
      setUserId: (id) => receive('userId', id),
      recordCustomEvent: receive,
    };
  },
  secrets: { start: [0] },
});
