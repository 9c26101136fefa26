/*
 * The tests open a waiting screen on a simulated phone, move a fake clock forward, and check what
 * the screen asked of the server, which screens are open and what was logged. A fake `fetch` plays
 * the server. It reads `context`, `status`, `delay` and `followUp` when a call arrives or is
 * answered, so a test steers the screen by setting them before it lets time pass. What the screen
 * sent is collected in `statusCalls` and `actions`, and `beforeEach` puts all of this back.
 */
import { act, screen, waitFor } from '@testing-library/react-native';
import '@/app/features';
import { phone } from '@/native/simulated/phone';
import { navigationRef } from '@/navigation/navigationRef';
import { goBack, push, resetNavigationStack } from '@/navigation/navigationService';
import { Routes } from '@/navigation/Routes';
import type { Action } from '@/network/wire/action';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import type { PollingContext, PollingStatusResponse } from '@/network/wire/polling';
import { renderPages } from '@/testing/renderPages';

const statusApi = {
  url: 'api/status',
  method: 'POST',
  postRequestBody: { bindDeviceStatusRequest: { id: 'B1' } },
};
/**
 * The message in the first test fits all three patterns: its sender starts with `VM-`, its text
 * contains `binding`, and the six digits 123456 are the code.
 */
const binding: PollingContext = {
  pollingType: 'DEVICE_BINDING',
  interval: 2000,
  threshold: 20_000,
  clientOtpListenEnabled: true,
  deviceBindingOtpAuthContext: { otpRegex: '\\d{6}', senderIdRegex: '^VM-', smsRegex: 'binding' },
  statusApi,
  action: { type: 'KVUPI__DEVICE_BINDING' },
  fallBackAction: { type: 'KVUPI__DEVICE_BINDING', params: { id: 'B1' } },
};
/**
 * Keeps the polling going. The updated context matters, because after an answer without one the
 * server isn't asked again, as the last test shows.
 */
const unchanged: PollingStatusResponse = {
  success: true,
  hasStateChanged: false,
  actionResponseContext: {
    type: 'UPDATE_POLLING_CONTEXT_RESPONSE',
    updatedPollingContext: { statusApi },
  },
};
const bound: PollingStatusResponse = {
  success: true,
  hasStateChanged: true,
  actionResponseContext: {
    type: 'DEFAULT_ACTION_RESPONSE',
    tracking: { ck: 'DeviceBindingSuccess' },
    action: {
      type: 'KVUPI__AUTO_FETCH_AND_AUTO_LINK',
      params: { updatedLoadingWidgetTitleText: 'Linking your accounts' },
    },
  },
};

/**
 * The polling context of each page that loads from now on. An open screen keeps what it has
 * loaded, so setting this to `{}` after `open` only stops later pages from polling.
 */
let context: PollingContext;
/** The server's answer to status calls, or the HTTP status of its failure. */
let status: PollingStatusResponse | 401 | 500;
/** Milliseconds until a status call is answered. */
let delay: number;
/** The server's answer to the actions that run after the polling. */
let followUp: Promise<Response>;
let statusCalls: unknown[];
let actions: Record<string, unknown>[];

// Tells calls apart by address and then by body. Whatever is neither a status call nor an action
// gets the waiting page.
globalThis.fetch = async (input, init) => {
  const body = JSON.parse((init?.body as string | undefined) ?? '{}');
  if ((input as string).endsWith(statusApi.url)) {
    statusCalls.push(body);
    // This wait runs on the fake clock, so even with a delay of 0 the answer needs a `pass`.
    // `status` is read after it, so a call that is already running gets the newest value.
    await new Promise((resolve) => setTimeout(resolve, delay));
    return answer(status, typeof status === 'number' ? status : 200);
  }
  // Answered apart from the other actions, because the tests compare `actions` as a whole and this
  // call would be an extra entry.
  if (body.actionRequestContext?.type === 'PN_TOKEN_REGISTER') {
    return answer({});
  }
  if (body.actionRequestContext) {
    actions.push(body.actionRequestContext);
    // The body of a `Response` can be read only once, so a resolved `followUp` serves a single
    // action.
    return followUp;
  }
  const data = {
    items: [{ title: { text: 'Verifying your number' }, subTitle: { text: 'Do not switch apps' } }],
    pollingContext: context,
  };
  const slot = { slotType: 'WIDGET', elementId: 'a', widget: { type: 'LOADING_WIDGET', data } };
  return answer({ pageData: { pageTTL: 60_000, hardTTL: 60_000 }, slots: [slot] });
};
const answer = (RESPONSE: unknown, code = 200) =>
  new Response(JSON.stringify({ RESPONSE }), { status: code });

