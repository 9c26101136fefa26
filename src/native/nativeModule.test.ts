import { nativeModule } from './nativeModule';
import { UnknownToLibrary } from './UnknownToLibrary';

const mockModules: object[] = [];
jest.mock('./platformLookup', () => ({ findNativeModules: () => mockModules }));

const failWith = (error: Error) => ({ getDeviceId: () => Promise.reject(error) });

test.each([
  [
    'the next module is asked where a library has no answer',
    new UnknownToLibrary('no id'),
    'native id',
  ],
  ['a library that fails is not replaced by the next module', new Error('broken'), 'broken'],
])('%s', async (_, error, expected) => {
  mockModules.splice(0, Infinity, failWith(error), { getDeviceId: async () => 'native id' });
  const answer = nativeModule('DeviceModule').getDeviceId();
  expect(await answer.catch(({ message }: Error) => message)).toBe(expected);
});

test('a question that nobody can answer fails with what was missing', async () => {
  mockModules.splice(0, Infinity, failWith(new UnknownToLibrary('no id')));
  await expect(nativeModule('DeviceModule').getDeviceId()).rejects.toThrow('no id');
});
