import { act, screen, userEvent, waitFor } from '@testing-library/react-native';
import { store } from '@/app/store';
import { APP_LINK_EVENT, QUICK_ACTION_EVENT } from '@/native/contracts/appEntries';
import { BIOMETRIC_REINIT_EVENT } from '@/native/contracts/appState';
import { NOTIFICATION_OPENED_EVENT, NOTIFICATION_PRESSED_EVENT } from '@/native/contracts/push';
import { phone } from '@/native/simulated/phone';
import { goBack, push } from '@/navigation/navigationService';
import { Routes } from '@/navigation/Routes';
import { updateAppLaunchState, updateLandingPageContext } from '@/session/AuthSlice';
import { updateSession } from '@/session/session';
import { asked, allowPhoneAccess, launchApp, openPages, settle } from '@/testing/launchApp';

const link = 'kavora://app/demo/one';
const payment = 'upi://pay?pa=meera@kavora&am=20';
const userStateCalls = () => asked.filter((path) => path === '/1/user/state').length;
const open = (url: string) => act(async () => push(Routes.Home, { url }));

let close: () => Promise<void>;
beforeEach(async () => {
  await phone.reset();
  allowPhoneAccess(true);
});
afterEach(() => close());

async function enter(raise: () => void) {
  await act(async () => raise());
  await settle();
}

test('the sign-in page opens before the server asks for it, and is fetched once', async () => {
  close = await launchApp('NOBODY');
  expect(userStateCalls()).toBe(1);
  expect(asked.filter((path) => path.endsWith('/page/fetch'))).toHaveLength(1);
});

test.each<[string, () => void]>([
  ['a link', () => phone.raise('AppLinks', APP_LINK_EVENT, { url: link })],
  [
    'a notification of a push',
    () => phone.raise('FirebaseMessaging', NOTIFICATION_OPENED_EVENT, { data: { url: link } }),
  ],
  [
    'a notification of the app',
    () =>
      phone.raise('LocalNotifications', NOTIFICATION_PRESSED_EVENT, {
        notification: { data: { url: link } },
      }),
  ],
  [
    'a shortcut',
    () =>
      phone.raise('ReactAppShortcuts', QUICK_ACTION_EVENT, {
        type: 'QR_SCAN',
        userInfo: { url: link },
      }),
  ],
])('%s opens its page in the running app, which keeps the others', async (_, raise) => {
  close = await launchApp('ACTIVE');
  await enter(raise);
  expect(openPages()).toEqual(['bottomTab', '/demo/one']);
  expect(userStateCalls()).toBe(1);
  expect(store.getState().Auth.appEntryMeta).toBeUndefined();
});

test('a second payment takes the place of the first', async () => {
  close = await launchApp('ACTIVE');
  await open('/a');
  for (const uri of [payment, `${payment}0`]) {
    await enter(() => phone.raise('AppLinks', APP_LINK_EVENT, { url: uri }));
    expect(openPages()).toEqual(['/txn/amt/v3']);
  }
});

test('a payment of the partner’s cards leaves the tabs below it', async () => {
  close = await launchApp('ACTIVE');
  await enter(() => phone.raise('AppLinks', APP_LINK_EVENT, { url: `${payment}&usw-pc=KVRA` }));
  expect(openPages()).toEqual(['bottomTab', '/txn/amt']);
  await enter(goBack);
  expect(screen.getByText('Rewards')).toBeTruthy();
});

test.each([
  ['answer to', link, ['bottomTab', '/demo/two']],
  ['failure of', 'kavora://app/fails', ['bottomTab', '/demo/two']],
])('a late %s an older link opens nothing over the newer one', async (_, older, pages) => {
  close = await launchApp('ACTIVE');
  const { fetch } = globalThis;
  globalThis.fetch = async (input, init) => {
    if ((init?.body as string | undefined)?.includes(older)) {
      await new Promise((resolve) => setTimeout(resolve, 400));
      if (older !== link) {
        return new Response('{}', { status: 500 });
      }
    }
    return fetch(input, init);
  };
  for (const url of [older, 'kavora://app/demo/two']) {
    await enter(() => phone.raise('AppLinks', APP_LINK_EVENT, { url }));
  }
  expect(openPages()).toEqual(pages);
  await act(async () => new Promise((resolve) => setTimeout(resolve, 500)));
  expect(openPages()).toEqual(pages);
});