const { ActivityStateModule, AppStateMonitor, Connectivity, DeviceModule, KeepAwake } =
  phone.modules;
/**
 * The asynchronous variant lets promises settle between timers, which a polling needs: its next
 * timer is set only after the last answer has arrived.
 */
const pass = (milliseconds: number) => act(() => jest.advanceTimersByTimeAsync(milliseconds));
const leaveApp = (): void => AppStateMonitor.change({ place: 'background' });
/**
 * Lists the stack from the bottom to the top, error screens by their type and other pages by their
 * address.
 */
const openScreens = () =>
  navigationRef.getRootState()?.routes.map(({ params }) => {
    const { errorScreenType, url } = (params ?? {}) as PageRouteParams;
    return errorScreenType ?? url;
  });
/** Expects that all listeners have stopped and that the display may turn off. */
function expectNothingHeld(): void {
  expect(DeviceModule.state.smsListener).toBeNull();
  expect(ActivityStateModule.state.listeners).toBe(0);
  expect(KeepAwake.state.isActive).toBe(false);
}
const bindingEvents = () =>
  phone.events
    .filter(({ name, service }) => name.startsWith('BINDING_') && service === 'NewRelicAgent')
    .map(({ name }) => name);

beforeEach(async () => {
  // Promise callbacks and these three stay real, so work that needs no time can finish while the
  // clock stands still.
  jest.useFakeTimers({ doNotFake: ['setImmediate', 'nextTick', 'queueMicrotask'] });
  await phone.reset();
  context = binding;
  status = unchanged;
  delay = 0;
  // By default an action is never answered, which holds a test at the moment after the action was
  // sent.
  followUp = new Promise(() => undefined);
  statusCalls = [];
  actions = [];
});
afterEach(() => jest.useRealTimers());

const leadingTo = (action: Action): PollingStatusResponse => ({
  success: true,
  hasStateChanged: true,
  actionResponseContext: { type: 'DEFAULT_ACTION_RESPONSE', action },
});

/** Opens a waiting screen, over the page `below` if there is one. */
async function open(below?: string) {
  await renderPages();
  // A new address each time, so that no two tests ask for the same page.
  const url = `/wait/${Math.random()}`;
  await act(async () => {
    // Without `below`, both calls get the same address. That is the case of the only open screen.
    resetNavigationStack(Routes.Home, { url: below ?? url });
    push(Routes.Home, { url });
  });
  await pass(100);
  await waitFor(() => screen.getByText('Verifying your number'));
}

test('binding a phone sends the received code to the server, and then links the accounts', async () => {
  await open();
  expect(KeepAwake.state.isActive).toBe(true);
  await act(async () =>
    DeviceModule.change({ sms: { senderId: 'VM-KAVORA', text: '123456 is your binding code' } }),
  );
  await pass(2000);
  // The first call went out while the screen opened, before the message came. The second follows
  // 2000 ms later, with the code and its sender merged into the same request object.
  expect(statusCalls).toEqual([
    { bindDeviceStatusRequest: { id: 'B1' } },
    { bindDeviceStatusRequest: { id: 'B1', otp: '123456', senderId: 'VM-KAVORA' } },
  ]);
  // The code is a secret, so it must not appear in any logged event.
  expect(JSON.stringify(phone.events)).not.toContain('123456');

  status = bound;
  await pass(2000);
  expect(screen.getByText('Linking your accounts')).toBeTruthy();
  expect(actions).toEqual([
    {
      type: 'KVUPI__AUTO_FETCH_AND_AUTO_LINK',
      updatedLoadingWidgetTitleText: 'Linking your accounts',
      mode: 'clear',
    },
  ]);
  expect(DeviceModule.state.smsListener).toBeNull();
  expect(ActivityStateModule.state.listeners).toBe(0);

  // The binding is over, so neither these changes nor its 20 s limit, which falls within the next
  // 30 s, may count as a failure any more.
  await act(async () => {
    leaveApp();
    DeviceModule.change({ sims: [] });
  });
  await pass(30_000);
  expect(bindingEvents()).toEqual([]);
  // A lost network still matters, because the linking hasn't been answered yet.
  await act(async () => Connectivity.change({ network: 'offline' }));
  expect(openScreens()).toEqual(['NO_INTERNET']);
});

