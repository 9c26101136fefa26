/*
 * Checks two modules against mocked libraries: captures stay blocked until each `prevent` is
 * matched by an `allow`, and the same kind of answer from the share library can mean success on
 * one system and failure on the other. The share sheet is required inside each case, because it
 * reads the platform once, when its module is evaluated.
 */
import { loadAs } from '@/testing/phoneVariants';
import { screenCapture } from './screenCapture';

const mockShareSingle = jest.fn();
jest.mock('react-native-share', () => ({
  __esModule: true,
  default: { shareSingle: mockShareSingle },
}));

const mockCapture = jest.fn();
jest.mock('expo-screen-capture', () => ({
  preventScreenCaptureAsync: async () => mockCapture('prevent'),
  allowScreenCaptureAsync: async () => mockCapture('allow'),
}));

test('the phone allows captures of the screen only after the last page that prevents them has closed', async () => {
  await screenCapture.prevent();
  await screenCapture.prevent();
  await screenCapture.allow();
  // The count went 1, 2, 1, so one page still prevents captures.
  expect(mockCapture).not.toHaveBeenCalledWith('allow');
  await screenCapture.allow();
  expect(mockCapture).toHaveBeenLastCalledWith('allow');
});

test.each([
  ['android', { success: true, message: 'com.whatsapp' }, true],
  // The library has opened the store instead of the app.
  ['android', { success: true, message: null }, false],
  // On iOS, the answer comes in a list, in which the library finds nothing.
  ['ios', { success: false, message: undefined }, true],
] as const)(
  'on %s, the library’s answer %j counts as shared: %p',
  async (system, answer, isShared) => {
    const { shareSheet } = loadAs(
      system,
      () => require('./shareSheet') as typeof import('./shareSheet'),
    );
    mockShareSingle.mockResolvedValue(answer);
    const content = {
      title: 'Share',
      message: 'Hi',
      url: '',
      social: 'whatsapp',
      whatsAppNumber: '91',
    };
    // Turns a rejection into `false`, so that one expectation covers both outcomes.
    const shared = shareSheet.openSingle(content).then(
      () => true,
      () => false,
    );
    expect(await shared).toBe(isShared);
    expect(mockShareSingle).toHaveBeenLastCalledWith(expect.not.objectContaining({ url: '' }));
  },
);
