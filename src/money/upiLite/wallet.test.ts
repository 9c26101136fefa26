import { giveWallet } from '@/app/development/giveWallet';
import { store } from '@/app/store';
import { getCLCredentials } from '@/money/credentials/getCLCredentials';
import type { RiloUpiHandlerModule } from '@/native/contracts/npciLibrary';
import { phone } from '@/native/simulated/phone';
import { push } from '@/navigation/navigationService';
import { Aapi } from '@/network/client/Aapi';
import type { Action } from '@/network/wire/action';
import type { UPILiteStep } from '@/network/wire/npci';
import { updateCLStore } from '@/npci/CLContextSlice';
import { RiloUpiHandler } from '@/npci/RiloUpiHandler';
import {
  setLiteBalanceUpdating,
  updateUPILiteAccountDetail,
  updateUPILiteCLState,
} from '@/npci/UPILiteSlice';
import { holdPersistor } from '@/platform/storeRef';
import { dismissSnack } from '@/platform/ui/UiContextSlice';
import { updateSession, userSignedOut } from '@/session/session';
import {
  checkNPCIKeyUpdate,
  handleUpdateCLGetBalance,
  updateBoundState,
  updateCLAndSendBalanceFromHeader,
  updateLiteBalanceToState,
  updateUPILiteDetails,
} from './deviceSync';
import {
  getCredBlockForRegister,
  handleClSyncAndPostExecutionAction,
  handleRegisterClAndPostExecutionAction,
  handleUPILiteDeregisterAndPostExecution,
  registerUPILiteOnboardingCL,
  updateStateAndSendBalance,
} from './serverSteps';

jest.mock('@/navigation/navigationService', () => ({
  ...jest.requireActual<object>('@/navigation/navigationService'),
  push: jest.fn(),
}));
jest.mock('@/money/credentials/getCLCredentials', () => ({ getCLCredentials: jest.fn() }));

/** The request contexts of the actions that were sent to the backend. */
const sent: unknown[] = [];
jest.spyOn(Aapi.endpoints.apiCall, 'initiate').mockImplementation(({ payload }) => {
  sent.push(typeof payload === 'string' ? payload : payload.actionRequestContext);
  return (() => ({ requestId: 'call', reset: () => undefined })) as never;
});

const mobileNumber = '9000000001';
const update = (balance: string, sequence = 2) =>
  JSON.stringify({ accountRef: 'B1', sequence, balance });
const registration = { mobileNumber, accountRef: 'B1', xmlPayload: '<secret/>' };
const registrationStep: UPILiteStep = { clLibraryAction: { params: registration } };
const next: Action = { type: 'NEXT', params: { id: 1 } };
const page: Action = { type: 'NAVIGATION', url: '/closed' };

beforeEach(async () => {
  await phone.reset();
  store.dispatch(userSignedOut());
  store.dispatch(dismissSnack());
  jest.mocked(push).mockClear();
  sent.length = 0;
});
afterEach(() => {
  jest.useRealTimers();
  // Data that is only meant for the library must not appear in events, logs or messages.
  const told = JSON.stringify([phone.events, phone.callLog, store.getState().UiContext]);
  expect(told).not.toMatch(/secret|sequence/);
});

type LibraryCall = keyof RiloUpiHandlerModule;
type Fault = [call: LibraryCall, answer: unknown];
const SILENCE = new Promise<never>(() => undefined);

/** Runs a step. The library answers the next of these calls in the given way. */
async function run<Result>(step: () => Promise<Result> | Result, ...faults: Fault[]) {
  phone.events.length = 0;
  faults.forEach(([call, answer]) =>
    phone.answer('RiloUpiHandlerModule', call as 'isUPILiteBound', answer as string),
  );
  jest.useFakeTimers();
  const result = step();
  await jest.advanceTimersByTimeAsync(60_000);
  return result;
}

const delay = (...calls: LibraryCall[]) =>
  calls.forEach((call) => phone.delay('RiloUpiHandlerModule', call, 100));

function shownWallet() {
  const { upiLiteCLState, liteBalanceUpdating } = store.getState().UPILiteStore;
  const { header, accountRef } = upiLiteCLState;
  expect(liteBalanceUpdating).toBe(false);
  return [header?.isBound && accountRef, header?.upiLiteBalance];
}