/**
 * One way for a binding to fail. `happens` is missing where it is enough that time passes, and
 * `event` lacks the prefix `BINDING_`.
 */
interface Mishap {
  what: string;
  happens?: () => void;
  errorScreen: string;
  event: string;
  /** The reason that the server is told. Missing where the phone can't reach the server. */
  tells?: string;
}

/**
 * Shared by two cases, because a failing server shows no error of its own: the user sees the same
 * as with a slow bank, at the time limit.
 */
const outOfTime = {
  errorScreen: 'BINDING_THRESHOLD_REACHED',
  event: 'THRESHOLD_REACHED',
  tells: 'THRESHOLD_REACHED',
};

test.each<Mishap>([
  {
    what: 'the user leaves the app',
    happens: leaveApp,
    errorScreen: 'SWITCHED_APP',
    event: 'APP_BACKGROUNDED',
    tells: 'CLIENT_APP_BACKGROUNDED',
  },
  {
    what: 'no SIM card is left',
    happens: () => DeviceModule.change({ sims: [] }),
    errorScreen: 'NO_SIM',
    event: 'SIM_STATE_CHANGED',
    tells: 'CLIENT_SIM_STATE_TOGGLED',
  },
  {
    what: 'the network is lost',
    happens: () => Connectivity.change({ network: 'offline' }),
    errorScreen: 'NO_INTERNET',
    event: 'NO_INTERNET',
  },
  {
    what: 'airplane mode is turned on, even if Wi-Fi stays on',
    happens: () => Connectivity.change({ isAirplaneModeOn: true, isWifiKept: true }),
    errorScreen: 'AIRPLANE_MODE_ON',
    event: 'AIRPLANE_MODE_ON',
  },
  { what: 'the bank takes too long', ...outOfTime },
  {
    what: 'the server fails',
    // Has to be a function, because `beforeEach` would overwrite a value that was set while the
    // table is built.
    happens: () => {
      status = 500;
    },
    ...outOfTime,
  },
])('a binding fails exactly once when $what', async ({ happens, errorScreen, event, tells }) => {
  context = { ...binding, interval: 300, threshold: 3000 };
  await open();
  await act(async () => happens?.());
  // Further problems must change nothing, nor the answer to the call that is still running.
  delay = 2500;
  // The polling began during `open`, so its limit of 3000 ms falls within this time.
  await pass(3000);
  status = 500;
  await act(async () => {
    leaveApp();
    DeviceModule.change({ sims: [] });
  });
  // Gives a second failure time to show up, were anything still listening or running.
  await pass(3000);
  expect(openScreens()).toEqual([errorScreen]);
  expect(bindingEvents()).toEqual([`BINDING_${event}`]);
  const params = { deviceBindingErrorType: tells };
  // The reason is sent in a nested `params`, while the `id` from the fallback's own parameters
  // moves to the top level.
  expect(actions).toEqual(tells ? [{ type: 'KVUPI__DEVICE_BINDING', params, id: 'B1' }] : []);
  expectNothingHeld();
});