test('a link leads nobody past the login page', async () => {
  close = await launchApp('NOBODY');
  await enter(() => phone.raise('AppLinks', APP_LINK_EVENT, { url: link }));
  expect(openPages()).toEqual(['/login']);
});

test.each([
  ['launch', link, ['bottomTab'], ['bottomTab', '/demo/one']],
  ['payment', payment, ['/txn/amt/v3'], ['/txn/amt/v3']],
])('permissions that come late let the %s go on', async (_, opening, first, last) => {
  allowPhoneAccess(false);
  phone.modules.AppLinks.change({ opening });
  close = await launchApp('ACTIVE');
  expect(openPages()).toEqual([...first, 'error/permissionMissing']);
  allowPhoneAccess(true);
  await enter(() => phone.modules.AppStateMonitor.change({ place: 'background' }));
  await enter(() => phone.modules.AppStateMonitor.change({ place: 'active' }));
  expect(openPages()).toEqual(last);
});

test('a launch that began offline goes on with the network', async () => {
  phone.modules.Connectivity.change({ network: 'offline' });
  phone.modules.AppLinks.change({ opening: link });
  close = await launchApp('ACTIVE');
  expect(openPages()).toEqual(['bottomTab', '/errorScreen']);
  await enter(() => phone.modules.Connectivity.change({ network: 'wifi' }));
  await settle();
  expect(openPages()).toEqual(['bottomTab', '/demo/one']);
});

test('what the user has begun is not covered by a late landing page', async () => {
  close = await launchApp('ACTIVE');
  await open('/a');
  const landing = { action: { type: 'NAVIGATION', url: '/b' } };
  await act(async () => {
    store.dispatch(updateAppLaunchState('DIRTY'));
    await store.dispatch(updateLandingPageContext(landing));
  });
  expect(openPages()).toEqual(['bottomTab', '/a']);
  expect(phone.events.some(({ name }) => name === 'APP_LAUNCH_DIRTY')).toBe(true);
  await act(async () => store.dispatch(updateLandingPageContext({ ...landing })));
  expect(openPages()).toEqual(['bottomTab', '/a', '/b']);
});

test('the app PIN is set, and opens the page that was asked for', async () => {
  phone.modules.DeviceModule.change({ hasBiometrics: false });
  phone.modules.AppLinks.change({ opening: link });
  close = await launchApp('ACTIVE');
  expect(openPages()).toEqual(['/setMPIN']);
  await typePin('1234');
  expect(openPages()).toEqual(['/setMPIN', '/confirmMPIN']);
  await typePin('1234');
  expect(openPages()).toEqual(['bottomTab/UPI', '/demo/one']);
});

test.each([
  ['their UPI ends', undefined, 1],
  ['somebody else signs in', 'other', 0],
])('the server is asked where a user goes on when %s', async (_, accountId, calls) => {
  close = await launchApp('ACTIVE');
  const session = { ...store.getState().Auth.SESSION, isUPISessionActive: false };
  await act(() => store.dispatch(updateSession(accountId ? { ...session, accountId } : session)));
  await settle();
  expect(userStateCalls()).toBe(calls);
});

test('time that passes does not unlock the app', async () => {
  phone.modules.DeviceModule.change({ hasBiometrics: false });
  close = await launchApp('ACTIVE');
  await enter(() => phone.raise('ActivityStateModule', BIOMETRIC_REINIT_EVENT));
  expect(openPages()).toEqual(['/setMPIN']);
});

async function typePin(pin: string) {
  const field = await waitFor(() => screen.getByLabelText('App PIN digits'));
  await userEvent.type(field, pin);
  await userEvent.press(screen.getByText('Continue'));
  await settle();
}
