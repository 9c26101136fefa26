import '@/money/credentials/register';
import { NavigationContainer, type NavigationContainerRef } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { useEffect, useState, type ComponentProps } from 'react';
import { Provider } from 'react-redux';
import { giveWallet } from '@/app/development/giveWallet';
import { store } from '@/app/store';
import type { RiloUpiCallback } from '@/native/contracts/npciLibrary';
import { phone } from '@/native/simulated/phone';
import { navigationRef } from '@/navigation/navigationRef';
import { push } from '@/navigation/navigationService';
import type { Action } from '@/network/wire/action';
import type { ActionRequestContext } from '@/network/wire/actionCall';
import type { ActionResponse } from '@/network/wire/answer';
import type { ClLibraryAction } from '@/network/wire/npci';
import {
  setLiteBalanceUpdating,
  setLiteReactivating,
  updateUPILiteAccountDetail,
  type UPILiteAccountDetail,
} from '@/npci/UPILiteSlice';
import { updateInternetConnection } from '@/platform/device/DeviceInfoSlice';
import { PageCopyContext } from '@/serverPages/pages/pageCopy';
import { userSignedOut } from '@/session/session';
import { UPILiteBalanceCard } from './UPILiteBalanceCard';

jest.mock('@/navigation/navigationService', () => ({
  ...jest.requireActual<object>('@/navigation/navigationService'),
  push: jest.fn(),
}));

/**
 * The actions that were sent to the server, and its answers by the type of the action. Actions
 * without an answer fail.
 */
let asked: Record<string, unknown>[];
let answers: Record<string, ActionResponse | Promise<ActionResponse> | undefined>;
globalThis.fetch = async (_, init) => {
  const { actionRequestContext } = JSON.parse(init?.body as string) as ActionRequestContext;
  asked.push(actionRequestContext);
  const RESPONSE = await answers[actionRequestContext.type];
  return RESPONSE ? Response.json({ RESPONSE }) : new Response('', { status: 500 });
};

const mobileNumber = '9000000001';
const credDetails = { credType: ['lite'], txnId: ['T1'], mobileNumber };
const step = (type: string, params: ClLibraryAction['params'], next: string) => ({
  clLibraryAction: { type, params },
  postExecuteAction: { type: next },
});
const answer = (type: string, params: ClLibraryAction['params'], next: string) =>
  ({
    actionSuccess: true,
    actionResponseContext: { type, ...step('', params, next) },
  }) as ActionResponse;

beforeEach(async () => {
  await phone.reset();
  store.dispatch(userSignedOut());
  store.dispatch(updateInternetConnection(true));
  store.dispatch(updateUPILiteAccountDetail({ accountStatus: 'ACTIVE' } as UPILiteAccountDetail));
  jest.mocked(push).mockClear();
  silenceLibrary();
  asked = [];
  answers = {};
});

const Stack = createStackNavigator();
const navigation = navigationRef as unknown as NavigationContainerRef<
  Record<'Home' | 'Other' | 'Nudge', undefined>
>;
interface Shown extends ComponentProps<typeof UPILiteBalanceCard> {
  isCopy?: boolean;
}
/** Renders the page again, with a new card. */
let show: (shown: Shown) => Promise<void>;

async function openPage(first: Shown, { below = false } = {}) {
  function Home() {
    const [{ shown, version }, setPage] = useState({ shown: first, version: 0 });
    useEffect(() => {
      show = (next) =>
        act(async () => setPage((page) => ({ shown: next, version: page.version + 1 })));
    }, []);
    const { isCopy, ...card } = shown;
    return (
      <PageCopyContext value={isCopy}>
        <UPILiteBalanceCard key={version} {...card} />
      </PageCopyContext>
    );
  }
  const routes = [{ name: 'Home' }, ...(below ? [{ name: 'Other' }] : [])];
  await render(
    <Provider store={store}>
      <NavigationContainer ref={navigationRef} initialState={{ routes }}>
        <Stack.Navigator screenOptions={{ animation: 'none' }}>
          <Stack.Screen name="Home" component={Home} />
          <Stack.Screen name="Other">{() => null}</Stack.Screen>
          <Stack.Screen name="Nudge">{() => null}</Stack.Screen>
        </Stack.Navigator>
      </NavigationContainer>
    </Provider>,
  );
}

const home = (cardAction?: Action): Shown => ({
  cardType: 'UPI_LITE_HOME',
  title: { value: { text: 'UPI Lite' } },
  cardAction,
});

/** Keeps the next PIN page from reporting anything by itself. `endPinPage` reports in its place. */
const silenceLibrary = () =>
  phone.answer('RiloUpiHandlerModule', 'getCredentialInSameTask', undefined);
