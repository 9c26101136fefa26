import {
  MESSAGE_EVENT,
  NOTIFICATION_OPENED_EVENT,
  NOTIFICATION_PRESSED_EVENT,
} from '../contracts/push';

let mockIsConfigured = true;
let mockInitial: unknown;
let mockOpen: (message: unknown) => void;
jest.mock('@react-native-firebase/messaging', () => ({
  getMessaging: () => {
    if (!mockIsConfigured) {
      throw new Error("No Firebase App '[DEFAULT]' has been created");
    }
    return { getInitialNotification: async () => mockInitial };
  },
  getToken: async () => 'token',
  onMessage: () => () => undefined,
  onNotificationOpenedApp: (_: unknown, listener: typeof mockOpen) => {
    mockOpen = listener;
    return () => undefined;
  },
}));

let mockInFront: (event: unknown) => void;
let mockBehind: (event: unknown) => Promise<void>;
jest.mock('react-native-notify-kit', () => ({
  __esModule: true,
  EventType: { PRESS: 1, DELIVERED: 3 },
  default: {
    onForegroundEvent: (listener: typeof mockInFront) => {
      mockInFront = listener;
    },
    onBackgroundEvent: (listener: typeof mockBehind) => {
      mockBehind = listener;
    },
    getInitialNotification: async () => mockInitial,
  },
}));

const mockStored = new Map<string, string>();
jest.mock('@/platform/storage/keyValueStore', () => ({
  keyValueStore: {
    get: async (key: string) => mockStored.get(key) ?? null,
    set: async (key: string, text: string) => mockStored.set(key, text),
  },
}));

const data = { url: '/demo/two' };

/** Loads the module as in a process that has just started. */
function load() {
  let loaded: typeof import('./push') | undefined;
  jest.isolateModules(() => {
    loaded = require('./push');
  });
  return loaded!;
}

beforeEach(() => {
  mockIsConfigured = true;
  mockInitial = null;
});

test('without the service’s configuration file, calls fail and listeners hear nothing', async () => {
  mockIsConfigured = false;
  const { firebaseMessaging, listenToMessaging } = load();
  await expect(firebaseMessaging.getToken()).rejects.toThrow('No Firebase App');
  await expect(firebaseMessaging.handleInBackground(async () => undefined)).rejects.toThrow();
  expect(() => listenToMessaging(MESSAGE_EVENT, () => undefined)()).not.toThrow();
});

test('the message whose notification has started the app is reported once', async () => {
  const { firebaseMessaging, listenToMessaging } = load();
  const heard = jest.fn();
  listenToMessaging(NOTIFICATION_OPENED_EVENT, heard);
  mockInitial = { messageId: '1', data: { ...data, aps: {} } };
  mockOpen(mockInitial);
  expect(await firebaseMessaging.getInitialNotification()).toEqual({ messageId: '1', data });
  mockOpen(mockInitial);
  expect(heard).not.toHaveBeenCalled();
  mockOpen({ messageId: '2', data });
  expect(heard).toHaveBeenCalledTimes(1);
});

test('a tap on a notification is reported once, whether the app is in front, in the background or not running', async () => {
  const { localNotifications, listenToPresses } = load();
  const heard = jest.fn();
  listenToPresses(NOTIFICATION_PRESSED_EVENT, heard);
  const event = (id: string, type = 1) => ({ type, detail: { notification: { id, data } } });

  mockInitial = { notification: { id: 'ended', data }, pressAction: { id: 'default' } };
  await mockBehind(event('ended'));
  expect(await localNotifications.getInitialNotification()).toMatchObject({ data });
  await mockBehind(event('ended'));
  expect(heard).not.toHaveBeenCalled();

  mockInFront(event('in front', 3));
  mockInFront(event('in front'));
  await mockBehind(event('behind'));
  expect(heard.mock.calls).toMatchObject([
    [{ notification: { data } }],
    [{ notification: { data } }],
  ]);
});

test('a notification that has started an earlier process is not reported again', async () => {
  mockInitial = { notification: { id: 'yesterday', data } };
  expect(await load().localNotifications.getInitialNotification()).toBeNull();
  mockInitial = { messageId: 'yesterday', data };
  expect(await load().firebaseMessaging.getInitialNotification()).toMatchObject({ data });
  expect(await load().firebaseMessaging.getInitialNotification()).toBeNull();
});
