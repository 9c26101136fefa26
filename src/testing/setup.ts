import 'react-native-gesture-handler/jestSetup';

process.env.EXPO_PUBLIC_ENVIRONMENT = 'local';
// A test run is never idle, so each view is loaded when it is drawn and none ahead of time.
globalThis.requestIdleCallback = () => 0;
// The default of one second is too short on a busy machine. The library's main file would load all
// of React Native, also for tests that draw nothing.
jest.requireActual('@testing-library/react-native/dist/config').configure({
  asyncUtilTimeout: 10_000,
});

jest.mock('@react-native-async-storage/async-storage', () =>
  jest.requireActual('@react-native-async-storage/async-storage/jest/async-storage-mock'),
);
jest.mock('react-native-reanimated', () => jest.requireActual('react-native-reanimated/mock'));
// The original binds gestures to the worklet runtime, which doesn't exist in tests.
jest.mock(
  'react-native-gesture-handler/lib/module/handlers/gestures/installUIRuntimeBindings',
  () => ({ installUIRuntimeBindings: () => undefined }),
);
jest.mock(
  'react-native-safe-area-context',
  () => jest.requireActual('react-native-safe-area-context/jest/mock').default,
);
// The preset's mock can't move the caret.
jest.mock('react-native/Libraries/Components/TextInput/TextInput', () => {
  const input = jest.requireActual('@react-native/jest-preset/jest/mocks/TextInput');
  input.default.prototype.setSelection = jest.fn();
  return input;
});
// The preset's mock returns only zeros as random bytes, and no ids.
jest.mock('expo-crypto', () => jest.requireActual('node:crypto'));
jest.mock('lottie-react-native', () => jest.requireActual('@/testing/lottiePlayer'));
// Each test file gets a new database in memory.
jest.mock('@/db/openSqlite', () => jest.requireActual('@/testing/openNodeSqlite'));
