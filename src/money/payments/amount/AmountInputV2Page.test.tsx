import { act, screen, userEvent, waitFor } from '@testing-library/react-native';
import { store } from '@/app/store';
import { handleDataSyncResponse } from '@/db/dataSyncWriters';
import { resolveIntent } from '@/entry/launch/beginEntry';
import { TransactionRepository } from '@/money/history/TransactionRepository';
import { phone } from '@/native/simulated/phone';
import { navigationRef } from '@/navigation/navigationRef';
import { goBack, push } from '@/navigation/navigationService';
import { Routes } from '@/navigation/Routes';
import type { DataSyncResponse } from '@/network/wire/dataSync';
import type { PageFetchRequest, PageNudges, PageResponse } from '@/network/wire/page';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import type { SendMoneyRequestContext } from '@/network/wire/payment';
import { updateFetchContactVpaState } from '@/people/contacts/ContactsSlice';
import { PayeeDetailsCacheMap } from '@/people/payees/PayeeDetailsDataStore';
import { updateInternetConnection } from '@/platform/device/DeviceInfoSlice';
import { remoteValue, updateConfigStore } from '@/platform/remoteConfig/RemoteConfigSlice';
import { launchApp, openPages, settle } from '@/testing/launchApp';
import type { AmountWidgetProps } from './UPIAmountWidget';

/** The props with which the page has drawn its amount widget last. */
let mockWidget: AmountWidgetProps;
/**
 * Grows by one per mount and not per render, so an unchanged number means that the page has kept
 * its state.
 */
let mockWidgets = 0;
// Jest moves this call above the imports, and its factory may refer to outer variables only if
// their names begin with "mock". React is required inside for the same reason.
jest.mock('./UPIAmountWidget', () => {
  const { useState } = jest.requireActual<typeof import('react')>('react');
  return {
    UPIAmountWidget: (props: AmountWidgetProps) => {
      // A state initializer runs when the component mounts and is skipped on later renders.
      useState(() => (mockWidgets += 1));
      mockWidget = props;
      return null;
    },
  };
});

const MEERA = 'meera@kavora';
/**
 * Goes into the answers with its lifetimes; a test that needs a "softTTL" of 0 has to write it
 * after the spread, or 60_000 would win.
 */
const fresh = { dataSyncStatus: true, hasDataChanged: true, softTTL: 60_000, hardTTL: 60_000 };
const about = (vpa: string, name: string, mcc = '0000'): DataSyncResponse => ({
  type: 'KVUPI__PAYEE_DETAILS_STATIC',
  ...fresh,
  digest: 'd',
  vpa,
  name,
  mcc,
});

let close: () => Promise<void>;
let asked: PageFetchRequest[];
let answer: (request: PageFetchRequest) => PageResponse | Promise<PageResponse>;

beforeEach(async () => {
  await phone.reset();
  // The map lives in its module, so a payee from one test would otherwise be known in the next.
  PayeeDetailsCacheMap.resetCacheMap();
  close = await launchApp('ACTIVE');
  asked = [];
  answer = () => ({ dataSyncResponses: [] });
  // Replaced after the launch, so the requests of the start aren't noted. Other pages get a simple
  // answer and aren't noted either, which keeps the counts below about the amount page alone.
  globalThis.fetch = async (_, init) => {
    const request = JSON.parse((init?.body as string | undefined) ?? '{}') as PageFetchRequest;
    if (request.pageUri !== '/txn/amt/v3') {
      return new Response(JSON.stringify({ RESPONSE: { slots: [{ elementId: 'other' }] } }));
    }
    // Noted before the answer is awaited, so a test can count a request that is never answered.
    asked.push(request);
    return new Response(JSON.stringify({ RESPONSE: await answer(request) }));
  };
});
afterEach(() => close());

/**
 * The context is copied, so that two openings never share one object even if a test passes the
 * same constant twice.
 */
async function open(requestContext: SendMoneyRequestContext, more: Partial<PageRouteParams> = {}) {
  await act(async () =>
    push(Routes.AmountInputV2, {
      url: '/txn/amt/v3',
      requestContext: { ...requestContext },
      ...more,
    }),
  );
  await settle();
}

