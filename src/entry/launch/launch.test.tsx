import { act, screen } from '@testing-library/react-native';
import { store } from '@/app/store';
import { phone } from '@/native/simulated/phone';
import { storeNPCIKey } from '@/npci/storedCredentials';
import { now } from '@/platform/chance';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import { setMockedUser } from '@/session/AuthSlice';
import { landedOn, landIn, launchApp, type Situation } from '@/testing/launchApp';

const link = 'kavora://app/demo/one?a=1';
const payment = 'upi://pay?pa=meera@kavora&am=20';
const mandate = 'upi://mandate?pa=music@kavora';

const home = ['bottomTab'];
const linked = ['bottomTab', '/demo/one?a=1'];
const offline = ['bottomTab', '/errorScreen'];
const missingPermissions = ['bottomTab', 'error/permissionMissing'];
const onboarding = ['/upi/onboard/sim_select'];
const pin = ['/setMPIN'];
const amount = ['/txn/amt/v3'];

const byLink: Situation = { entry: ['link', link] };
const byNotification: Situation = { entry: ['notification', link] };
const byPayment: Situation = { entry: ['link', payment] };
const byMandate: Situation = { entry: ['link', mandate] };

// Each case lists the pages that are open in the end, and how often the server was asked for the
// state of the user.
test.each<[string, Situation, string[], number]>([
  ['without a user', { who: 'NOBODY' }, ['/login'], 1],
  ['by a link without a user', { ...byLink, who: 'NOBODY' }, ['/login'], 1],
  ['for a payment without a user', { ...byPayment, who: 'NOBODY' }, ['/login'], 1],
  ['without a user, offline', { who: 'NOBODY', isOffline: true }, ['/login', '/errorScreen'], 0],

  ['without UPI', { who: 'NEW', lacksPermissions: true }, onboarding, 1],
  ['for a payment without UPI', { ...byPayment, who: 'NEW' }, onboarding, 1],
  ['without UPI and biometrics', { who: 'NEW', lacksBiometrics: true }, onboarding, 1],
  ['without UPI, offline', { who: 'NEW', isOffline: true }, offline, 0],

  ['with UPI', {}, home, 0],
  ['with UPI, offline', { isOffline: true }, home, 0],
  ['without permissions', { lacksPermissions: true }, missingPermissions, 0],
  ['without permissions, offline', { lacksPermissions: true, isOffline: true }, home, 0],
  ['without biometrics', { lacksBiometrics: true }, pin, 0],
  ['of a mocked user', { isMocked: true, lacksPermissions: true }, home, 0],

  ['by a link', byLink, linked, 1],
  ['by a link to a tab', { entry: ['link', 'kavora://app/cards/home'] }, ['bottomTab/card'], 1],
  ['by a link, offline', { ...byLink, isOffline: true }, offline, 0],
  ['by a link without permissions', { ...byLink, lacksPermissions: true }, missingPermissions, 0],
  [
    'by a link without permissions, offline',
    { ...byLink, lacksPermissions: true, isOffline: true },
    home,
    0,
  ],
  ['by a link without biometrics', { ...byLink, lacksBiometrics: true }, pin, 1],
  [
    'by a link without biometrics, offline',
    { ...byLink, lacksBiometrics: true, isOffline: true },
    pin,
    0,
  ],
  ['of a mocked user by a link', { ...byLink, isMocked: true, lacksPermissions: true }, linked, 1],

  ['by a notification', byNotification, linked, 1],
  ['by a notification, offline', { ...byNotification, isOffline: true }, offline, 0],
  ['by a notification without biometrics', { ...byNotification, lacksBiometrics: true }, pin, 1],
  ['by a notification for a payment', { entry: ['notification', payment] }, amount, 0],
  ['by a pushed message', { entry: ['push', link] }, linked, 1],
  [
    'by a pushed message without biometrics',
    { entry: ['push', link], lacksBiometrics: true },
    pin,
    1,
  ],
  ['by a shortcut', { entry: ['shortcut', link] }, linked, 1],

  ['for a payment', byPayment, amount, 0],
  ['for a payment, offline', { ...byPayment, isOffline: true }, amount, 0],
  ['for a payment without biometrics', { ...byPayment, lacksBiometrics: true }, amount, 0],
  [
    'for a payment without permissions',
    { ...byPayment, lacksPermissions: true },
    [...amount, 'error/permissionMissing'],
    0,
  ],
  [
    'for a payment of the partner’s cards',
    { entry: ['link', `${payment}&usw-pc=KVRA`] },
    ['bottomTab', '/txn/amt'],
    0,
  ],

  ['for a mandate', byMandate, ['/upi/mandate'], 1],
  ['for a mandate, offline', { ...byMandate, isOffline: true }, offline, 0],
  [
    'for a mandate without permissions',
    { ...byMandate, lacksPermissions: true },
    ['/upi/mandate'],
    1,
  ],
  ['for a mandate without biometrics', { ...byMandate, lacksBiometrics: true }, pin, 1],
  [
    'for a refused mandate',
    { entry: ['link', 'upi://mandate?pa=refused@kavora'] },
    ['bottomTab', '/demo/receipt?id=C9'],
    1,
  ],
])('a start %s (%j) opens %j', async (_, situation, pages, calls) => {
  expect(await landIn(situation)).toEqual(landedOn(pages, calls));
});

test.each([
  ['the app’s icon', null],
  ['a link', link],
])('only the first start drops the stored NPCI key (after a tap on %s)', async (_, opening) => {
  await phone.reset();
  phone.modules.AppLinks.change({ opening });
  await keyValueStore.clearAll();
  await storeNPCIKey('old', now() + 60_000);
  const heldKeys: unknown[] = [];
  for (let start = 1; start <= 2; start += 1) {
    const close = await launchApp('ACTIVE');
    heldKeys.push(store.getState().CLStore.clStore?.npciKeyStore?.key);
    await close();
  }
  expect(heldKeys).toEqual([undefined, 'old']);
});

test('the app hash is fetched once when the app starts, and kept in the state', async () => {
  await phone.reset();
  const close = await launchApp('ACTIVE');
  const [appHash] = phone.modules.OTPCaptureModule.state.appHashes;
  expect(store.getState().Device.dexcRandomizer).toBe(appHash);
  expect(phone.calls('OTPCaptureModule', 'getAppHash')).toHaveLength(1);
  await close();
});

test('the tabs for cards and deposits disappear when the user turns out to be mocked', async () => {
  const close = await launchApp('ACTIVE');
  const tabs = () => ['Card', 'FD', 'History'].filter((name) => screen.queryByText(name));
  expect(tabs()).toEqual(['Card', 'FD', 'History']);
  await act(async () => store.dispatch(setMockedUser(true)));
  expect(tabs()).toEqual(['History']);
  await close();
});