test('the user can try again when the accounts could not be linked', async () => {
  await open();
  status = bound;
  followUp = Promise.resolve(answer({ actionSuccess: false }));
  // Reaches the next status call, which reports the binding and so starts the linking. The second
  // step leaves time for the error screen.
  await pass(2000);
  await pass(1000);
  expect(openScreens()).toEqual(['SOMETHING_WENT_WRONG_RETRY_SIM_SELECT']);
  expectNothingHeld();
});

test.each([
  ['the phone is being bound', () => (status = 401)],
  [
    'the accounts are being linked',
    () => {
      // Here the status call succeeds, and it is the linking that gets the 401.
      status = bound;
      followUp = Promise.resolve(answer({}, 401));
    },
  ],
])('if the session ends while %s, only the login page stays open', async (_, end) => {
  await open();
  context = {};
  end();
  await pass(2100);
  await pass(1000);
  // The end of a session is not a failed binding, so no binding event may be logged.
  expect([openScreens(), bindingEvents()]).toEqual([['/login'], []]);
  expectNothingHeld();
});

const next: Action = { type: 'NAVIGATION', url: '/next' };

const application: PollingContext = { pollingType: 'CBC_LEAD_END_STATUS' };
const call: Action = { type: 'KVUPI__TXN_STATUS' };

// The columns are the title, the polling context, the answer to the later status calls, and the
// page underneath.
test.each<[string, PollingContext, PollingStatusResponse | 500, string | undefined]>([
  ['the next page', application, leadingTo(next), '/below'],
  ['the next page from the only open screen', application, leadingTo(next), undefined],
  ['its fallback page', { fallBackAction: next }, 500, '/below'],
  ['a page that the server names for the fallback', { fallBackAction: call }, 500, '/below'],
])('a waiting screen closes after it has opened %s', async (_, how, answered, below) => {
  // There is no `threshold`, so after a 500 the fallback has to follow the failure itself and
  // can't wait for a time limit.
  context = { interval: 1000, statusApi, ...how };
  followUp = Promise.resolve(
    answer({ actionSuccess: true, actionResponseContext: leadingTo(next).actionResponseContext }),
  );
  await open(below);
  context = {};
  status = answered;
  await pass(2100);
  await pass(1000);
  // The home tab has no address of its own.
  expect(openScreens()).toEqual([below, '/next']);
  // Going back proves that the waiting screen was taken off the stack and not just covered by the
  // next page.
  await act(async () => goBack());
  expect(openScreens()).toEqual([below]);
});

test('closing the screen ends a binding without an error', async () => {
  await open();
  expect(DeviceModule.state.smsListener).not.toBeNull();
  await act(async () => resetNavigationStack(Routes.ErrorScreen, { url: '/elsewhere' }));
  // The old screen is unmounted at the end of the transition.
  await pass(1000);
  // Longer than the limit of 20 s, so a timer that outlived the screen would show up as an error
  // or an action.
  await pass(30_000);
  expect([openScreens(), bindingEvents(), actions]).toEqual([['/elsewhere'], [], []]);
  expectNothingHeld();
});

test.each([
  ['an answer without a context', { ...unchanged, actionResponseContext: undefined }],
  ['a damaged answer', { ...unchanged, actionResponseContext: { type: 'ODD' } }],
])(
  'after %s the server isn’t asked again, and the fallback runs at the time limit',
  async (_, answered) => {
    const complaint = jest.spyOn(console, 'error').mockImplementation();
    context = { ...binding, action: undefined, pollingType: 'TRANSACTION' };
    status = answered as PollingStatusResponse;
    await open();
    // Still before the limit of 20 s, though more than nine intervals of 2 s have passed. The
    // single status call is the one from `open`.
    await pass(19_000);
    expect([statusCalls.length, actions.length]).toEqual([1, 0]);
    await pass(2000);
    // With this polling type the reason is named `reason`, where a binding sends
    // `deviceBindingErrorType`.
    expect(actions).toEqual([
      { type: 'KVUPI__DEVICE_BINDING', id: 'B1', params: { reason: 'THRESHOLD_REACHED' } },
    ]);
    complaint.mockRestore();
  },
);