/** Registers the wallet in the library only. The app hasn't heard of it. */
const registerInLibrary = () =>
  RiloUpiHandler.registerUPILiteOnboarding(mobileNumber, 'simulated-phone-1', 'B1', '<secret/>');

/** Returns the events that the app has reported, without those about the library's answers. */
const reported = () =>
  phone.events
    .filter(({ attributes }) => attributes.liteEventType === 'OTHERS')
    .map(({ name, attributes }) => [name, attributes.detail]);
const message = () => store.getState().UiContext.snackbar?.message;

describe('a refresh of the wallet', () => {
  test.each<[string, Fault[], unknown[]]>([
    ['stores what the library reports', [], ['B1', '500']],
    [
      'keeps the old balance if the new one can’t be read',
      [['getUPILiteBalance', 'no JSON']],
      ['B1', '800'],
    ],
    [
      'keeps the old balance if the library doesn’t report one',
      [['getUPILiteBalance', SILENCE]],
      ['B1', '800'],
    ],
    [
      'treats an unreadable answer as a missing wallet',
      [['isUPILiteBound', 'no JSON']],
      [false, '800'],
    ],
    ['changes nothing if the library doesn’t answer', [['isUPILiteBound', SILENCE]], ['B1', '800']],
  ])('%s', async (_, faults, expected) => {
    await giveWallet(mobileNumber, '500');
    const { upiLiteCLState } = store.getState().UPILiteStore;
    const header = { ...upiLiteCLState.header!, upiLiteBalance: '800' };
    store.dispatch(updateUPILiteCLState({ ...upiLiteCLState, header }));
    await run(updateUPILiteDetails, ...faults);
    expect(shownWallet()).toEqual(expected);
    // The next refresh works again.
    await run(updateUPILiteDetails);
    expect(shownWallet()).toEqual(['B1', '500']);
  });

  test('waits until the stored state is read back, and writes nothing if that fails', async () => {
    await giveWallet(mobileNumber, '500');
    const { upiLiteCLState } = store.getState().UPILiteStore;
    store.dispatch(userSignedOut());
    const atStart = store.getState().UPILiteStore;
    const readBack = Promise.withResolvers<void>();
    const whenRestored = jest.fn(() => readBack.promise).mockRejectedValueOnce(new Error('disk'));
    holdPersistor({ whenRestored, isRestored: () => false });
    await updateUPILiteDetails();
    const refreshed = updateUPILiteDetails();
    await new Promise((resolve) => setTimeout(resolve, 20));
    // A change at this point would take precedence over the stored wallet.
    expect(store.getState().UPILiteStore).toBe(atStart);
    store.dispatch(updateUPILiteCLState(upiLiteCLState));
    readBack.resolve();
    await refreshed;
    expect(shownWallet()).toEqual(['B1', '500']);
  });

  test('does not overwrite a wallet that is registered at the same time', async () => {
    delay('isUPILiteSupported');
    await run(() => {
      setTimeout(() => void registerUPILiteOnboardingCL(registrationStep), 50);
      return updateUPILiteDetails();
    });
    expect(shownWallet()).toEqual(['B1', '0']);
  });

  test('finds a wallet again that seemed lost when another one could not be registered', async () => {
    await giveWallet(mobileNumber, '500');
    await run(updateUPILiteDetails, ['isUPILiteBound', 'no JSON']);
    const params = { ...registration, accountRef: 'B2' };
    const make = () => registerUPILiteOnboardingCL({ clLibraryAction: { params } });
    await run(make, ['registerUPILiteOnboarding', 'false']);
    await run(updateUPILiteDetails);
    expect(shownWallet()).toEqual(['B1', '500']);
  });

  test('only shows the balance of the wallet that is bound', async () => {
    await giveWallet(mobileNumber, '500');
    const params = { ...registration, accountRef: 'B2' };
    const make = () => registerUPILiteOnboardingCL({ clLibraryAction: { params } });
    await run(make, ['getUPILiteBalance', SILENCE]);
    expect(shownWallet()).toEqual(['B2', '']);
    await run(() => updateLiteBalanceToState(registration));
    expect(shownWallet()).toEqual(['B2', '']);
    expect(await run(() => updateLiteBalanceToState(params))).toBe('0');
    expect(shownWallet()).toEqual(['B2', '0']);
  });

  test('finds a wallet whose registration was confirmed too late', async () => {
    const make = () => registerUPILiteOnboardingCL(registrationStep);
    expect(await run(make, ['registerUPILiteOnboarding', SILENCE])).toBe('FAIL');
    expect(shownWallet()).toEqual([false, '']);
    await registerInLibrary();
    await run(updateUPILiteDetails);
    expect(shownWallet()).toEqual(['B1', '0']);
  });
});

