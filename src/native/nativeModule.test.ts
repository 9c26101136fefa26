import { nativeModule } from './nativeModule';
import { UnknownToLibrary } from './UnknownToLibrary';

const mockModules: object[] = [];
jest.mock('./platformLookup', () => ({ findNativeModules: () => mockModules }));

const failWith = (error: Error) => ({ getDeviceId: () => Promise.reject(error) });

test.each([
  [
    'if a library has no answer, the next module is called',
    new UnknownToLibrary('no id'),
    'native id',
  ],
  ['if a library fails, the next module is not called', new Error('broken'), 'broken'],
])('%s', async (_, error, expected) => {
  mockModules.splice(0, Infinity, failWith(error), { getDeviceId: async () => 'native id' });
  const answer = nativeModule('DeviceModule').getDeviceId();
  expect(await answer.catch(({ message }: Error) => message)).toBe(expected);
});

test('if no module has an answer, the call fails with the error of the last one', async () => {
  mockModules.splice(0, Infinity, failWith(new UnknownToLibrary('no id')));
  await expect(nativeModule('DeviceModule').getDeviceId()).rejects.toThrow('no id');
});