/**
 * Gives undefined if the widget has no pay button, so expecting false also proves that there is
 * one.
 */
const isHeld = () => mockWidget.widgetData.payButton?.value?.disabled;
const never = () => new Promise<never>(() => undefined);
const setOnline = (isOnline: boolean) =>
  act(async () => void store.dispatch(updateInternetConnection(isOnline)));

test('a known payee is shown at once and stays if the server reports no change', async () => {
  await handleDataSyncResponse(about(MEERA, 'Meera Iyer'));
  // Does nothing until the request arrives and puts the real resolver in its place. Opening the
  // page waits for things to settle, so the answer can be given afterwards.
  let tell: (page: PageResponse) => void = () => undefined;
  answer = () => new Promise((resolve) => (tell = resolve));
  await open({ mode: 'VPA', paymentAddress: MEERA });
  expect(screen.getByText('Meera Iyer')).toBeOnTheScreen();
  expect(isHeld()).toBe(false);

  const type = 'KVUPI__PAYEE_DETAILS_STATIC';
  // The answer carries neither name nor category, so both must come from what was stored before
  // the page opened.
  tell({ dataSyncResponses: [{ type, vpa: MEERA, dataSyncStatus: true, hasDataChanged: false }] });
  await settle();
  expect(screen.getByText('Meera Iyer')).toBeOnTheScreen();
  expect(mockWidget.payeeDetails).toMatchObject({ name: 'Meera Iyer', mcc: '0000' });
});

test('the user is told if a mobile number turns out to have another address than the phone knew, once they see the page', async () => {
  const mobile = '9876500002';
  const number = {
    type: 'KVUPI__PHONE_TO_VPA',
    ...fresh,
    digest: 'd',
    mobile,
    softTTL: 0,
  } as const;
  await handleDataSyncResponse({ ...number, vpa: MEERA });
  await handleDataSyncResponse(about(MEERA, 'Meera Iyer'));
  let tell: (page: PageResponse) => void = () => undefined;
  answer = () => new Promise((resolve) => (tell = resolve));
  await open({ mode: 'CONTACT', paymentAddress: mobile });
  expect(screen.getByText(`UPI ID: ${MEERA}`)).toBeOnTheScreen();

  // Another page covers the amount page when the new address arrives, so no message may appear
  // yet. It is expected only after going back.
  await act(async () => push(Routes.Home, { url: '/demo' }));
  tell({ dataSyncResponses: [{ ...number, vpa: 'new@kavora' }, about('new@kavora', 'Somebody')] });
  await settle();
  expect(store.getState().UiContext.snackbar?.message).toBeUndefined();

  await act(async () => goBack());
  expect(screen.getByText('UPI ID: new@kavora')).toBeOnTheScreen();
  expect(store.getState().UiContext.snackbar?.message).toMatch(/^This number has a new UPI ID/);
});

test('a payee that the server has just described stays when the page is fetched again', async () => {
  const type = 'KVUPI__PAYEE_DETAILS_STATIC';
  // A request with a digest is told that nothing has changed, and one without gets the full
  // description. The payee of the second fetch can thus only come from the first answer.
  answer = ({ dataSyncRequests }) => ({
    dataSyncResponses: dataSyncRequests?.some((request) => request.type === type && request.digest)
      ? [{ type, vpa: MEERA, dataSyncStatus: true, hasDataChanged: false }]
      : [{ ...about(MEERA, 'Meera Iyer', '5411'), softTTL: 0 }],
  });
  await open({ mode: 'VPA', paymentAddress: MEERA });
  await open({ mode: 'VPA', paymentAddress: MEERA }, { clientRefetchPage: true });
  await waitFor(() => expect(asked).toHaveLength(2));
  await settle();
  expect(screen.getByText('Meera Iyer')).toBeOnTheScreen();
  expect(mockWidget.payeeDetails).toMatchObject({ mcc: '5411' });
});