describe('an update from the server', () => {
  const balanceUpdate = { type: 'KVUPI__UPI_LITE_BALANCE_UPDATE', upiLiteBalance: '400' };
  test.each<[string, arpc: string, Fault[], balance: string, unknown[]]>([
    ['is applied, and the server gets the new balance', update('400'), [], '400', [balanceUpdate]],
    ['changes nothing if the library refuses it', update('400', 1), [], '500', []],
    [
      'changes nothing if the library doesn’t answer',
      update('400'),
      [['registerUPILiteState', SILENCE]],
      '500',
      [],
    ],
  ])('%s', async (_, arpc, faults, balance, calls) => {
    await giveWallet(mobileNumber, '500');
    await run(() => updateCLAndSendBalanceFromHeader(arpc), ...faults);
    expect([shownWallet(), sent, reported()]).toEqual([['B1', balance], calls, []]);
  });

  test('is noticed if the library has applied it without answering', async () => {
    await giveWallet(mobileNumber, '500');
    await RiloUpiHandler.registerUPILiteState(
      mobileNumber,
      'simulated-phone-1',
      'B1',
      update('400'),
    );
    await run(() => handleUpdateCLGetBalance(update('400')), ['registerUPILiteState', SILENCE]);
    expect(shownWallet()).toEqual(['B1', '400']);
  });

  test('fails and is reported if no wallet is bound', async () => {
    await run(() => updateCLAndSendBalanceFromHeader(update('400')));
    expect([shownWallet(), sent]).toEqual([[false, ''], []]);
    const detail = 'upiLiteState details not available:\n{"header":{';
    expect(reported()).toEqual([['UPI_LITE_SYNC', expect.stringContaining(detail)]]);

    await giveWallet(mobileNumber, '500');
    const denied = { isBound: false, status: 'NO_BIND', syncRequired: false } as const;
    expect(await run(() => handleUpdateCLGetBalance(update('400'), denied))).toBe('FAIL');
    expect(reported()).toEqual([['UPI_LITE_SYNC', expect.stringContaining('not bound: upili')]]);
  });

  test('with risk parameters opens its page, and the balance is stored and sent', async () => {
    await giveWallet(mobileNumber, '500');
    await run(updateUPILiteDetails);
    const step = (riskParams?: string): UPILiteStep => ({
      navigationAction: page,
      clLibraryAction: { type: 'SYNC', params: { riskParams, credDetails: { token: 'secret' } } },
      clPostExecuteAction: next,
    });
    store.dispatch(setLiteBalanceUpdating(true));
    await run(() => updateStateAndSendBalance(step(update('450'))));
    expect(shownWallet()).toEqual(['B1', '450']);
    expect(push).toHaveBeenCalledTimes(1);
    expect(sent).toEqual([{ type: 'NEXT', id: 1, balance: '450' }]);
    await run(() => updateStateAndSendBalance(step()));
    const detail = expect.stringMatching(/^Details not available: clAction: .*\nupiLiteState: /);
    expect([sent.length, reported()]).toEqual([1, [['UPI_LITE_SYNC', detail]]]);
  });
});

test('after a PIN, only the need for a sync is updated', async () => {
  await giveWallet(mobileNumber, '500');
  const before = store.getState().UPILiteStore.upiLiteCLState;
  const answer = JSON.stringify({ status: 'NO_BIND', syncRequired: 'true' });
  await run(updateBoundState, ['isUPILiteBound', answer]);
  const header = { ...before.header, isSyncRequired: true };
  expect(store.getState().UPILiteStore.upiLiteCLState).toEqual({ ...before, header });
});

