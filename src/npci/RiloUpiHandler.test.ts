/*
 * Runs `RiloUpiHandler` against the simulated phone and checks both what its calls return and
 * which events they report. The library's answers are the simulation's own unless `phone.answer`
 * sets one before the call. The phone's events and call log are shared by the tests and reset
 * before each, so the exact comparisons cover the calls of one test. The platform cases load a
 * handler and a phone of their own.
 */
import '@/app/store';
import { phone } from '@/native/simulated/phone';
import { NoAnswer } from '@/platform/async';
import { loadAs } from '@/testing/phoneVariants';
import { RiloUpiHandler } from './RiloUpiHandler';

const wallet = ['9', 'device', 'account'] as const;
/**
 * Puts the service, type and lite event type into one leading text, so that a test can drop them
 * by position.
 */
const reported = () =>
  phone.events.map(({ service, type, name, attributes: { liteEventType, status, detail } }) => [
    [service, type, liteEventType].join(),
    name,
    status,
    detail,
  ]);

beforeEach(() => phone.reset());

// Only the exact text `false` gives a false flag: `FALSE` and the empty text both become true.
// `isBound` depends on the status alone.
test.each<[string, string, boolean, unknown]>([
  ['BOUND', 'false', true, false],
  ['BOUND', 'FALSE', true, true],
  ['NO_BIND', '', false, true],
])(
  'with the status %p and syncRequired %p the wallet is bound: %p',
  async (status, text, isBound, syncRequired) => {
    const answer = JSON.stringify({ status, syncRequired: text });
    phone.answer('RiloUpiHandlerModule', 'isUPILiteBound', answer);
    const detail = { status, syncRequired, isBound };
    expect(await RiloUpiHandler.isUPILiteBound(...wallet)).toEqual(detail);
    const event = ['UPI_LITE_LITE_BOUND', isBound ? 'SUCCESS' : 'FAIL'];
    expect(reported()).toEqual([
      ['NewRelicAgent,UPI_LITE,CL', ...event, `isUPILiteBound: ${JSON.stringify(detail)}`],
    ]);
  },
);

test('there is no wallet if the library’s answers can’t be read', async () => {
  const calls = ['isUPILiteBound', 'registerUPILiteOnboarding', 'getUPILiteBalance'] as const;
  calls.forEach((call) => phone.answer('RiloUpiHandlerModule', call, 'no JSON'));
  expect([
    await RiloUpiHandler.isUPILiteBound(...wallet),
    await RiloUpiHandler.registerUPILiteOnboarding(...wallet, '<keys/>'),
    await RiloUpiHandler.getUPILiteBalance(...wallet),
  ]).toEqual([{ isBound: false, status: 'NO_BIND', syncRequired: false }, false, undefined]);
  // Each failed parse is caught and reported, so the caller gets a fallback value instead of an
  // exception.
  expect(reported().map(([, , status]) => status)).toEqual(['FAIL', 'FAIL', 'FAIL']);
});

test('rotating the token reuses a pending initial challenge, which a second challenge would invalidate', async () => {
  // The first call registers its pending promise before it returns, so the second finds it under
  // `initial` and yields the very same object.
  const [initial, rotating] = await Promise.all([
    RiloUpiHandler.getChallengeFromCL('initial'),
    RiloUpiHandler.getChallengeFromCL('rotate'),
  ]);
  expect(initial?.challengeType).toBe('initial');
  expect(rotating).toBe(initial);
});

test('a wallet is created, read and removed', async () => {
  const payload = '<keys/>';
  expect(await RiloUpiHandler.isUPILiteSupported()).toBe(true);
  expect(await RiloUpiHandler.registerUPILiteOnboarding(...wallet, payload)).toBe(true);
  expect(await RiloUpiHandler.registerUPILiteState(...wallet, 'foreign')).toBe(false);
  expect(await RiloUpiHandler.getUPILiteBalance(...wallet)).toBe('0');
  expect(await RiloUpiHandler.deregisterUPILite(...wallet)).toBe(true);
  expect(reported().map(([, ...event]) => event)).toEqual([
    ['UPI_LITE_LITE_SUPPORTED', 'SUCCESS', 'isUPILiteSupported: true'],
    ['UPI_LITE_REGISTER', 'SUCCESS', undefined],
    ['UPI_LITE_SYNC', 'FAIL', 'registerUPILiteState: CL result: false'],
    ['UPI_LITE_GET_BALANCE', 'SUCCESS', 'Balance: 0'],
    ['UPI_LITE_DEREGISTER', 'SUCCESS', undefined],
  ]);
  // The payload given at onboarding must reach neither the reported events nor the call log.
  expect(JSON.stringify([phone.events, phone.callLog])).not.toContain(payload);
});

test('the binding SMS is sent from the chosen SIM', async () => {
  const send = (subscription: number) =>
    RiloUpiHandler.triggerSMSWithCallback('567', subscription, 'BIND', true);
  expect(await send(1)).toEqual({
    autoSendSMSStatus: true,
    autoSendSMSInboxReadStatus: true,
    autoSendFailureReason: '',
  });
  expect(await send(7)).toMatchObject({ autoSendSMSStatus: false });

  // The call must fail if the phone never answers.
  jest.useFakeTimers();
  // This promise never settles, so only the time limit can end the call. Its timer starts within
  // `send`, which is why the fake timers are switched on first.
  phone.answer('SMSModule', 'autoSend', new Promise<never>(() => undefined));
  // The expectation is attached before the clock moves, so the rejection already has a handler
  // when it comes.
  const silent = expect(send(1)).rejects.toThrow(NoAnswer);
  await jest.advanceTimersByTimeAsync(60_000);
  await silent;
  jest.useRealTimers();
});

test.each([
  ['android', 'getCredentialInSameTask', false],
  ['ios', 'getCredential', true],
] as const)(
  'on %s the PIN page opens by %s, and an SMS is sent without a chosen SIM: %p',
  async (system, call, canSend) => {
    // The handler chooses its PIN call while its module is evaluated, so each platform needs its
    // own load. The phone must come from that same load to show the handler's calls.
    const { RiloUpiHandler: handler, phone: its } = loadAs(system, () => ({
      ...(require('./RiloUpiHandler') as typeof import('./RiloUpiHandler')),
      ...(require('@/native/simulated/phone') as typeof import('@/native/simulated/phone')),
    }));
    await handler.getCLCredentials({ token: 'secret' });
    expect(its.calls('RiloUpiHandlerModule')).toMatchObject([{ call, args: ['•••'] }]);
    const sent = await handler.triggerSMSWithCallback('567', 0, 'BIND', true);
    expect(sent.autoSendSMSStatus).toBe(canSend);
  },
);