test('a payee of a category without credit cards can be paid once the server has described them', async () => {
  // The code itself brings the name, the category 6211 and the amount 50. The name is shown even
  // offline, but the button stays held and nothing is asked.
  const code = 'upi://pay?pa=broker@kavora&pn=BROKER&mc=6211&am=50';
  answer = never;
  await setOnline(false);
  await open({ mode: 'SCAN', paymentAddress: code });
  expect(screen.getByText('Broker')).toBeOnTheScreen();
  expect([isHeld(), asked.length]).toEqual([true, 0]);

  await setOnline(true);
  await waitFor(() => expect(asked).toHaveLength(1));
  // Back online, the request for this payee is marked as mandatory, and the button is still held
  // because the answer never comes.
  expect(asked[0]?.dataSyncRequests).toContainEqual(
    expect.objectContaining({ paymentAddress: 'broker@kavora', mandatory: true }),
  );
  expect(isHeld()).toBe(true);

  // The pending request keeps its endless promise. Going offline and online again makes the page
  // ask once more, and that request finds the new answer.
  answer = () => ({ dataSyncResponses: [about('broker@kavora', 'Broker & Sons', '6211')] });
  await setOnline(false);
  await setOnline(true);
  await waitFor(() => expect(isHeld()).toBe(false));
  expect(screen.getByText('Broker & Sons')).toBeOnTheScreen();
});

test('a bill whose category takes no credit cards can be paid at once', async () => {
  // The payment brings its category along, and the server's answer describes no payee, yet the
  // button isn't held.
  await open({ mode: 'BILLS', paymentAddress: 'loans@kavora', mcc: '6012', amount: '500' });
  expect(isHeld()).toBe(false);
});

test('another payment resets the open page, and a late answer for the first one is ignored', async () => {
  let tell: (page: PageResponse) => void = () => undefined;
  answer = () => new Promise((resolve) => (tell = resolve));
  const bill = { mode: 'BILLS', paymentAddress: 'power@kavora', payeeName: 'Power' } as const;
  await open({ ...bill, upiRequestId: 'r1', amount: '100', description: 'March' });
  const first = mockWidgets;
  // Keeps the resolver of the first request, which is used after the second payment has opened.
  const tellFirst = tell;
  answer = () => ({});
  await open({ ...bill, upiRequestId: 'r2', amount: '200', description: 'April' });
  tellFirst({ dataSyncResponses: [about('other@kavora', 'Other')] });
  await settle();
  // The second payment took over the open page instead of adding one, and the widget was mounted
  // exactly once more. The name is still "Power", although the late answer said "Other".
  expect(openPages().filter((url) => url === '/txn/amt/v3')).toHaveLength(1);
  expect(mockWidgets).toBe(first + 1);
  expect(screen.getByText('April')).toBeOnTheScreen();
  expect(mockWidget).toMatchObject({
    upiRequestId: 'r2',
    payeeDetails: { name: 'Power' },
    widgetData: { amountInput: { value: '200' } },
  });
});

test('a declined payment returns to its open page with its order', async () => {
  const bill = {
    mode: 'BILLS',
    paymentAddress: 'power@kavora',
    type: 'KVUPI__SEND_MONEY',
  } as const;
  // Only this context has the order "r1", the amount and the lock on editing. The second opening
  // passes the bare bill as its request and carries this context in the started payment, so the
  // values expected below must come from there.
  const context = { ...bill, upiRequestId: 'r1', amount: '100', editable: false };
  await open(context);
  const first = mockWidgets;
  const failedTxnResponseContext = { errorTitle: 'Declined' };
  await open(bill, {
    requestParams: { failedTxnResponseContext },
    screenParams: { started: { context, amount: '100', note: '' } },
  });
  expect(mockWidgets).toBe(first);
  expect(mockWidget).toMatchObject({
    upiRequestId: 'r1',
    failedTxnResponseContext,
    widgetData: { amountInput: { value: '100', disabled: true } },
  });
  // Without a started payment the same bill counts as a new one: the widget is mounted again and
  // the order is gone.
  await open(bill);
  expect(mockWidgets).toBe(first + 1);
  expect(mockWidget.upiRequestId).toBeUndefined();
});

