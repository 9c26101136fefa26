import { phone } from '@/native/simulated/phone';
import { nativeAnalyticsManager } from './nativeAnalyticsManager';

const error = new Error('no');

test('a start that fails is told to the caller, a profile that fails is only logged', async () => {
  const log = jest.spyOn(console, 'log').mockImplementation(() => undefined);
  phone.reject('VurorovInsight', 'start', error);
  phone.reject('VurorovInsight', 'setUserId', error);

  await expect(nativeAnalyticsManager.init({ token: 't', env: 'E' }, {})).rejects.toBe(error);
  await nativeAnalyticsManager.setInitialProperties('user', {});

  expect(phone.events).toEqual([]);
  expect(log.mock.calls).toEqual([
    ['[Insight] Failed to init Vurorov properties: ', '{"name":"Error","message":"no"}'],
  ]);
});
