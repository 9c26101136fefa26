import { phone } from '../phone';
import { overRadio } from './connectivity';

const send = jest.fn<Promise<Response>, Parameters<typeof fetch>>();
const request = overRadio(send);
const { Connectivity } = phone.modules;

beforeEach(async () => {
  jest.useFakeTimers();
  await phone.reset();
  send.mockReset().mockImplementation(async () => new Response('answer'));
});
afterEach(() => jest.useRealTimers());

it('lets nothing through while the phone is offline, and fails in a phone’s words', async () => {
  Connectivity.change({ network: 'offline' });
  await expect(request('http://host/api')).rejects.toThrow('Network request failed');
  expect(send).not.toHaveBeenCalled();
  Connectivity.change({ network: 'wifi' });
  send.mockRejectedValue(new TypeError('Failed to fetch'));
  await expect(request('http://host/api')).rejects.toThrow('Network request failed');
});

it('keeps a request waiting on a slow network until it is given up', async () => {
  Connectivity.change({ isSlow: true });
  const answer = request('http://host/api');
  await jest.advanceTimersByTimeAsync(3999);
  expect(send).not.toHaveBeenCalled();
  await jest.advanceTimersByTimeAsync(1);
  expect(await (await answer).text()).toBe('answer');

  const abandoned = new AbortController();
  send.mockRejectedValue(new Error('aborted'));
  const given = request('http://host/api', { signal: abandoned.signal });
  abandoned.abort();
  await expect(given).rejects.toThrow('aborted');
});
