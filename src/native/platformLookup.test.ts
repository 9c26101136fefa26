/*
 * Checks that the simulated phone answers for the two SIM card permissions, while another
 * permission still reaches the calls over the library.
 */
import { findNativeModules } from './platformLookup.ts';

jest.mock('./phone/phoneModules', () => ({
  phoneModules: { Permissions: { calls: { check: async () => 'denied' } } },
}));

test('a local build may read its simulated SIM cards, even if the phone itself has not granted the permission', async () => {
  // The calls over a library come first in the result.
  const [permissions] = findNativeModules('Permissions');
  const check = permissions?.check as (name: string) => Promise<string>;
  expect(await check('android.permission.READ_PHONE_STATE')).toBe('granted');
  expect(await check('android.permission.READ_PHONE_NUMBERS')).toBe('granted');
  expect(await check('android.permission.CAMERA')).toBe('denied');
});
