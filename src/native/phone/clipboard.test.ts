/*
 * Checks on which system versions a copy is followed by the app's own toast, with the clipboard
 * and the toast replaced by mocks.
 */
import { loadAs } from '@/testing/phoneVariants';

const mockCopy = jest.fn(async () => true);
jest.mock('expo-clipboard', () => ({ setStringAsync: mockCopy }));
const mockShow = jest.fn();
jest.mock('react-native/Libraries/Components/ToastAndroid/ToastAndroid', () => ({
  __esModule: true,
  default: { show: mockShow },
}));

test.each([
  ['android', 32, true, 1],
  ['android', 32, false, 0],
  // From this version on, the system itself confirms a copy.
  ['android', 33, true, 0],
  ['ios', '26.0', true, 0],
] as const)(
  'on %s %s, a copy with the toast option %p shows %i toasts',
  async (system, version, toast, times) => {
    // The rows share this mock, and each expected count is for one copy.
    mockShow.mockClear();
    const { clipboardModule } = loadAs(system, () => {
      const { Platform } = require('react-native') as typeof import('react-native');
      // Has to come before the require below, because the clipboard module compares the version
      // once, while it loads.
      Object.defineProperty(Platform, 'Version', { value: version, configurable: true });
      return require('./clipboard') as typeof import('./clipboard');
    });
    await clipboardModule.copyToClipboard('asha@upi', toast);
    expect(mockCopy).toHaveBeenLastCalledWith('asha@upi');
    expect(mockShow).toHaveBeenCalledTimes(times);
  },
);