describe('the registration of a wallet', () => {
  const bound = ['B1', '0'];
  const none = [false, ''];
  const denied = JSON.stringify({ status: 'NO_BIND', syncRequired: 'false' });
  const failed = 'Upi Lite Registration Failed';
  const error = 'Error while registering UPI Lite!';
  const refused = ['registerUPILiteOnboarding', 'false'] as Fault;

  test.each<[string, object, Fault[], unknown[], messages: unknown[], isMissing?: boolean]>([
    ['succeeds', {}, [], bound, [undefined, undefined]],
    ['fails without an account', { accountRef: '' }, [], none, [error, undefined], true],
    ['fails without a payload', { xmlPayload: undefined }, [], none, [error, undefined], true],
    ['fails if the library refuses it', {}, [refused], none, [error, undefined]],
    [
      'fails if the wallet isn’t bound afterwards',
      {},
      [['isUPILiteBound', denied]],
      none,
      [error, failed],
    ],
    [
      'fails if the library doesn’t confirm it',
      {},
      [['isUPILiteBound', SILENCE]],
      none,
      [error, failed],
    ],
    [
      'succeeds even if the balance can’t be read',
      {},
      [['getUPILiteBalance', SILENCE]],
      ['B1', ''],
      [undefined, undefined],
    ],
  ])('%s', async (_, change, faults, wallet, messages, isMissing = false) => {
    const params = { ...registration, ...change };
    const step = { clLibraryAction: { params }, postExecuteAction: next };
    const isMade = wallet[0] === 'B1';
    const events = isMissing ? [['UPI_LITE_REGISTER', expect.stringMatching(/^Details not/)]] : [];

    const result = await run(() => registerUPILiteOnboardingCL(step), ...faults);
    expect([result, shownWallet(), message(), reported()]).toEqual([
      isMade ? 'SUCCESS' : 'FAIL',
      wallet,
      messages[0],
      events,
    ]);

    store.dispatch(userSignedOut());
    store.dispatch(dismissSnack());
    store.dispatch(setLiteBalanceUpdating(true));
    await run(() => handleRegisterClAndPostExecutionAction(step), ...faults);
    expect([shownWallet(), message(), reported()]).toEqual([
      isMade ? bound : none,
      messages[1],
      events,
    ]);
    expect(sent).toEqual(isMade ? [{ type: 'NEXT', id: 1, upiLiteBalance: '' }] : []);
  });
});

test.each([
  ['with', update('400'), '400'],
  ['without', undefined, '500'],
])(
  'the action after a sync %s an update runs, and sends the balance from before the sync',
  async (_, arpc, after) => {
    await giveWallet(mobileNumber, '500');
    store.dispatch(setLiteBalanceUpdating(true));
    const step = { clLibraryAction: { params: { arpc } }, postExecuteAction: next };
    await run(() => handleClSyncAndPostExecutionAction(step));
    expect(shownWallet()).toEqual(['B1', after]);
    expect(sent).toEqual([{ type: 'NEXT', id: 1, upiLiteBalance: '500' }]);
  },
);

describe('when the server closes the wallet, it', () => {
  const unread = [['UPI_LITE_DEREGISTER', 'The balance could not be read']];
  const lost = [['UPI_LITE_DEREGISTER', expect.stringContaining('No answer')]];
  const missing = [['UPI_LITE_SYNC', expect.stringMatching(/^Details not available: clParams: /)]];

  /** The balance that is shown afterwards, or null if the wallet has been deleted. */
  type Left = string | null;

  test.each<[string, arpc: string | undefined, Fault[], Left, events: unknown[]]>([
    ['is deleted if it has no money', update('0'), [], null, []],
    ['is deleted if its balance is empty', update('9'), [['getUPILiteBalance', '""']], null, []],
    ['stays if there is money in it', update('0.01'), [], '0.01', []],
    ['stays if its balance is no number', update('none'), [], 'none', []],
    [
      'stays if its balance can’t be read',
      update('0'),
      [['getUPILiteBalance', 'null']],
      '0',
      unread,
    ],
    [
      'stays if its balance isn’t read in time',
      update('0'),
      [['getUPILiteBalance', SILENCE]],
      '0',
      unread,
    ],
    ['stays without an update', undefined, [], '500', missing],
    ['stays if the library refuses the update', update('0', 1), [], '500', []],
    [
      'stays if the library doesn’t confirm the update',
      update('0'),
      [['registerUPILiteState', SILENCE]],
      '500',
      lost,
    ],
    [
      'stays if the library refuses to delete it',
      update('0'),
      [['deregisterUPILite', false]],
      '0',
      [],
    ],
    [
      'stays if the library doesn’t confirm the deletion',
      update('0'),
      [['deregisterUPILite', SILENCE]],
      '0',
      lost,
    ],
    [
      'is deleted even if the library can’t be asked about it afterwards',
      update('0'),
      [['isUPILiteBound', SILENCE]],
      null,
      [],
    ],
  ])('%s', async (_, arpc, faults, left, events) => {
    await giveWallet(mobileNumber, '500');
    store.dispatch(updateUPILiteAccountDetail({ lrn: 'LRN1' } as never));
    store.dispatch(setLiteBalanceUpdating(true));
    const step = { clLibraryAction: { params: { arpc } }, postExecuteAction: page };
    await run(() => handleUPILiteDeregisterAndPostExecution(step), ...faults);
    const { upiLiteAccountDetail, upiLiteCLState } = store.getState().UPILiteStore;
    expect([shownWallet(), upiLiteCLState.accountRef]).toEqual(
      left === null ? [[false, ''], ''] : [['B1', left], 'B1'],
    );
    expect(upiLiteAccountDetail === undefined).toBe(left === null);
    expect(push).toHaveBeenCalledTimes(left === null ? 1 : 0);
    expect(message()).toEqual(left === null ? undefined : expect.stringMatching(/^UPI Lite could/));
    expect(reported()).toEqual(events);
    if (left !== null && arpc === update('0')) {
      // A second attempt deletes the wallet.
      const again = { ...step, clLibraryAction: { params: { arpc: update('0', 3) } } };
      await run(() => handleUPILiteDeregisterAndPostExecution(again));
      expect(shownWallet()).toEqual([false, '']);
    }
  });
});

