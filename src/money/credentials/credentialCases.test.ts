/*
 * Runs the actions of credentialCases with a mocked view and the app's real store, while the
 * simulated library plays the PIN page. run starts a case, and pinPageEnds then reports how the
 * user left the page. The tests look at what follows: calls to the server, loaders and messages in
 * the store, logged events and pages that are opened. Some cases return before the PIN is typed
 * and others only after it, which decides whether a test may await run at once.
 */
import { waitFor } from '@testing-library/react-native';
import { store } from '@/app/store';
import type { RiloUpiCallback } from '@/native/contracts/npciLibrary';
import { phone } from '@/native/simulated/phone';
import type { ActionParams } from '@/network/wire/action';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import { storeNPCIKey, storeNPCIToken } from '@/npci/storedCredentials';
import { dismissSnack } from '@/platform/ui/UiContextSlice';
import type { ActionCase } from '@/serverPages/actions/ActionInvocation';
import { userSignedOut } from '@/session/session';
import { credentialCases } from './credentialCases';

/**
 * Jest moves jest.mock above the imports and lets its factory use only outer variables whose names
 * begin with "mock". The list is read when a page is opened, by which time it has been set.
 */
let mockOpened: [route: string, params: PageRouteParams][] = [];

jest.mock('@/navigation/navigationService', () => ({
  pushOnTop: (...opened: [string, PageRouteParams]) => void mockOpened.push(opened),
}));

const startCall = jest.fn();
const setClientActionLoading = jest.fn();
const setDidCLActionFail = jest.fn();

/** Answers the calls for a new token. */
globalThis.fetch = async () => Response.json({});

beforeEach(async () => {
  await phone.reset();
  jest.clearAllMocks();
  // clearAllMocks forgets the calls but keeps return values, so without this line the held promise
  // of one test would be returned in the next.
  startCall.mockResolvedValue({});
  mockOpened = [];
  store.dispatch(dismissSnack());
  await storeNPCIKey('held-key', 1);
  // The credDetails of these tests have no token, so a stored one is needed for the PIN page to
  // open.
  await storeNPCIToken('held-token', 1);
});

const credDetails = { credType: ['balance'], txnId: ['T1'], mobileNumber: '9' };
const uiState = () => store.getState().UiContext;

/**
 * Each run gets a new capture object and so counts as a view of its own.
 */
function run(type: keyof typeof credentialCases, params: ActionParams, formData = {}) {
  phone.answer('RiloUpiHandlerModule', 'getCredentialInSameTask', undefined);
  const view = { startCall, setClientActionLoading, setDidCLActionFail, capture: {} };
  const runCase: ActionCase = credentialCases[type];
  const action = { type, params, tracking: { ck: 'LITE' } };
  return runCase({ action, options: { formData }, view });
}

/** Waits until the PIN page has been asked for, and has the library report how it ended. */
async function pinPageEnds(fields: Partial<RiloUpiCallback>) {
  const asked = () => phone.calls('RiloUpiHandlerModule', 'getCredentialInSameTask');
  // A report that came before the request would find no capture to end.
  await waitFor(() => expect(asked()).toHaveLength(1));
  const report = (callback: Partial<RiloUpiCallback>) =>
    phone.raise('RiloUpiHandlerModule', 'RILO_UPI_CALLBACK', callback);
  report({ callbackType: 'RILO_UPI_LIFECYCLE_CALLBACK', lifecycleState: 'created' });
  // The fields come last, so a test can replace the callbackType too, as the one with
  // SYNC_REQUIRED does.
  report({ callbackType: 'RILO_UPI_CREDENTIAL_CALLBACK', ...fields });
}

describe('a balance check', () => {
  const check = () =>
    run('KVUPI__BANK_ACCOUNT_CHECK_BALANCE_CLIENT', {
      bankAccountUniqueId: 'B1',
      clLibraryAction: { params: { credDetails } },
      postExecuteAction: { type: 'CHECK', params: { txnId: 'T1' } },
    });

  test('sends the credential to the server, and shows as loading until the answer', async () => {
    const call = Promise.withResolvers<unknown>();
    startCall.mockReturnValue(call.promise);
    // The balance check returns while the PIN page is still open, so it can be awaited before the
    // page ends.
    await check();
    await pinPageEnds({ credentialResultData: 'block' });
    // The params of postExecuteAction are joined with the credential and with the account from the
    // action's own params.
    const actionRequestContext = {
      type: 'CHECK',
      credBlock: 'block',
      txnId: 'T1',
      bankAccountUniqueId: 'B1',
    };
    expect(startCall.mock.calls).toEqual([
      [{ payload: { actionRequestContext }, noTimeout: true }],
    ]);
    // The call hasn't been answered yet, so loading was switched on but not off.
    expect(setClientActionLoading.mock.calls).toEqual([[true]]);
    call.resolve({});
    await waitFor(() => expect(setClientActionLoading).toHaveBeenLastCalledWith(false));
  });

  test.each<[Partial<RiloUpiCallback>, message: string | undefined]>([
    [{ error: 'USER_ABORTED' }, undefined],
    [{ error: 'BAD_KEY' }, 'Transaction failed, please retry again'],
    [{ callbackType: 'RILO_UPI_LITE_ERROR_CALLBACK', error: 'SYNC_REQUIRED' }, undefined],
  ])('that ends with %j stops loading and reports the failure', async (fields, message) => {
    await check();
    await pinPageEnds(fields);
    await waitFor(() => expect(setClientActionLoading).toHaveBeenLastCalledWith(false));
    expect(setDidCLActionFail.mock.calls).toEqual([[true]]);
    expect(uiState().snackbar?.message).toBe(message);
    // In capture.test.ts the page still counts as open after SYNC_REQUIRED, so here it takes the
    // handling of this case to reset the flag.
    expect(store.getState().CLStore.isCLScreenActive).toBe(false);
    const report = phone.events.find(({ name }) => name === 'UPI_ACTION_FAILURE');
    expect(report?.attributes).toMatchObject({ txnId: '["T1"]', transactionType: '["balance"]' });
  });
});

