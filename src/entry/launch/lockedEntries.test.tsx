/*
 * Runs the app on a simulated phone that holds an app PIN and has no biometrics, and compares the
 * pages that are open before and after the PIN is typed. Links and payments come in as events of
 * the phone, while landing pages are put straight into the store. The variable close ends the app
 * that is running, so a test that starts the app again has to call it first and then replace it.
 */
import { act, screen, userEvent, waitFor } from '@testing-library/react-native';
import { store } from '@/app/store';
import { APP_LINK_EVENT } from '@/native/contracts/appEntries';
import { phone } from '@/native/simulated/phone';
import { navigationRef } from '@/navigation/navigationRef';
import { push } from '@/navigation/navigationService';
import { Routes } from '@/navigation/Routes';
import type { LandingPageContext } from '@/network/wire/session';
import { KEYCHAIN_SERVICES, secureStore } from '@/platform/storage/secureStore';
import { savePINToKeychain } from '@/session/appPin';
import { updateLandingPageContext } from '@/session/AuthSlice';
import { getSession, signedOutSession, updateSession } from '@/session/session';
import { allowPhoneAccess, launchApp, openPages, seenPages, settle } from '@/testing/launchApp';
import { routeToMPINScreen } from './gate';

const link = 'kavora://app/demo/one';
const payment = 'upi://pay?pa=meera@kavora&am=20';
const SIM_PAGE = '/upi/onboard/sim_select';

let close: () => Promise<void>;
// The PIN is saved and biometrics are switched off before the launch, so the app starts locked.
// The last line makes sure of that for each test.
beforeEach(async () => {
  await phone.reset();
  allowPhoneAccess(true);
  phone.modules.DeviceModule.change({ hasBiometrics: false });
  await savePINToKeychain('1234', KEYCHAIN_SERVICES.MPINPermanentStore);
  close = await launchApp('ACTIVE');
  expect(openPages()).toEqual(['/enterMPIN']);
});
afterEach(async () => {
  await close();
  endSilence();
});

/** Starts the app again for this user, with or without an app PIN. */
async function startWithPin(who: 'ACTIVE' | 'NEW', hasPin: boolean) {
  // The app that beforeEach started is still running. Without this call, setting close below would
  // lose the way to end it.
  await close();
  if (!hasPin) {
    await secureStore.delete(KEYCHAIN_SERVICES.MPINPermanentStore);
  }
  close = await launchApp(who);
}

/**
 * silenceServer replaces this. If a test doesn't use it, afterEach calls this empty function or
 * resolves an earlier promise again, which has no effect.
 */
let endSilence = () => {};

/**
 * The server doesn't answer until the test has ended. Pages that open after this were not named by
 * the server. The calls need an answer in the end, because their time limits would keep the test's
 * process running.
 */
function silenceServer() {
  const { promise: end, resolve } = Promise.withResolvers<void>();
  endSilence = resolve;
  globalThis.fetch = () => end.then(() => new Response('{}'));
}

async function unlock() {
  await userEvent.type(await waitFor(() => screen.getByLabelText('App PIN digits')), '1234');
  await userEvent.press(screen.getByText('Continue'));
  await settle();
}

/**
 * The result of begin is dropped rather than awaited, so work that stays pending can't block the
 * test here.
 */
async function actAndSettle(begin: () => unknown) {
  await act(async () => void begin());
  await settle();
}

const enterBy = (url: string) =>
  actAndSettle(() => phone.raise('AppLinks', APP_LINK_EVENT, { url }));

const land = (landing: LandingPageContext) =>
  actAndSettle(() => store.dispatch(updateLandingPageContext(landing)));

// Each row has the addresses that come in while the app is locked, and the pages that are open
// after the unlocking. The last address wins: a link and then a payment leave the amount page,
// while a payment and then a link leave /demo/one above the home tab.
test.each([
  ['a payment', [payment], ['/txn/amt/v3']],
  ['the same payment twice', [payment, payment], ['/txn/amt/v3']],
  ['a payment after a link', [link, payment], ['/txn/amt/v3']],
  ['a link after a payment', [payment, link], ['bottomTab/UPI', '/demo/one']],
  ['the shortcut to the scanner', ['kavora://app/qrScanner'], ['scanAndPay']],
  ['a payment of the partner’s cards', [`${payment}&usw-pc=KVRA`], ['bottomTab/UPI', '/txn/amt']],
  ['a mandate', ['upi://mandate?pa=music@kavora'], ['/upi/mandate']],
])('%s waits for the app PIN, and then opens only once', async (_, urls, pages) => {
  for (const url of urls) {
    await enterBy(url);
    expect(openPages()).toEqual(['/enterMPIN']);
  }
  await unlock();
  expect(openPages()).toEqual(pages);
  // This catches what the final state hides, such as a page that showed before the PIN was typed,
  // or that opened twice.
  expect(seenPages()).toEqual(['/enterMPIN', ...pages]);
});

