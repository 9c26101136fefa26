import { act, screen, userEvent, waitFor } from '@testing-library/react-native';
import { store } from '@/app/store';
import { APP_LINK_EVENT } from '@/native/contracts/appEntries';
import { phone } from '@/native/simulated/phone';
import { push } from '@/navigation/navigationService';
import { Routes } from '@/navigation/Routes';
import { storeNPCIToken } from '@/npci/storedCredentials';
import { getSession, updateSession } from '@/session/session';
import { allowPhoneAccess, launchApp, openPages, settle } from '@/testing/launchApp';

let close = async () => {};
beforeEach(async () => {
  await phone.reset();
  allowPhoneAccess(true);
});
afterEach(() => close());

/** Changes how the server answers the user-state call, until the returned function is called. */
function changeUserState(answer: () => Promise<Response | undefined>) {
  const { fetch } = globalThis;
  globalThis.fetch = async (input, init) =>
    ((input as string).endsWith('/user/state') && (await answer())) || fetch(input, init);
  return () => {
    globalThis.fetch = fetch;
  };
}

const failure = async (status = 500) => new Response('{}', { status });

async function actAndSettle(begin: () => unknown) {
  await act(async () => void begin());
  await settle();
}

const signIn = (isUPISessionActive: boolean) =>
  store.dispatch(
    updateSession({ isLoggedIn: true, isUPISessionActive, accountId: 'asha', at: 'at' }),
  );

describe.each([200, 401, 500])('if a signed-out start gets a late answer (%i), it', (status) => {
  test.each([
    ['leaves the page for the code open', '/login/code', undefined],
    ['doesn’t cover the choice of the SIM card', '/upi/onboard/sim_select', () => signIn(false)],
    ['doesn’t cover an amount', '/txn/amt', () => signIn(true)],
  ])('%s', async (_, url, login) => {
    const { promise: isLate, resolve: end } = Promise.withResolvers<void>();
    const launching = launchApp('NOBODY');
    changeUserState(async () => {
      await isLate;
      return status === 200 ? undefined : failure(status);
    });
    close = await launching;
    await actAndSettle(() => push(Routes.Home, { url }));
    // The answer with the page says that nobody is signed in, so it has to come first.
    await actAndSettle(() => login?.());
    const pages = openPages();
    expect(pages.at(-1)).toBe(url);
    await actAndSettle(end);
    expect(openPages()).toEqual(pages);
  });
});

test.each([
  [
    'a link to the scanner',
    () => phone.raise('AppLinks', APP_LINK_EVENT, { url: 'kavora://app/qrScanner' }),
    ['scanAndPay'],
  ],
  [
    'the end of the user’s UPI',
    () => store.dispatch(updateSession({ ...getSession()!, isUPISessionActive: false })),
    ['bottomTab/UPI'],
  ],
])('"Try again" leads on after %s has met a server error', async (_, begin, pages) => {
  close = await launchApp('ACTIVE');
  const mend = changeUserState(() => failure());
  await actAndSettle(begin);
  mend();
  await userEvent.press(await waitFor(() => screen.getByText('Try again')));
  await settle();
  expect(openPages()).toEqual(pages);
  expect(store.getState().UiContext.lottieLoader).toBeUndefined();
});

test('a start by a link tells the server that the phone has an NPCI token, even an expired one', async () => {
  await storeNPCIToken('old', 1);
  phone.modules.AppLinks.change({ opening: 'kavora://app/demo/one' });
  const launching = launchApp('ACTIVE');
  const { fetch } = globalThis;
  const told: unknown[] = [];
  globalThis.fetch = async (input, init) => {
    if ((input as string).endsWith('/user/state')) {
      told.push(new Headers(init?.headers).get('x-npci-token-present'));
    }
    return fetch(input, init);
  };
  close = await launching;
  expect(told).toEqual(['true']);
});
