import type { Attributes } from '@/native/contracts/outsideServices';
import { now } from '@/platform/chance';
import { createSignal } from '../../signal';
import { defineModule } from '../defineModule';

/** An event or another call that an outside service has received. */
interface ReceivedEvent {
  service: string;
  type: string;
  name: string;
  attributes: Record<string, unknown>;
  /** Epoch milliseconds. */
  time: number;
}

const MOST_EVENTS = 2000;

/** Everything that outside services have received since the app was started, oldest first. */
export const received: ReceivedEvent[] = [];
export const whenReceived = createSignal<ReceivedEvent>();

/** Returns a function that records what this service receives. */
function receiverOf(service: string) {
  return async (type: string, name: string, attributes: Record<string, unknown> = {}) => {
    const event = { service, type, name, attributes: { ...attributes }, time: now() };
    received.push(event);
    received.splice(0, received.length - MOST_EVENTS);
    whenReceived.send(event);
  };
}

const toInsight = receiverOf('VurorovInsight');

export const vurorovInsight = defineModule('VurorovInsight', {
  run: { globalProperties: {} as Attributes },
  calls: (module) => ({
    start: (_token, options) => toInsight('start', '', options),
    setGlobalProperty: async (key, value) => {
      module.change({ globalProperties: { ...module.state.globalProperties, [key]: value } });
      await toInsight('globalProperty', key, { value });
    },
    getGlobalProperties: async () => module.state.globalProperties,
    setUserId: (id) => toInsight('userId', id),
    setUserProperties: (properties) => toInsight('userProperties', '', properties),
    capture: (name, attributes) => toInsight('event', name, attributes),
    clear: async (isLogout) => {
      module.change({ globalProperties: {} });
      await toInsight('clear', '', { isLogout });
    },
    recordPush: (message, appState) => toInsight('push', appState, { message }),
    recordCommunication: (_token, message, state) => toInsight('communication', state, { message }),
  }),
  secrets: { start: [0], recordCommunication: [0] },
});

const toAgent = receiverOf('NewRelicAgent');

export const newRelicAgent = defineModule('NewRelicAgent', {
  run: { isShutDown: false },
  calls: (module) => {
    const receive: typeof toAgent = async (...event) => {
      if (!module.state.isShutDown) {
        await toAgent(...event);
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

const toBranch = receiverOf('BranchSdk');

/** The service's possible answers about the link by which the app was installed. */
const referrals = {
  NOBODY: {},
  FRIEND: {
    '+is_first_session': true,
    '+clicked_branch_link': true,
    '~referring_link': 'https://kavora.links.example/friend',
    '~campaign': 'friends',
    '~feature': 'referral',
    '~channel': 'chat',
  },
  /** The user has received the link, but has found the app in the store. */
  UNCLICKED: {
    '+is_first_session': true,
    '+clicked_branch_link': false,
    '~referring_link': 'https://kavora.links.example/friend',
  },
} satisfies Record<string, Attributes>;

export const branchSdk = defineModule('BranchSdk', {
  kept: { installedBy: 'NOBODY' as keyof typeof referrals },
  calls: (module) => ({
    logEvent: ({ name, ...attributes }) => toBranch('event', name, attributes),
    getFirstReferringParams: async () => referrals[module.state.installedBy],
  }),
});

const toCrashlytics = receiverOf('FirebaseCrashlytics');

export const firebaseCrashlytics = defineModule('FirebaseCrashlytics', {
  calls: () => ({
    setUserId: (id) => toCrashlytics('userId', id),
    setAttributes: (attributes) => toCrashlytics('attributes', '', attributes),
    recordError: ({ name, message, stack }) => toCrashlytics('error', name, { message, stack }),
  }),
});

const toAnalytics = receiverOf('FirebaseAnalytics');

export const firebaseAnalytics = defineModule('FirebaseAnalytics', {
  calls: () => ({
    setUserId: (id) => toAnalytics('userId', id),
    setUserProperties: (properties) => toAnalytics('userProperties', '', properties),
  }),
});

const toMoEngage = receiverOf('MoEngage');

export const moEngageSdk = defineModule('MoEngageSdk', {
  calls: () => ({
    start: () => toMoEngage('start', ''),
    registerForPush: () => toMoEngage('registerForPush', ''),
    setUserId: (id) => toMoEngage('userId', id),
    setUserAttribute: (name, value) => toMoEngage('userAttribute', name, { value }),
    tellPushPermission: (isGranted) => toMoEngage('pushPermission', '', { isGranted }),
    passPushToken: () => toMoEngage('pushToken', ''),
    passPush: (data) => toMoEngage('push', '', data),
    track: (name, attributes) => toMoEngage('event', name, attributes),
    logOut: () => toMoEngage('logout', ''),
    showInApp: () => toMoEngage('showInApp', ''),
  }),
  secrets: { start: [0], passPushToken: [0] },
});