test('a link that has waited for the app PIN keeps the layout of its page', async () => {
  await land({
    route: Routes.DeepLinkRoute,
    action: { type: 'NAVIGATION', url: '/a', screenType: 'TabView' },
    invokeBiometric: true,
  });
  await unlock();
  expect(navigationRef.getRootState()?.routes).toMatchObject([
    { name: 'bottomTab' },
    { name: 'home', params: { url: '/a', screenType: 'TabView' } },
  ]);
});

test('an error page over the PIN page closes when the server has answered', async () => {
  await actAndSettle(() => push(Routes.ErrorScreen, { url: '/error/usertStateFailed' }));
  await enterBy(link);
  expect(openPages()).toEqual(['/enterMPIN']);
});

/**
 * The page replaces all others: after the unlocking, /a is open without the home tab that lies
 * under the page of a link. As invokeBiometric is not set, the server asks for no check.
 */
const toOpenAlone = (url: string): LandingPageContext => ({
  action: { type: 'NAVIGATION', url, params: { mode: 'clear' } },
});

test('a page waits for the app PIN even if the server doesn’t ask for a check', async () => {
  await land(toOpenAlone('/a'));
  expect(openPages()).toEqual(['/enterMPIN']);
  await unlock();
  expect(openPages()).toEqual(['/a']);
});

test('a link can still be opened after the login page has closed the PIN page', async () => {
  // Unlike /a in the test above, this page opens without the PIN, because accessBeforeCheck counts
  // its path as shown.
  await land(toOpenAlone('/login'));
  expect(openPages()).toEqual(['/login']);
  await enterBy(link);
  expect(openPages()).toEqual(['/enterMPIN']);
  await unlock();
  expect(openPages()).toEqual(['bottomTab/UPI', '/demo/one']);
});

test('a late page for the app PIN doesn’t cover the login page', async () => {
  const { promise: entry, resolve: answer } = Promise.withResolvers<null>();
  // The read of the secure store stays pending until answer is called. This keeps
  // routeToMPINScreen under way while the user is signed out and the login page opens, so it has
  // to be set up first.
  phone.answer('SecureStorage', 'get', entry);
  const opening = routeToMPINScreen();
  silenceServer();
  await actAndSettle(() => store.dispatch(updateSession(signedOutSession)));
  await land(toOpenAlone('/login'));
  answer(null);
  await actAndSettle(() => opening);
  expect(openPages()).toEqual(['/login']);
});

/**
 * Changes one field and keeps the rest of the session, so reactToSession sees the end of UPI and
 * not a logout.
 */
const endUPI = () =>
  actAndSettle(() =>
    store.dispatch(updateSession({ ...getSession()!, isUPISessionActive: false })),
  );

test.each([
  ['stays locked if the user has an app PIN', true, ['/enterMPIN']],
  ['stops asking for a first PIN', false, ['bottomTab/UPI']],
])('when the user’s UPI ends, the app %s', async (_, hasPin, pages) => {
  await startWithPin('ACTIVE', hasPin);
  silenceServer();
  await endUPI();
  expect(openPages()).toEqual(pages);
  await land(toOpenAlone(SIM_PAGE));
  expect(openPages()).toEqual(hasPin ? pages : [SIM_PAGE]);
});

test.each([
  ['a start', undefined],
  ['a link', link],
  ['a payment', payment],
])('after %s, a user without UPI who has an app PIN must enter it', async (_, opening) => {
  phone.modules.AppLinks.change({ opening });
  await startWithPin('NEW', true);
  expect(seenPages()).toEqual(['/enterMPIN']);
  expect(openPages()).toEqual(['/enterMPIN']);
  await unlock();
  expect(openPages()).toEqual([SIM_PAGE]);
});

test.each([
  ['must enter an app PIN that was set earlier', true, ['/enterMPIN']],
  ['is not asked for an app PIN that was never set', false, [SIM_PAGE]],
])('if the secure store can’t be read, a user without UPI %s', async (_, hasPin, pages) => {
  await startWithPin('NEW', hasPin);
  await close();
  // The first start could read the store, but the next one can't. As the two outcomes differ, the
  // app must know by other means whether a PIN was set.
  phone.modules.SecureStorage.change({ isBroken: true });
  close = await launchApp('NEW');
  expect(openPages()).toEqual(pages);
});

test('after setting a first PIN, the user has to enter it before a link opens', async () => {
  await startWithPin('ACTIVE', false);
  expect(openPages()).toEqual(['/setMPIN']);
  await unlock();
  await unlock();
  await enterBy(link);
  expect(openPages()).toEqual(['/enterMPIN']);
  await unlock();
  expect(openPages()).toEqual(['bottomTab/UPI', '/demo/one']);
});

test('an offline start shows the error page, even after a slow check of the user', async () => {
  await close();
  await phone.reset();
  phone.modules.DeviceModule.change({ hasBiometrics: false });
  phone.modules.Connectivity.change({ network: 'offline' });
  // A start asks this question twice, so both answers are delayed.
  for (let question = 0; question < 2; question += 1) {
    phone.delay('DeviceModule', 'isRequiredBiometricAvailable', 300);
  }
  close = await launchApp('NEW');
  await waitFor(() => expect(openPages()).toContain('/errorScreen'));
});