test.each([
  [
    'the PIN page’s credential is sent to the server',
    'secret block',
    [{ type: 'NEXT', id: 1, credBlock: 'secret block' }],
  ],
  ['a PIN page without a credential sends nothing', undefined, []],
])('%s', async (_, block, calls) => {
  jest.mocked(getCLCredentials).mockResolvedValueOnce(block);
  const clLibraryAction = { params: { credDetails: { credType: ['lite'] } } };
  await run(() => getCredBlockForRegister({ clLibraryAction, postExecuteAction: next }));
  expect(sent).toEqual(calls);
});

describe('if the user signs out during the step,', () => {
  const clLibraryAction = { params: { ...registration, arpc: update('0'), credDetails: {} } };
  const step = { clLibraryAction, postExecuteAction: next };
  test.each<[string, () => Promise<unknown>]>([
    ['a refresh', updateUPILiteDetails],
    ['an update after a PIN', updateBoundState],
    ['an update in a header', () => updateCLAndSendBalanceFromHeader(update('400'))],
    ['an activation', () => registerUPILiteOnboardingCL(step)],
    ['a registration', () => handleRegisterClAndPostExecutionAction(step)],
    ['a sync', () => handleClSyncAndPostExecutionAction(step)],
    ['a deregistration', () => handleUPILiteDeregisterAndPostExecution(step)],
    ['a credential', () => getCredBlockForRegister(step)],
  ])('%s changes and sends nothing', async (_, begin) => {
    await giveWallet(mobileNumber, '500');
    delay('isUPILiteBound', 'registerUPILiteState', 'registerUPILiteOnboarding');
    jest
      .mocked(getCLCredentials)
      .mockImplementationOnce(() => new Promise((resolve) => setTimeout(resolve, 100, 'block')));
    await run(() => {
      setTimeout(() => store.dispatch(userSignedOut()), 50);
      return begin();
    });
    expect([shownWallet(), sent, message(), reported()]).toEqual([[false, ''], [], undefined, []]);
  });
});

test('the NPCI key is deleted once, and only for a user with a UPI session', async () => {
  const key = { key: 'k', expiry: 1 };
  const checkKey = async (isUPISessionActive: boolean) => {
    await store.dispatch(updateSession({ isLoggedIn: true, isUPISessionActive }));
    store.dispatch(updateCLStore({ npciKeyStore: key }));
    await checkNPCIKeyUpdate();
    return store.getState().CLStore.clStore?.npciKeyStore;
  };
  expect([await checkKey(false), await checkKey(true), await checkKey(true)]).toEqual([
    key,
    undefined,
    key,
  ]);
  expect(phone.events.map(({ attributes }) => attributes.detail)).toEqual([
    'Check NPCI Key update Required: true',
    'Update NPCI Key: true',
    'Check NPCI Key update Required: false',
  ]);
});
