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

async function actAndSettle(raise: () => void) {
  await act(async () => raise());
  await settle();
}

test('the login page opens before the server’s answer names it, and is fetched only once', async () => {
  close = await launchApp('NOBODY');
  expect(userStateCalls()).toBe(1);
  expect(asked.filter((path) => path.endsWith('/page/fetch'))).toHaveLength(1);
});

test.each<[string, () => void]>([
  ['a link', () => phone.raise('AppLinks', APP_LINK_EVENT, { url: link })],
  [
    'the notification of a pushed message',
    () => phone.raise('FirebaseMessaging', NOTIFICATION_OPENED_EVENT, { data: { url: link } }),
  ],
  [
    'a notification that the app has shown',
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
])('%s opens its page over the pages of the running app', async (_, raise) => {
  close = await launchApp('ACTIVE');
  await actAndSettle(raise);
  expect(openPages()).toEqual(['bottomTab', '/demo/one']);
  expect(userStateCalls()).toBe(1);
  expect(store.getState().Auth.appEntryMeta).toBeUndefined();
});

test('a second payment from another app replaces the first one', async () => {
  close = await launchApp('ACTIVE');
  await open('/a');
  for (const uri of [payment, `${payment}0`]) {
    await actAndSettle(() => phone.raise('AppLinks', APP_LINK_EVENT, { url: uri }));
    expect(openPages()).toEqual(['/txn/amt/v3']);
  }
});

test('a payment of the partner’s cards opens over the tabs', async () => {
  close = await launchApp('ACTIVE');
  await actAndSettle(() =>
    phone.raise('AppLinks', APP_LINK_EVENT, { url: `${payment}&usw-pc=KVRA` }),
  );
  expect(openPages()).toEqual(['bottomTab', '/txn/amt']);
  await actAndSettle(goBack);
  expect(screen.getByText('Rewards')).toBeTruthy();
});

test.each([
  ['answer', link, ['bottomTab', '/demo/two']],
  ['failure', 'kavora://app/fails', ['bottomTab', '/demo/two']],
])(
  'a late %s for an older link doesn’t cover the page of a newer link',
  async (_, older, pages) => {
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
      await actAndSettle(() => phone.raise('AppLinks', APP_LINK_EVENT, { url }));
    }
    expect(openPages()).toEqual(pages);
    await act(async () => new Promise((resolve) => setTimeout(resolve, 500)));
    expect(openPages()).toEqual(pages);
  },
);

test('a link doesn’t open its page while nobody is signed in', async () => {
  close = await launchApp('NOBODY');
  await actAndSettle(() => phone.raise('AppLinks', APP_LINK_EVENT, { url: link }));
  expect(openPages()).toEqual(['/login']);
});

test.each([
  ['launch', link, ['bottomTab'], ['bottomTab', '/demo/one']],
  ['payment', payment, ['/txn/amt/v3'], ['/txn/amt/v3']],
])('a %s continues when the user grants missing permissions', async (_, opening, first, last) => {
  allowPhoneAccess(false);
  phone.modules.AppLinks.change({ opening });
  close = await launchApp('ACTIVE');
  expect(openPages()).toEqual([...first, 'error/permissionMissing']);
  allowPhoneAccess(true);
  await actAndSettle(() => phone.modules.AppStateMonitor.change({ place: 'background' }));
  await actAndSettle(() => phone.modules.AppStateMonitor.change({ place: 'active' }));
  expect(openPages()).toEqual(last);
});

test('a launch that began offline continues when the phone is online again', async () => {
  phone.modules.Connectivity.change({ network: 'offline' });
  phone.modules.AppLinks.change({ opening: link });
  close = await launchApp('ACTIVE');
  expect(openPages()).toEqual(['bottomTab', '/errorScreen']);
  await actAndSettle(() => phone.modules.Connectivity.change({ network: 'wifi' }));
  await settle();
  expect(openPages()).toEqual(['bottomTab', '/demo/one']);
});

test('a late landing page doesn’t cover a page that the user has opened', async () => {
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

test('after the user has set an app PIN, the page of the link opens', async () => {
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
  ['when the user’s UPI ends, the server is asked for the next page', undefined, 1],
  ['when somebody without UPI signs in, only the login opens the next page', 'other', 0],
])('%s', async (_, accountId, calls) => {
  close = await launchApp('ACTIVE');
  const session = { ...store.getState().Auth.SESSION, isUPISessionActive: false };
  await act(() => store.dispatch(updateSession(accountId ? { ...session, accountId } : session)));
  await settle();
  expect(userStateCalls()).toBe(calls);
});

test('the expiry of a check doesn’t unlock an app that asks for its PIN', async () => {
  phone.modules.DeviceModule.change({ hasBiometrics: false });
  close = await launchApp('ACTIVE');
  await actAndSettle(() => phone.raise('ActivityStateModule', BIOMETRIC_REINIT_EVENT));
  expect(openPages()).toEqual(['/setMPIN']);
});

async function typePin(pin: string) {
  const field = await waitFor(() => screen.getByLabelText('App PIN digits'));
  await userEvent.type(field, pin);
  await userEvent.press(screen.getByText('Continue'));
  await settle();
}
