/*
 * Tests how the simulated radio treats requests that are offline, failing, slow or aborted, and
 * how its switches decide the data network and the sending of an SMS. The tests share one phone,
 * so each begins with a reset, fake timers and a send that answers again.
 */
import { nativeModule } from '../../nativeModule';
import { phone } from '../phone';
import { connectivityRecord, overRadio, type Radio } from './connectivity';

/**
 * Stands in for the real fetch beneath overRadio, so that the tests see whether a request got
 * through.
 */
const send = jest.fn<Promise<Response>, Parameters<typeof fetch>>();
const request = overRadio(send);
const { Connectivity } = phone.modules;

beforeEach(async () => {
  jest.useFakeTimers();
  await phone.reset();
  send.mockReset().mockImplementation(async () => new Response('answer'));
});
afterEach(() => jest.useRealTimers());

test('the simulated network sends no requests while the phone is offline, and fails with the same message as a phone', async () => {
  Connectivity.change({ network: 'offline' });
  await expect(request('http://host/api')).rejects.toThrow('Network request failed');
  expect(send).not.toHaveBeenCalled();
  Connectivity.change({ network: 'wifi' });
  // The phone is online again, so this failure comes from send; its message still has to turn into
  // that of a phone.
  send.mockRejectedValue(new TypeError('Failed to fetch'));
  await expect(request('http://host/api')).rejects.toThrow('Network request failed');
});

test('the simulated network delays requests on a slow network, unless they are aborted', async () => {
  Connectivity.change({ isSlow: true });
  const answer = request('http://host/api');
  // The delay is 4000 ms: after 3999 nothing has been sent, and one more millisecond lets the
  // request through.
  await jest.advanceTimersByTimeAsync(3999);
  expect(send).not.toHaveBeenCalled();
  await jest.advanceTimersByTimeAsync(1);
  expect(await (await answer).text()).toBe('answer');

  const abandoned = new AbortController();
  send.mockRejectedValue(new Error('aborted'));
  const given = request('http://host/api', { signal: abandoned.signal });
  // The timers aren't advanced from here on, so the request can only settle if the abort ends the
  // wait.
  abandoned.abort();
  await expect(given).rejects.toThrow('aborted');
});

/**
 * The second entry is the expected type of the connectivity record, the third the expected failure
 * reason, which is empty if the SMS is sent.
 */
type Case = [switches: Partial<Radio>, network: string, sms: string];

// Data and SMS fail independently: with network 'offline' an SMS is still sent, while in airplane
// mode a kept wifi gives data but no SMS.
test.each<Case>([
  [{}, 'wifi', ''],
  [{ hasMobileData: false }, 'wifi', ''],
  [{ network: '4g' }, 'cellular', ''],
  [{ network: '4g', hasMobileData: false }, 'none', ''],
  [{ network: 'offline' }, 'none', ''],
  [{ isAirplaneModeOn: true }, 'none', 'RADIO_OFF'],
  [{ isAirplaneModeOn: true, isWifiKept: true }, 'wifi', 'RADIO_OFF'],
  [{ isAirplaneModeOn: true, isWifiKept: true, network: '4g' }, 'none', 'RADIO_OFF'],
])(
  'with %j the data network is %s, and an SMS fails with "%s"',
  async (switches, type, failure) => {
    // Each SIM has its ssid as its number, so the sender '2' below shows that subscriptionID 2
    // chose the second SIM and not simply the first.
    const sims = [1, 2].map((ssid) => ({ name: '', number: `${ssid}`, simSlotIndex: 0, ssid }));
    phone.modules.DeviceModule.change({ sims });
    Connectivity.change(switches);
    expect(connectivityRecord(Connectivity.state).type).toBe(type);
    const sms = { destinationPhoneNumber: '56161', subscriptionID: 2, message: 'KVB 1' };
    const sender = nativeModule('SMSModule');
    expect(await sender.autoSend({ ...sms, verifySentCheck: false })).toMatchObject({
      autoSendSMSStatus: !failure,
      autoSendFailureReason: failure,
    });
    const sent = { from: '2', to: '56161', text: 'KVB 1' };
    // A failed SMS must not be listed as sent either.
    expect(phone.modules.SMSModule.state.sent).toEqual(failure ? [] : [sent]);
  },
);
