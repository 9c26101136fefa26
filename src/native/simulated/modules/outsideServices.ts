import type { Attributes } from '@/native/contracts/outsideServices';
import { now } from '@/platform/chance';
import { createSignal, defineModule } from '../defineModule';

/** What an outside service was told, in its own terms. */
export interface ReceivedEvent {
  service: string;
  type: string;
  name: string;
  attributes: Record<string, unknown>;
  /** Epoch milliseconds. */
  time: number;
}

const MOST_EVENTS = 2000;

/** Everything that outside services have received in this run, oldest first. */
export const received: ReceivedEvent[] = [];
export const whenReceived = createSignal<ReceivedEvent>();

/** Gives a service the means to note what it is told. */
function receiverOf(service: string) {
  return async (type: string, name: string, attributes: Record<string, unknown> = {}) => {
    const event = { service, type, name, attributes: { ...attributes }, time: now() };
    received.push(event);
    received.splice(0, received.length - MOST_EVENTS);
    whenReceived.send(event);
  };
}

const receive = receiverOf('VurorovInsight');

export const vurorovInsight = defineModule('VurorovInsight', {
  run: { globalProperties: {} as Attributes },
  calls: (module) => ({
    start: (_token, options) => receive('start', '', options),
    setGlobalProperty: async (key, value) => {
      module.change({ globalProperties: { ...module.state.globalProperties, [key]: value } });
      await receive('globalProperty', key, { value });
    },
    getGlobalProperties: async () => module.state.globalProperties,
    setUserId: (id) => receive('userId', id),
    setUserProperties: (properties) => receive('userProperties', '', properties),
    capture: (name, attributes) => receive('event', name, attributes),
    clear: async (isLogout = false) => {
      module.change({ globalProperties: {} });
      await receive('clear', '', { isLogout });
    },
    recordPush: (message, appState) => receive('push', appState, { message }),
    recordCommunication: (_token, message, state) => receive('communication', state, { message }),
  }),
  secrets: { start: [0], recordCommunication: [0] },
});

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
      start: (_token, settings) => receive('start', '', settings),
      setAppVersion: (version) => receive('appVersion', version),
      trackHeaders: (names) => receive('trackedHeaders', '', { names }),
      shutDown: async () => {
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

const branchSdkReceive = receiverOf('BranchSdk');

export const branchSdk = defineModule('BranchSdk', {
  calls: () => ({
    logEvent: ({ name, ...attributes }) => branchSdkReceive('event', name, attributes),
  }),
});

const firebaseCrashlyticsReceive = receiverOf('FirebaseCrashlytics');

export const firebaseCrashlytics = defineModule('FirebaseCrashlytics', {
  calls: () => ({
    setUserId: (id) => firebaseCrashlyticsReceive('userId', id),
    setAttributes: (attributes) => firebaseCrashlyticsReceive('attributes', '', attributes),
    recordError: ({ name, message, stack }) =>
      firebaseCrashlyticsReceive('error', name, { message, stack }),
  }),
});

const firebaseAnalyticsReceive = receiverOf('FirebaseAnalytics');

export const firebaseAnalytics = defineModule('FirebaseAnalytics', {
  calls: () => ({
    setUserId: (id) => firebaseAnalyticsReceive('userId', id),
    setUserProperties: (properties) => firebaseAnalyticsReceive('userProperties', '', properties),
  }),
});

const moEngageSdkReceive = receiverOf('MoEngage');

export const moEngageSdk = defineModule('MoEngageSdk', {
  calls: () => ({ showInApp: () => moEngageSdkReceive('showInApp', '') }),
});
