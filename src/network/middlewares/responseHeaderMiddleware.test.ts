import { store } from '@/app/store';
import { upcalls } from '@/platform/upcalls/upcalls';
import { responseHeadersAction } from './responseHeaderMiddleware';

test('a wallet update in the headers reaches the wallet, but an empty one does not', async () => {
  const update = jest.fn().mockRejectedValue(new Error('no wallet'));
  upcalls.register('updateCLAndSendBalanceFromHeader', update);
  jest.spyOn(console, 'error').mockReturnValueOnce();
  for (const arpc of ['', 'cryptogram']) {
    const action = responseHeadersAction(new Headers({ ARPC: arpc }));
    expect(await Promise.resolve(store.dispatch(action))).toBe(action);
  }
  expect(update.mock.calls).toEqual([['cryptogram']]);

  // If the wallet doesn't reply, the action is passed on after a few seconds.
  jest.useFakeTimers();
  jest.spyOn(console, 'error').mockReturnValueOnce();
  update.mockReturnValueOnce(new Promise(() => undefined));
  const action = responseHeadersAction(new Headers({ ARPC: 'cryptogram' }));
  const passed = store.dispatch(action);
  await jest.advanceTimersByTimeAsync(5_000);
  expect(await Promise.resolve(passed)).toBe(action);
});
