/*
 * Checks that the app opens properly when its screen is drawn a second time in the same process.
 * Each case launches the app, brings it into some state, closes it while calls to the server are
 * still held, and then draws it again. The store is not created anew in between, so whatever the
 * first drawing left there meets the second one.
 */
import { act, render } from '@testing-library/react-native';
import { App } from '@/app/App';
import { store } from '@/app/store';
import { APP_LINK_EVENT } from '@/native/contracts/appEntries';
import { phone } from '@/native/simulated/phone';
import { push } from '@/navigation/navigationService';
import { Routes } from '@/navigation/Routes';
import { KEYCHAIN_SERVICES } from '@/platform/storage/secureStore';
import { savePINToKeychain } from '@/session/appPin';
import { signedOutSession, updateSession } from '@/session/session';
import { allowPhoneAccess, launchApp, openPages, settle } from '@/testing/launchApp';

const enterBy = (url: string) => phone.raise('AppLinks', APP_LINK_EVENT, { url });
const launchBy = (opening: string) => phone.modules.AppLinks.change({ opening });
const removeBiometrics = () => phone.modules.DeviceModule.change({ hasBiometrics: false });

const link = 'kavora://app/demo/one';
const payment = 'upi://pay?pa=meera@kavora&am=20';

/**
 * The function prepare sets up the phone before the launch, and begin acts on the running app once
 * calls to the server are held. The pages are those expected after the second drawing.
 */
interface Case {
  who?: 'NOBODY' | 'ACTIVE';
  prepare?: () => void;
  begin?: () => void;
  pages: string[];
}

test.each<[string, Case]>([
  [
    'signing in',
    { who: 'NOBODY', begin: () => push(Routes.Home, { url: '/login/code' }), pages: ['/login'] },
  ],
  [
    'signing in again, after the last session had ended at the page for the app PIN',
    {
      prepare: removeBiometrics,
      begin: () => void store.dispatch(updateSession(signedOutSession)),
      pages: ['/login'],
    },
  ],
  ['asked for the app PIN', { prepare: removeBiometrics, pages: ['/enterMPIN'] }],
  [
    'waiting for the page of a link',
    { begin: () => enterBy(link), pages: ['bottomTab', '/demo/one'] },
  ],
  ['waiting for a page', { begin: () => push(Routes.Home, { url: '/a' }), pages: ['bottomTab'] }],
  ['scanning', { begin: () => push(Routes.ScanAndPay, { url: '/scan' }), pages: ['bottomTab'] }],
  [
    'on a sheet',
    { begin: () => push(Routes.ClientBottomSheet, { url: '/sheet' }), pages: ['bottomTab'] },
  ],
  ['paying for another app', { prepare: () => launchBy(payment), pages: ['bottomTab'] }],
  [
    'paying for another app, and has yet to enter the app PIN',
    {
      prepare: () => {
        removeBiometrics();
        launchBy(payment);
      },
      pages: ['/enterMPIN'],
    },
  ],
])(
  'the app opens when Android draws it anew while the user is %s',
  async (_, { who = 'ACTIVE', prepare, begin, pages }) => {
    await phone.reset();
    allowPhoneAccess(true);
    await savePINToKeychain('1234', KEYCHAIN_SERVICES.MPINPermanentStore);
    prepare?.();
    const close = await launchApp(who);
    const { promise: isRedrawn, resolve: answer } = Promise.withResolvers<void>();
    const { fetch } = globalThis;
    // Requests wait here and then go on to the earlier fetch, so no answer can arrive before the
    // app has been drawn again.
    globalThis.fetch = (...request) => isRedrawn.then(() => fetch(...request));
    await act(async () => begin?.());
    await close();

    // The app is rendered directly, because launchApp would make a new start of it.
    const view = await render(<App />);
    answer();
    await settle();
    // The results are collected before the unmounting and compared after it, so a failed
    // comparison doesn't leave the app mounted. A loader that is still set would mean that the app
    // had stayed waiting.
    const found = { pages: openPages(), loader: store.getState().UiContext.lottieLoader };
    await view.unmount();
    expect(found).toEqual({ pages, loader: undefined });
  },
);
