import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { App } from '@/app/App';
import { store } from '@/app/store';
import { nativeModule } from '@/native/nativeModule';
import { phone } from '@/native/simulated/phone';
import { navigationRef } from '@/navigation/navigationRef';
import { navigateToHomepage, push, reloadCurrentPage } from '@/navigation/navigationService';
import { Routes } from '@/navigation/Routes';
import {
  X_NPCI_MOBILE_NUMBER,
  X_NPCI_TOKEN,
  X_NPCI_TOKEN_CHALLENGE,
  X_NPCI_TOKEN_EXPIRY,
} from '@/network/headers/headerNames';
import { pageAfterDecline } from '@/network/routing/endOfPayment';
import type { Action } from '@/network/wire/action';
import type { ResponsePageType } from '@/network/wire/answer';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import { storeNPCIToken } from '@/npci/storedCredentials';
import { launchApp, openPages, settle } from '@/testing/launchApp';
import { paymentCases } from '../paymentCases';
import { createPayment } from './createPayment';

type CallStep = 'Start' | 'Pay' | 'Receipt';

/** The way in which a call fails, if it does. A promise delays the answer until it has settled. */
type Fault = 'works' | '500' | 'lost' | 'empty' | Promise<unknown>;

/** The fields of a call that this test's server reads. */
interface Sent {
  actionRequestContext?: Record<string, string>;
  pageUri?: string;
}

/** One fault for each call of a step, in their order. The last one applies to all later calls. */
let faults: Partial<Record<CallStep, Fault[]>>;
let calls: { step: CallStep; body: Sent; requestId: string | null }[];
let answerToPayment: (id: string) => object;

const receiptOf = (id: string): Action => ({
  type: 'NAVIGATION',
  url: `/txn/details_v3?transactionId=${id}&source=TRANSACTION`,
  params: { transactionstatus: 'SUCCESS' },
});
const leadingTo = (type: ResponsePageType, context: object) => ({
  actionSuccess: true,
  actionResponseContext: { type, ...context },
});

const server: Record<CallStep, (body: Sent) => object> = {
  Start: ({ actionRequestContext: { paymentAddress } = {} }) =>
    leadingTo('KVUPI__CL_ACTION', {
      clLibraryAction: {
        params: {
          credDetails: {
            credType: ['pay'],
            txnId: [`KV-${paymentAddress}`],
            mobileNumber: '9',
            payerAddr: 'asha@kavora',
            payeeAddr: paymentAddress,
            payeeName: 'MEERA IYER',
            txnAmount: '600.00',
            mPinLength: '6',
            txnTimestamp: '',
          },
        },
      },
      postExecuteAction: {
        type: 'KVUPI__SEND_MONEY',
        params: { upiRequestId: `KV-${paymentAddress}` },
      },
    }),
  Pay: ({ actionRequestContext: { upiRequestId = '' } = {} }) => answerToPayment(upiRequestId),
  Receipt: ({ pageUri }) => ({
    pageData: {
      pageTTL: 60_000,
      hardTTL: 60_000,
      pageNudges: { AUDIO: { resource: 'NPCI_TRANSACTION_AUDIO_SUCCESS' } },
    },
    slots: [{ elementId: pageUri }],
  }),
};

function stepOf({ actionRequestContext, pageUri }: Sent): CallStep | undefined {
  if (pageUri?.startsWith('/txn/details_v3')) {
    return 'Receipt';
  }
  const type = actionRequestContext?.type;
  return type === 'KVUPI__SEND_MONEY'
    ? 'Pay'
    : type?.startsWith('KVUPI__SEND_MONEY_INIT')
      ? 'Start'
      : undefined;
}

/** After an error on the PIN page, the app asks for a new token of the NPCI library. */
function tokenFor(sentHeaders: Headers): Record<string, string> {
  const challenge = sentHeaders.get(X_NPCI_TOKEN_CHALLENGE);
  return challenge
    ? {
        [X_NPCI_TOKEN]: `token-${challenge}`,
        [X_NPCI_TOKEN_EXPIRY]: '9999999999999',
        [X_NPCI_MOBILE_NUMBER]: '9',
      }
    : {};
}