const pinPages = () => phone.calls('RiloUpiHandlerModule', 'getCredentialInSameTask').length;

/** Waits for the library's PIN page, and closes it with or without a PIN. */
async function endPinPage(credentialResultData?: string, count = 1) {
  await waitFor(() => expect(pinPages()).toBe(count));
  const report = (callback: Partial<RiloUpiCallback>) =>
    phone.raise('RiloUpiHandlerModule', 'RILO_UPI_CALLBACK', callback);
  await act(async () => {
    if (credentialResultData) {
      report({ callbackType: 'RILO_UPI_CREDENTIAL_CALLBACK', credentialResultData });
    }
    report({ callbackType: 'RILO_UPI_LIFECYCLE_CALLBACK', lifecycleState: 'destroyed' });
  });
}

/** Waits long enough for anything to start that might still start. */
const settle = () => act(() => new Promise((resolve) => setTimeout(resolve, 50)));

describe('a step that comes with the card', () => {
  const reactivation = (): Action => ({
    type: 'NONE',
    params: step(
      'CLIENT_CREATE_REGISTER_LITE_CRED_BLOCK_FOR_REACTIVATION',
      { credDetails },
      'REACTIVATE',
    ),
  });

  test('waits until its page is in front, and does not ask again for a cancelled PIN', async () => {
    answers.REACTIVATE = { actionSuccess: false };
    const card = home(reactivation());
    await openPage(card, { below: true });
    await settle();
    expect(pinPages()).toBe(0);

    await act(async () => navigation.goBack());
    await waitFor(() => expect(pinPages()).toBe(1));
    // Another card with the same step must not close the PIN page.
    await show(home(reactivation()));
    await settle();
    await endPinPage();
    expect(await screen.findByText('Reactivate zeniUPI Plus')).toBeOnTheScreen();
    expect(asked).toEqual([{ type: 'REACTIVATE' }]);

    await act(async () => navigation.navigate('Other'));
    await act(async () => navigation.goBack());
    await show(card);
    await settle();
    expect(pinPages()).toBe(1);

    silenceLibrary();
    await show(home(reactivation()));
    await endPinPage('block', 2);
    await waitFor(() => expect(asked.at(-1)).toEqual({ type: 'REACTIVATE', credBlock: 'block' }));
  });

  test('runs for a new page, but not for its stored copy', async () => {
    await giveWallet(mobileNumber, '500');
    answers.TELL = { actionSuccess: true };
    const arpc = JSON.stringify({ accountRef: 'B1', sequence: 2, balance: '400' });
    const action = {
      type: 'NONE',
      params: step('CLIENT_UPI_LITE_REGISTER_ARPC', { arpc }, 'TELL'),
    };
    await openPage({ ...home(action), isCopy: true });
    await settle();
    expect(screen.getByText('zeniUPI Plus Balance:  ₹500')).toBeOnTheScreen();

    await show(home(action));
    expect(await screen.findByText('zeniUPI Plus Balance:  ₹400')).toBeOnTheScreen();
    await show(home(action));
    await settle();
    expect(asked).toEqual([{ type: 'TELL', balance: '400' }]);
  });
});