const INVALID = '/txn/amt/errorScreen/invalidQR';
/**
 * Waits in real time, inside act so that React handles the updates that timers cause.
 */
const wait = (ms: number) => act(async () => new Promise((resolve) => setTimeout(resolve, ms)));

test('a code without a payee leads back to the scanner that has read it', async () => {
  const screenParams = { isFullScreen: true };
  // The code has a name but no address to pay to. The button is held, and no request is made
  // before the error opens.
  await open({ mode: 'SCAN', paymentAddress: 'upi://pay?pn=Shop' }, { screenParams });
  expect(isHeld()).toBe(true);
  await waitFor(() => expect(openPages().at(-1)).toBe(INVALID));
  expect(asked).toEqual([]);
  await act(async () => goBack());
  await settle();
  // Closing the error removes the amount page too. The remaining route is told to show the scanner
  // again.
  expect(navigationRef.getRootState()?.routes).toMatchObject([
    { name: Routes.BottomTab, params: { params: { closeCamera: true, showScanner: true } } },
  ]);
});

test('if another app names no payee, it is told at once and the user sees one error', async () => {
  await act(async () => resolveIntent('upi://pay?pn=Shop'));
  await waitFor(() => expect(openPages()).toEqual(['/txn/amt/v3', INVALID]));
  await act(async () => goBack());
  await settle();
  expect(phone.calls('UPIPayHandlerModule').at(-1)?.args).toEqual([{ Status: 'FAILURE' }, 0]);
  // Leaves time for an error that is opened with a delay. The list of pages then shows that no
  // second one has come.
  await wait(1100);
  expect(openPages()).toEqual(['/txn/amt/v3']);
});

test('an invalid code opens no error once the user has left', async () => {
  await open({ mode: 'SCAN', paymentAddress: 'upi://pay?pn=Shop' });
  // Leaves before the error has opened; the wait then covers the time in which it could still
  // appear.
  await act(async () => goBack());
  await wait(1100);
  expect(openPages()).not.toContain(INVALID);
});

test('when a sheet from the server closes, the page closes too', async () => {
  const BOTTOMSHEET: PageNudges['BOTTOMSHEET'] = { pageResponse: { slots: [] } };
  answer = () => ({ pageData: { pageNudges: { BOTTOMSHEET } } });
  await open({ mode: 'CONTACT', paymentAddress: '9876500009' });
  await wait(600);
  // The tabs, the amount page and the sheet. One step back must remove both the sheet and the page
  // under it, which leaves one.
  expect(openPages()).toHaveLength(3);
  await act(async () => goBack());
  await settle();
  expect(openPages()).toHaveLength(1);
});

test('if the ledger is on, the page shows the last transaction and leads to the earlier ones', async () => {
  const { writeTransactionsToDb } = TransactionRepository;
  // The transaction with the higher timestamp is the last one, so the page has to show 350 and not
  // 700. Both timestamps lie at the very start of 1970, hence the date in the text.
  await writeTransactionsToDb([
    { transactionId: 't1', epochTimestamp: 1, payeeVpa: MEERA, amount: 700 },
    { transactionId: 't2', epochTimestamp: 2, payeeVpa: MEERA, amount: 350 },
  ]);
  const { configStore } = store.getState().RemoteConfig;
  const transaction_ledger_config = remoteValue('{"enableP2PLedger":true}');
  // The ledger setting is put over the current configuration, and the contact state is set with it
  // before the page opens.
  await act(async () => {
    store.dispatch(updateConfigStore({ ...configStore, transaction_ledger_config }));
    store.dispatch(updateFetchContactVpaState(true));
  });
  await open({ mode: 'VPA', paymentAddress: MEERA });
  await waitFor(() => expect(screen.getByText('₹ 350 on 01 January ‘70')).toBeOnTheScreen());
  await userEvent.press(screen.getByText(`UPI ID: ${MEERA}`));
  await settle();
  expect(openPages().at(-1)).toBe('/client/p2pTxnList');
  // Puts back the earlier configuration, so that the ledger doesn't stay switched on in the store.
  await act(async () => void store.dispatch(updateConfigStore(configStore)));
});