async function answerCall(_: unknown, init?: RequestInit): Promise<Response> {
  const body = JSON.parse((init?.body as string | undefined) ?? '{}') as Sent;
  const sentHeaders = new Headers(init?.headers);
  const step = stepOf(body);
  if (!step) {
    const RESPONSE = { actionSuccess: true, slots: [{ elementId: 'a' }] };
    return Response.json({ RESPONSE }, { headers: tokenFor(sentHeaders) });
  }
  calls.push({ step, body, requestId: sentHeaders.get('x-request-id') });
  const [fault = 'works', ...later] = faults[step] ?? [];
  if (later.length > 0) {
    faults[step] = later;
  }
  await fault;
  if (fault === 'lost') {
    throw new TypeError('Network request failed');
  }
  if (fault === 'empty') {
    return Response.json(null);
  }
  return fault === '500'
    ? new Response('', { status: 500 })
    : Response.json({ RESPONSE: server[step](body) });
}

let close: () => Promise<void>;
beforeEach(async () => {
  await phone.reset();
  faults = {};
  calls = [];
  answerToPayment = (id) => leadingTo('DEFAULT_ACTION_RESPONSE', { action: receiptOf(id) });
  close = await launchApp('ACTIVE');
  globalThis.fetch = answerCall as typeof fetch;
  const library = nativeModule('RiloUpiHandlerModule');
  const challenge = await library.getChallenge('initial');
  const token = `token-${challenge?.clChallenge}`;
  await library.registerApp('9', token);
  await storeNPCIToken(token, Date.now() + 60_000);
  // Without a payee, the page would open an error sheet after a second.
  const requestContext = { mode: 'VPA', paymentAddress: 'meera@kavora' };
  await act(async () => push(Routes.AmountInputV2, { url: '/txn/amt/v3', requestContext }));
  await settle();
});
afterEach(() => close());

/** Starts a payment like a tap on "Pay". */
async function pay(paymentAddress = 'meera@kavora', more = {}): Promise<void> {
  await act(async () =>
    paymentCases.KVUPI__SEND_MONEY_INIT_V2({
      action: {
        type: 'KVUPI__SEND_MONEY_INIT_V2',
        params: { paymentAddress, selectedBankAccountId: 'B1', amount: 600, ...more },
      },
      view: {} as never,
    }),
  );
  await settle();
}

const { Connectivity, RiloUpiHandlerModule } = phone.modules;

async function perform(step: () => unknown): Promise<void> {
  await act(async () => void step());
  await settle();
}
const pinPage = () => RiloUpiHandlerModule.state.pinPage;
const givePin = () => perform(() => pinPage()?.submit(['123456']));
const pressBack = () => perform(() => phone.pressBack());
const setNetwork = (network: 'wifi' | 'offline') => perform(() => Connectivity.change({ network }));
async function pressRefresh(): Promise<void> {
  await fireEvent.press(screen.getByRole('button', { name: 'Refresh' }));
  await settle();
}

const callsOf = (step: CallStep) => calls.filter((call) => call.step === step);
const steps = () => calls.map(({ step }) => step).join(' ');
const snack = () => store.getState().UiContext.snackbar?.message;

const amountPage = ['bottomTab', '/txn/amt/v3'];
const paymentPage = [...amountPage, '/txn/paymode/status'];
/** The amount page has closed, so that nothing offers the same payment again. */
const sentPage = ['bottomTab', '/txn/paymode/status'];
const receiptPage = (id = 'KV-meera@kavora') => ['bottomTab/UPI', receiptOf(id).url];

test('a payment ends on its receipt, which is fetched once and plays its sound once', async () => {
  await pay();
  expect(openPages()).toEqual(paymentPage);
  await givePin();
  expect(openPages()).toEqual(receiptPage());
  expect(steps()).toBe('Start Pay Receipt');
  expect(phone.calls('SoundPlayer', 'play')).toHaveLength(1);
  const [sent] = callsOf('Pay');
  expect(sent?.body.actionRequestContext).toEqual({
    type: 'KVUPI__SEND_MONEY',
    upiRequestId: 'KV-meera@kavora',
    credBlock: expect.stringMatching(/^[0-9a-f]{64}$/),
    txnTimestamp: expect.stringMatching(/\+05:30$/),
    noTimeout: true,
    canStoreActionForRetrigger: true,
    ignoreMiddlewareRouting: true,
  });
});