describe('the reactivation of a wallet', () => {
  const reactivate: Action = { type: 'KVUPI__UPI_LITE_MANUAL_REACTIVATION' };
  const asksForPin = answer(
    'CLIENT_CREATE_REGISTER_LITE_CRED_BLOCK_FOR_MANUAL_REACTIVATION',
    { credDetails },
    'REACTIVATE',
  );
  const tap = () => fireEvent.press(screen.getByText('Reactivate zeniUPI Plus'));

  test('needs one tap and the PIN, even if the page is fetched again in between', async () => {
    const registration = { mobileNumber, accountRef: 'B1', xmlPayload: '<lite/>' };
    answers = {
      [reactivate.type]: asksForPin,
      REACTIVATE: answer(
        'CLIENT_BIND_CL_FOR_LITE_REACTIVATION_AND_UPDATE_BALANCE',
        registration,
        'BOUND',
      ),
      BOUND: { actionSuccess: true },
    };
    const tapAgain = () => fireEvent.press(screen.getByText('Reactivating'));
    await openPage(home(reactivate));
    await tap();
    await tapAgain();
    await show(home(reactivate));
    await tapAgain();
    phone.delay('RiloUpiHandlerModule', 'registerUPILiteOnboarding', 500);
    await endPinPage('block');
    await waitFor(() =>
      expect(phone.calls('RiloUpiHandlerModule', 'registerUPILiteOnboarding')).toHaveLength(1),
    );
    await tapAgain();
    expect(await screen.findByText('zeniUPI Plus Balance:  ₹0')).toBeOnTheScreen();
    await waitFor(() =>
      expect(asked).toEqual([
        { type: reactivate.type },
        { type: 'REACTIVATE', credBlock: 'block' },
        { type: 'BOUND', upiLiteBalance: '0' },
      ]),
    );
  });

  test.each<[string, ActionResponse | undefined]>([
    ['the PIN is cancelled', asksForPin],
    ['the server refuses', { ...asksForPin, actionSuccess: false }],
    ['the answer contains no step', { actionSuccess: true }],
    ['the call fails', undefined],
  ])('can be tried again if %s', async (_, response) => {
    answers[reactivate.type] = response;
    await openPage(home(reactivate));
    await tap();
    if (response === asksForPin) {
      await endPinPage();
      silenceLibrary();
    }
    await waitFor(tap);
    await waitFor(() => expect(asked).toHaveLength(2));
    if (response === asksForPin) {
      await endPinPage(undefined, 2);
    }
  });

  test('ends as soon as the phone has the wallet', async () => {
    const isReactivating = () => store.getState().UPILiteStore.liteReactivating;
    store.dispatch(setLiteReactivating(true));
    expect(isReactivating()).toBe(true);
    await giveWallet(mobileNumber, '500');
    expect(isReactivating()).toBe(false);
    store.dispatch(setLiteReactivating(true));
    expect(isReactivating()).toBe(false);
  });

  test.each([
    ['waits until a sheet that has opened over its page is closed', 'Nudge', 1],
    ['ends if the user has gone on to another page', 'Other', 0],
  ] as const)('%s', async (_, opened, count) => {
    const { promise, resolve } = Promise.withResolvers<ActionResponse>();
    answers[reactivate.type] = promise;
    await openPage(home(reactivate));
    await tap();
    await act(async () => navigation.navigate(opened));
    resolve(asksForPin);
    await settle();
    expect(pinPages()).toBe(0);
    await act(async () => navigation.goBack());
    await settle();
    expect(pinPages()).toBe(count);
    await (count && endPinPage());
  });

  test('is requested only once by two quick taps', async () => {
    const { promise, resolve } = Promise.withResolvers<ActionResponse>();
    answers.ACTIVATE = promise;
    await openPage(home({ type: 'ACTIVATE' }));
    await tap();
    await tap();
    await settle();
    expect(asked).toHaveLength(1);
    resolve({ actionSuccess: true });
  });
});

test('a card whose icon is a text is shown without an icon', async () => {
  await openPage({ ...home(), icon: 'wallet.png' as never });
  expect(screen.getByText('Reactivate zeniUPI Plus')).toBeOnTheScreen();
});

test('a tap on a wallet that the phone has opens its management page', async () => {
  await giveWallet(mobileNumber, '500');
  await openPage(home({ type: 'ACTIVATE' }));
  await fireEvent.press(screen.getByText('zeniUPI Plus Balance:  ₹500'));
  await waitFor(() =>
    expect(push).toHaveBeenCalledWith(
      'home',
      expect.objectContaining({ url: '/upi_lite/management' }),
    ),
  );
});

describe('the refresh button', () => {
  const refresh = { value: { image: { source: 'refresh.png' } }, action: { type: 'REFRESH_LITE' } };
  const management: Shown = {
    cardType: 'BALANCE_CARD',
    title: { value: { text: 'UPI Lite', actionButtons: [refresh] } },
  };
  const sign = () => screen.getByRole('button', { name: 'Refresh balance' });

  test.each<[string, ActionResponse | undefined, boolean]>([
    ['fails', undefined, true],
    ['is refused', { actionSuccess: false }, true],
    ['is not sent', undefined, false],
  ])('can be tapped again after a refresh that %s', async (_, response, isOnline) => {
    answers.REFRESH_LITE = response;
    store.dispatch(updateInternetConnection(isOnline));
    await openPage(management);
    await fireEvent.press(sign());
    await waitFor(() => expect(sign()).toBeEnabled());
    store.dispatch(updateInternetConnection(true));
    asked = [];
    await fireEvent.press(sign());
    await waitFor(() => expect(asked).toHaveLength(1));
  });

  test('is disabled until the new balance is there, even on a new card, but not for ever', async () => {
    answers.REFRESH_LITE = { actionSuccess: true };
    await openPage(management);
    await fireEvent.press(sign());
    await show(management);
    await settle();
    expect(sign()).toBeDisabled();
    await act(async () => store.dispatch(setLiteBalanceUpdating(false)));
    expect(sign()).toBeEnabled();

    jest.useFakeTimers();
    await fireEvent.press(sign());
    expect(sign()).toBeDisabled();
    await act(() => jest.advanceTimersByTimeAsync(60_000));
    expect(sign()).toBeEnabled();
    jest.useRealTimers();
  });
});
