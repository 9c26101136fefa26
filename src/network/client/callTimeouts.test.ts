import { DefaultNetworkTimeoutConfig as builtIn } from '@/platform/remoteConfig/defaults/networkSettings';
import { apiCallTimeout, pageFetchTimeout, userStateTimeout } from './callTimeouts';

const off = { ...builtIn, enableTimeouts: false };

test.each([
  ['/page', {}, 15_000],
  ['/page', { exponentialBackoffFactor: 0 }, 15_000],
  ['/page', { exponentialBackoffFactor: 3 }, 120_000],
  ['/page', { noTimeout: true }, undefined],
  ['/homepage', {}, undefined],
  ['/homepage?tab=1', {}, 15_000],
])('the page %s with %j has %p ms', (pageUri, options, timeout) => {
  const args = { payload: { pageUri }, ...options };
  expect(pageFetchTimeout(args, builtIn)).toBe(timeout);
  expect(pageFetchTimeout(args, off)).toBeUndefined();
});

test.each([
  ['ANY', {}, 15_000],
  ['ANY', { noTimeout: true }, undefined],
  ['KVUPI__SEND_MONEY', {}, undefined],
])('the action %s with %j has %p ms', (type, options, timeout) => {
  const args = { payload: { actionRequestContext: { type } }, ...options };
  expect(apiCallTimeout(args, builtIn)).toBe(timeout);
  expect(apiCallTimeout(args, off)).toBeUndefined();
});

test('an encrypted action and the user state have a time-out like others', () => {
  expect(apiCallTimeout({ payload: 'KVUPI__SEND_MONEY' }, builtIn)).toBe(15_000);
  expect([userStateTimeout(builtIn), userStateTimeout(off)]).toEqual([15_000, undefined]);
});