test('a receipt that is fetched again plays no second sound, but the next payment does', async () => {
  for (const [index, payee] of ['meera@kavora', 'ravi@kavora'].entries()) {
    await pay(payee);
    await givePin();
    expect(openPages()).toEqual(receiptPage(`KV-${payee}`));
    await perform(reloadCurrentPage);
    expect(callsOf('Receipt')).toHaveLength(2 * (index + 1));
    expect(phone.calls('SoundPlayer', 'play')).toHaveLength(index + 1);
  }
});

test.each<[string, () => Promise<void>, string | undefined]>([
  ['is left', pressBack, undefined],
  [
    'closes by itself',
    () => perform(() => phone.raise('RiloUpiHandlerModule', 'RILO_UPI_CALLBACK', pageIsGone)),
    undefined,
  ],
  [
    'fails',
    () => perform(() => phone.raise('RiloUpiHandlerModule', 'RILO_UPI_CALLBACK', pageHasFailed)),
    'Transaction failed, please try again',
  ],
])(
  'a PIN page that %s leads back to the amount, and the next try pays',
  async (_, end, message) => {
    await pay();
    await end();
    expect([openPages(), snack()]).toEqual([amountPage, message]);
    await pay();
    await givePin();
    expect(openPages()).toEqual(receiptPage());
    expect(callsOf('Pay')).toHaveLength(1);
  },
);

const pageIsGone = {
  callbackType: 'RILO_UPI_LIFECYCLE_CALLBACK',
  lifecycleState: 'destroyed',
};
const pageHasFailed = { callbackType: 'RILO_UPI_CREDENTIAL_CALLBACK', error: 'FAILED' };

test('a payment page that is mounted again after an error starts no second payment', async () => {
  await pay();
  const params = navigationRef.getCurrentRoute()?.params as PageRouteParams;
  const mountedAgain = createPayment({ show: () => undefined, handlePageNudges: () => undefined });
  await perform(() => mountedAgain.visit(params));
  expect([steps(), openPages()]).toEqual(['Start', ['bottomTab/UPI']]);
});

test('a late answer from before Android drew the app anew doesn’t disturb the next payment', async () => {
  const { promise, resolve } = Promise.withResolvers<void>();
  faults.Pay = [promise, 'works'];
  await pay();
  await givePin();
  await close();
  close = (await render(<App />)).unmount;
  await settle();
  await pay('ravi@kavora');
  await perform(resolve);
  await givePin();
  expect(openPages()).toEqual(receiptPage('KV-ravi@kavora'));
});

test('a double tap starts one payment, which asks for no PIN after the user has left', async () => {
  const { promise, resolve } = Promise.withResolvers<void>();
  faults.Start = [promise];
  await pay();
  await pay();
  expect(steps()).toBe('Start');
  await pressBack();
  await perform(resolve);
  expect([openPages(), pinPage()]).toEqual([amountPage, null]);
});

test('a payment that the user has left opens no page when it is declined during the next one', async () => {
  const start = Promise.withResolvers<void>();
  const payment = Promise.withResolvers<void>();
  const { Start } = server;
  server.Start = (body) =>
    body.actionRequestContext?.paymentAddress === 'late@kavora'
      ? leadingTo('FAILED_TXN_RESPONSE', { dataMap: { paymentAddress: 'late@kavora' } })
      : Start(body);
  faults = { Start: [start.promise, 'works'], Pay: [payment.promise] };
  await pay('late@kavora');
  await pressBack();
  await pay();
  await givePin();
  await perform(start.resolve);
  expect(openPages()).toEqual(sentPage);
  await perform(payment.resolve);
  expect(openPages()).toEqual(receiptPage());
  server.Start = Start;
});

test.each<[string, Fault[], () => Promise<void>, string]>([
  ['the phone is offline', [], () => setNetwork('offline'), 'Start Pay Receipt'],
  ['the server fails', ['500'], async () => undefined, 'Start Pay Pay Receipt'],
  ['the answer is empty', ['empty'], async () => undefined, 'Start Pay Pay Receipt'],
])(
  'if %s, the payment is pending until the user presses "Refresh"',
  async (_, met, cut, expected) => {
    faults.Pay = [...met, 'works'];
    await pay();
    await cut();
    await givePin();
    expect(screen.getByText('Payment pending')).toBeOnTheScreen();
    await setNetwork('wifi');
    await pressRefresh();
    expect([openPages(), steps()]).toEqual([receiptPage(), expected]);
    const [first, ...repeats] = callsOf('Pay').map(({ body }) => body);
    expect(repeats).toEqual(repeats.map(() => first));
  },
);

