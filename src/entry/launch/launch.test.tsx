import { store } from '@/app/store';
import { phone } from '@/native/simulated/phone';
import { storeNPCIKey } from '@/npci/storedCredentials';
import { now } from '@/platform/chance';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import { landedOn, landIn, launchApp, type Situation } from '@/testing/launchApp';

const link = 'kavora://app/demo/one?a=1';
const payment = 'upi://pay?pa=meera@kavora&am=20';
const mandate = 'upi://mandate?pa=music@kavora';

const home = ['bottomTab'];
const linked = ['bottomTab', '/demo/one?a=1'];
const offline = ['bottomTab', '/errorScreen'];
const forbidden = ['bottomTab', 'error/permissionMissing'];
const onboarding = ['/upi/onboard/sim_select'];
const pin = ['/setMPIN'];
const amount = ['/txn/amt/v3'];

const byLink: Situation = { entry: ['link', link] };
const byNotification: Situation = { entry: ['notification', link] };
const byPayment: Situation = { entry: ['link', payment] };
const byMandate: Situation = { entry: ['link', mandate] };

test.each<[string, Situation, string[], number]>([
  ['nobody', { who: 'NOBODY' }, ['/login'], 1],
  ['nobody by a link', { ...byLink, who: 'NOBODY' }, ['/login'], 1],
  ['nobody by a payment', { ...byPayment, who: 'NOBODY' }, ['/login'], 1],
  ['nobody offline', { who: 'NOBODY', isOffline: true }, ['/login', '/errorScreen'], 0],

  ['a user without UPI', { who: 'NEW', lacksPermissions: true }, onboarding, 1],
  ['a user without UPI by a payment', { ...byPayment, who: 'NEW' }, onboarding, 1],
  ['a user without UPI or biometrics', { who: 'NEW', lacksBiometrics: true }, onboarding, 1],
  ['a user without UPI offline', { who: 'NEW', isOffline: true }, offline, 0],

  ['a user', {}, home, 0],
  ['a user offline', { isOffline: true }, home, 0],
  ['a user without permissions', { lacksPermissions: true }, forbidden, 0],
  ['the same offline', { lacksPermissions: true, isOffline: true }, home, 0],
  ['a user without biometrics', { lacksBiometrics: true }, pin, 0],
  ['a mocked user', { isMocked: true, lacksPermissions: true }, home, 0],

  ['a link', byLink, linked, 1],
  ['a link to a tab', { entry: ['link', 'kavora://app/cards/home'] }, ['bottomTab/card'], 1],
  ['a link offline', { ...byLink, isOffline: true }, offline, 0],
  ['a link without permissions', { ...byLink, lacksPermissions: true }, forbidden, 0],
  ['the same link offline', { ...byLink, lacksPermissions: true, isOffline: true }, home, 0],
  ['a link without biometrics', { ...byLink, lacksBiometrics: true }, pin, 1],
  ['this link offline', { ...byLink, lacksBiometrics: true, isOffline: true }, pin, 0],
  ['a link of a mocked user', { ...byLink, isMocked: true, lacksPermissions: true }, linked, 1],

  ['a notification', byNotification, linked, 1],
  ['a notification offline', { ...byNotification, isOffline: true }, offline, 0],
  ['a notification without biometrics', { ...byNotification, lacksBiometrics: true }, pin, 1],
  ['a notification of a payment', { entry: ['notification', payment] }, amount, 0],
  ['a push', { entry: ['push', link] }, linked, 1],
  ['a push without biometrics', { entry: ['push', link], lacksBiometrics: true }, pin, 1],
  ['a shortcut', { entry: ['shortcut', link] }, linked, 1],

  ['a payment', byPayment, amount, 0],
  ['a payment offline', { ...byPayment, isOffline: true }, amount, 0],
  ['a payment without biometrics', { ...byPayment, lacksBiometrics: true }, amount, 0],
  [
    'a payment without permissions',
    { ...byPayment, lacksPermissions: true },
    [...amount, 'error/permissionMissing'],
    0,
  ],
  [
    'a partner payment',
    { entry: ['link', `${payment}&usw-pc=KVRA`] },
    ['bottomTab', '/txn/amt'],
    0,
  ],

  ['a mandate', byMandate, ['/upi/mandate'], 1],
  ['a mandate offline', { ...byMandate, isOffline: true }, offline, 0],
  ['a mandate without permissions', { ...byMandate, lacksPermissions: true }, ['/upi/mandate'], 1],
  ['a mandate without biometrics', { ...byMandate, lacksBiometrics: true }, pin, 1],
  [
    'a refused mandate',
    { entry: ['link', 'upi://mandate?pa=refused@kavora'] },
    ['bottomTab', '/demo/receipt?id=C9'],
    1,
  ],
])('%s', async (_, situation, pages, calls) => {
  expect(await landIn(situation)).toEqual(landedOn(pages, calls));
});

test('the first start has the NPCI key renewed, once the stored one has been loaded', async () => {
  await phone.reset();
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

test('the app hash is fetched once at the start, and kept', async () => {
  await phone.reset();
  const close = await launchApp('ACTIVE');
  const [appHash] = phone.modules.OTPCaptureModule.state.appHashes;
  expect(store.getState().Device.dexcRandomizer).toBe(appHash);
  expect(phone.calls('OTPCaptureModule', 'getAppHash')).toHaveLength(1);
  await close();
});
