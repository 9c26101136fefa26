/*
 * Runs the whole app on a simulated phone without biometrics, so that each test starts at the page
 * asking for the PIN. `enterBy` and `land` bring something to open, `unlock` types the PIN, and
 * the lists of pages show what opened. Each helper lets the app settle before it returns, so the
 * expectations see it at rest.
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
import { allowPhoneAccess, launchApp, openPages, seenPages, settle } from '@/testing/launchApp';

const link = 'kavora://app/demo/one';
const payment = 'upi://pay?pa=meera@kavora&am=20';

/**
 * Replaced by a test that launches the app anew, so that the cleanup closes the app that is
 * running then.
 */
let close: () => Promise<void>;
beforeEach(async () => {
  await phone.reset();
  allowPhoneAccess(true);
  phone.modules.DeviceModule.change({ hasBiometrics: false });
  // Has to be stored before the launch: where the gate finds no PIN, it opens `/setMPIN` instead.
  await savePINToKeychain('1234', KEYCHAIN_SERVICES.MPINPermanentStore);
  close = await launchApp('ACTIVE');
  expect(openPages()).toEqual(['/enterMPIN']);
});
afterEach(() => close());

async function unlock() {
  await userEvent.type(await waitFor(() => screen.getByLabelText('App PIN digits')), '1234');
  await userEvent.press(screen.getByText('Continue'));
  await settle();
}

/**
 * The result of `begin` is dropped, so `act` doesn't wait for it; `settle` gives the work it
 * started time to finish.
 */
async function happens(begin: () => unknown) {
  await act(async () => void begin());
  await settle();
}

const enterBy = (url: string) => happens(() => phone.raise('AppLinks', APP_LINK_EVENT, { url }));

const land = (landing: LandingPageContext) =>
  happens(() => store.dispatch(updateLandingPageContext(landing)));

// Each row gives the addresses in the order they arrive, then the pages expected after unlocking,
// lowest first. Where two differ the later one wins: a link followed by a payment leaves
// `/txn/amt/v3` alone.
test.each([
  ['a payment', [payment], ['/txn/amt/v3']],
  ['the same payment twice', [payment, payment], ['/txn/amt/v3']],
  ['a payment after a link', [link, payment], ['/txn/amt/v3']],
  ['a link after a payment', [payment, link], ['bottomTab/UPI', '/demo/one']],
  ['the shortcut to the scanner', ['kavora://app/qrScanner'], ['scanAndPay']],
  ['a payment of the partner’s cards', [`${payment}&usw-pc=KVRA`], ['bottomTab/UPI', '/txn/amt']],
  ['a mandate', ['upi://mandate?pa=music@kavora'], ['/upi/mandate']],
])('%s waits for the app PIN, and opens once', async (_, urls, pages) => {
  for (const url of urls) {
    await enterBy(url);
    expect(openPages()).toEqual(['/enterMPIN']);
  }
  await unlock();
  expect(openPages()).toEqual(pages);
  // Compares the pages seen along the way too, so one that opened early or twice would show up
  // even if it were closed by now.
  expect(seenPages()).toEqual(['/enterMPIN', ...pages]);
});

test('a link that has waited opens in its own layout', async () => {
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

test('who has the server asked again gets back to the PIN page', async () => {
  // An error page now lies over the PIN page, and the new entry has to clear it away.
  await happens(() => push(Routes.ErrorScreen, { url: '/error/usertStateFailed' }));
  await enterBy(link);
  expect(openPages()).toEqual(['/enterMPIN']);
});

test('a landing that closes the PIN page leaves nothing waiting for ever', async () => {
  // `clear` makes this landing a reset, which takes the PIN page away. The next link must bring
  // that page back, or it would wait with nothing to unlock it.
  await land({ action: { type: 'NAVIGATION', url: '/a', params: { mode: 'clear' } } });
  expect(openPages()).toEqual(['/a']);
  await enterBy(link);
  expect(openPages()).toEqual(['/enterMPIN']);
  await unlock();
  expect(openPages()).toEqual(['bottomTab/UPI', '/demo/one']);
});

test('a first PIN lets nothing in until it is entered once more', async () => {
  await close();
  await secureStore.delete(KEYCHAIN_SERVICES.MPINPermanentStore);
  close = await launchApp('ACTIVE');
  expect(openPages()).toEqual(['/setMPIN']);
  // These two rounds serve to set the PIN. The link still meets `/enterMPIN` afterwards, and only
  // the third round opens it.
  await unlock();
  await unlock();
  await enterBy(link);
  expect(openPages()).toEqual(['/enterMPIN']);
  await unlock();
  expect(openPages()).toEqual(['bottomTab/UPI', '/demo/one']);
});