test('a call whose answer was lost is repeated with the same request id', async () => {
  faults.Pay = ['lost', 'works'];
  faults.Receipt = ['500', 'works'];
  await pay();
  await givePin();
  await waitFor(() => expect(openPages()).toEqual(receiptPage()));
  await settle();
  expect(steps()).toBe('Start Pay Pay Receipt Receipt');
  expect(new Set(callsOf('Pay').map(({ requestId }) => requestId)).size).toBe(1);
});

test('a payment can follow a pending one, and the first credential is stored and reported nowhere', async () => {
  // The first six answer all attempts to send the first payment, the others the second payment.
  faults.Pay = [...Array<Fault>(6).fill('lost'), '500', 'works'];
  await pay();
  await givePin();
  await waitFor(() => screen.getByText('Payment pending'));
  const { credBlock = '' } = callsOf('Pay')[0]?.body.actionRequestContext ?? {};
  expect(credBlock).not.toBe('');
  expect(JSON.stringify([store.getState(), phone.events, phone.callLog])).not.toContain(credBlock);

  await perform(() => push(Routes.Home, { url: '/another' }));
  await pay('ravi@kavora');
  await givePin();
  await pressRefresh();
  expect(openPages()).toEqual(receiptPage('KV-ravi@kavora'));
  const paidLater = callsOf('Pay').slice(6);
  expect(paidLater.map(({ body }) => body.actionRequestContext?.upiRequestId)).toEqual([
    'KV-ravi@kavora',
    'KV-ravi@kavora',
  ]);
});

test.each(['KVUPI__UPI_LITE_REGISTER_ARPC', 'CLIENT_UPDATE_CL_GET_BALANCE_ACTION'] as const)(
  'the page of the wallet’s step %s replaces the payment page',
  async (type) => {
    const action = { type: 'NAVIGATION', url: '/next', params: {} };
    answerToPayment = () =>
      leadingTo(type, { postExecuteAction: action, navigationAction: action });
    await pay();
    await givePin();
    expect(openPages()).toEqual(['bottomTab', '/next']);
  },
);

test('the back key can’t stop a payment that is being sent, and an answer without a page leads home', async () => {
  const { promise, resolve } = Promise.withResolvers<void>();
  faults.Pay = [promise];
  answerToPayment = () => leadingTo('TOAST_MESSAGE', {});
  await pay();
  await givePin();
  await pressBack();
  expect(openPages()).toEqual(sentPage);
  await perform(resolve);
  expect(openPages()).toEqual(['bottomTab/UPI']);
});

test('a declined bill can be paid again only as long as the app knows its order', async () => {
  const bill = { paymentAddress: 'power@kavora', mode: 'BILLS' };
  answerToPayment = () =>
    leadingTo('FAILED_TXN_RESPONSE', {
      errorTitle: 'Wrong UPI PIN',
      primaryCta: 'TRY_AGAIN',
      bankAccountUniqueId: 'B1',
      dataMap: bill,
    });
  await perform(() => navigateToHomepage());
  await pay('power@kavora', { mode: 'BILLS', upiRequestId: 'r1', amount: '299.00', note: 'May' });
  await givePin();
  expect(openPages()).toEqual(['bottomTab/UPI', '/txn/amt/v3', '/client/BuisnessDecline']);
  await perform(() => fireEvent.press(screen.getByRole('button', { name: 'Try again' })));
  expect(callsOf('Start').at(-1)?.body.actionRequestContext).toMatchObject({
    ...bill,
    upiRequestId: 'r1',
    amount: 299,
  });

  // The app no longer knows which order this decline belongs to.
  await pressBack();
  await perform(() => navigateToHomepage());
  const decline = { dataMap: bill, bankAccountUniqueId: 'B1', primaryCta: 'TRY_AGAIN' };
  await perform(() => push(Routes.AmountInputV2, pageAfterDecline(decline)));
  expect(screen.queryByRole('button', { name: 'Try again' })).toBeNull();
  expect(screen.getByRole('button', { name: 'Done' })).toBeOnTheScreen();
  await pressBack();
  await waitFor(() => expect(openPages()).toEqual(['bottomTab/UPI']));
});
