/*
 * Checks where a document is written on each system and how it is copied to the shared downloads,
 * with the file library and the permission request replaced by mocks. The tests compare the
 * arguments that these mocks record. loadOn sets the version before it requires the module,
 * because the module compares it once, while it loads.
 */
import { loadAs } from '@/testing/phoneVariants';

const mockWrite = jest.fn(async (..._args: unknown[]) => 4);
const mockCopy = jest.fn((..._args: unknown[]): Promise<string> => Promise.resolve('content://1'));
const mockRequest = jest.fn(async (..._args: unknown[]) => 'granted');
jest.mock('react-native-permissions', () => ({ request: mockRequest }));
jest.mock('react-native-blob-util', () => ({
  __esModule: true,
  default: {
    fs: { dirs: { DownloadDir: '/app/Download', DocumentDir: '/Documents' }, writeFile: mockWrite },
    MediaCollection: { copyToMediaStore: mockCopy },
  },
}));

function loadOn(system: 'android' | 'ios', version = 36) {
  return loadAs(system, () => {
    const { Platform } = require('react-native') as typeof import('react-native');
    Object.defineProperty(Platform, 'Version', { value: version, configurable: true });
    return require('./documents') as typeof import('./documents');
  });
}

test.each([
  ['android', '/app/Download/May.pdf'],
  ['ios', '/Documents/May.pdf'],
] as const)('on %s, a document is written to %s', async (system, path) => {
  expect(await loadOn(system).documents.write('May.pdf', 'JVBERg==')).toBe(path);
  expect(mockWrite).toHaveBeenLastCalledWith(path, 'JVBERg==', 'base64');
});

// The two versions lie on both sides of the limit: 28 is below 29, so it asks and puts a slash
// before the folder, while 29 does neither.
test.each([
  ['needs no permission', 29, 0, 'Kavora/Transactions'],
  ['asks for the permission', 28, 1, '/Kavora/Transactions'],
])('a copy to the downloads %s on Android API %i', async (_, version, times, parentFolder) => {
  mockRequest.mockClear();
  const { documents } = loadOn('android', version);
  await documents.copyToDownloads(
    '/app/Download/May.pdf',
    'Kavora/Transactions',
    'application/pdf',
  );
  expect(mockRequest).toHaveBeenCalledTimes(times);
  expect(mockCopy).toHaveBeenLastCalledWith(
    { name: 'May.pdf', parentFolder, mimeType: 'application/pdf' },
    'Download',
    '/app/Download/May.pdf',
  );
});

test('a copy fails if the library never answers', async () => {
  jest.useFakeTimers();
  mockCopy.mockReturnValueOnce(new Promise(() => undefined));
  const copy = loadOn('android').documents.copyToDownloads('/a.pdf', 'Kavora', 'application/pdf');
  // The expectation is attached before the time moves on, so the rejection already has a handler
  // when it happens.
  const failure = expect(copy).rejects.toThrow('No answer');
  // Exactly the module's limit for a write, 20,000 ms.
  await jest.advanceTimersByTimeAsync(20_000);
  await failure;
});