test.each([{ credentialResultData: 'block' }, { error: 'USER_ABORTED' }])(
  'after %j, the payment page opens to register the wallet of the chosen account',
  async (fields) => {
    const params = {
      clLibraryAction: { params: { credDetailsHashMap: { B1: credDetails } } },
      postExecuteAction: { type: 'REGISTER', params: { kind: 'lite' } },
    };
    // The account chosen in the form picks its entry from credDetailsHashMap. The promise isn't
    // awaited yet, because it settles only after the PIN page has ended.
    const done = run('CLIENT_CREATE_REGISTER_LITE_CRED_BLOCK', params, { selectBankAccount: 'B1' });
    // Checked without any await in between: the loader has to be up as soon as the case starts.
    expect(uiState().lottieLoader).toEqual({ source: 'TXN_PROCESSING_LOTTIE' });
    await pinPageEnds(fields);
    await done;
    expect(uiState().lottieLoader).toBeUndefined();
    const ids = { bankAccountUniqueId: 'B1', upiRequestId: 'T1', mobileNumber: '9' };
    // After a cancel the page opens all the same, with an undefined credBlock. The ids come from
    // the chosen account: its txnId ['T1'] gives the upiRequestId "T1".
    expect(mockOpened).toEqual([
      [
        'UPIRoute',
        {
          url: '/txn/paymode/status',
          retAction: { type: 'REGISTER', params: { kind: 'lite', ...ids } },
          requestParams: { credBlock: fields.credentialResultData },
          transactionMode: 'UPI',
        },
      ],
    ]);
  },
);

test('a PIN that is typed after its user has signed out registers no wallet for the next user', async () => {
  const params = { clLibraryAction: { params: { credDetailsHashMap: { B1: credDetails } } } };
  const done = run('CLIENT_CREATE_REGISTER_LITE_CRED_BLOCK', params, { selectBankAccount: 'B1' });
  // The user changes after the tap but before the PIN arrives, so the credential belongs to
  // someone who is no longer signed in.
  store.dispatch(userSignedOut());
  await pinPageEnds({ credentialResultData: 'block' });
  await done;
  // Although the registration is dropped, its loader has to go, or it would cover the screen of
  // the next user.
  expect(uiState().lottieLoader).toBeUndefined();
  expect(mockOpened).toEqual([]);
});

test('a registration without the payment page only reports its click event', async () => {
  const done = run('KVUPI__REGISTER_UPI_LITE', { credDetails });
  await pinPageEnds({ credentialResultData: 'block' });
  await done;
  expect(phone.events).toContainEqual(expect.objectContaining({ name: 'LITE_wd_it' }));
  // This case opens the PIN page, yet the credential that comes back isn't sent through the view's
  // startCall.
  expect(startCall).not.toHaveBeenCalled();
});

test('a loader covers the screen until the check for eligible banks has ended', async () => {
  const call = Promise.withResolvers<unknown>();
  startCall.mockReturnValue(call.promise);
  await run('KVUPI__LITE_ELIGIBLE_BANKS_CHECK', {});
  expect(uiState().lottieLoader).toEqual({ source: 'loader', isEntryLoader: true });
  // A failed call resolves with an error instead of rejecting. The loader must go then too.
  call.resolve({ error: { status: 'FETCH_ERROR' } });
  await waitFor(() => expect(uiState().lottieLoader).toBeUndefined());
});

test('a wallet counts as being reactivated only until the call has ended', async () => {
  const isReactivating = () => store.getState().UPILiteStore.liteReactivating;
  const call = Promise.withResolvers<unknown>();
  startCall.mockReturnValue(call.promise);
  // Returns while the call is still running, which lets the test see the flag before and after the
  // answer.
  await run('KVUPI__UPI_LITE_MANUAL_REACTIVATION', {});
  expect(isReactivating()).toBe(true);
  call.resolve({});
  await waitFor(() => expect(isReactivating()).toBe(false));
});
