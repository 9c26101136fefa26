import { holdWallet } from '@/app/development/holdWallet';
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

/** What went to the backend: the request contexts of the action calls. */
const sent: unknown[] = [];
jest.spyOn(Aapi.endpoints.apiCall, 'initiate').mockImplementation(({ payload }) => {
  sent.push(typeof payload === 'string' ? payload : payload.actionRequestContext);
  return (() => undefined) as never;
});

const mobileNumber = '9000000001';
const update = (balance: string, sequence = 2) =>
  JSON.stringify({ accountRef: 'B1', sequence, balance });
const registration = { mobileNumber, accountRef: 'B1', xmlPayload: '<secret/>' };
const making: UPILiteStep = { clLibraryAction: { params: registration } };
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
  // Whatever a step was given for the library alone, nobody else has seen it.
  const told = JSON.stringify([phone.events, phone.callLog, store.getState().UiContext]);
  expect(told).not.toMatch(/secret|sequence/);
});

type LibraryCall = keyof RiloUpiHandlerModule;
type Fault = [call: LibraryCall, answer: unknown];
const SILENCE = new Promise<never>(() => undefined);

/** Takes the step with a library that answers the next of these calls otherwise. */
async function take<Result>(step: () => Promise<Result> | Result, ...faults: Fault[]) {
  phone.events.length = 0;
  faults.forEach(([call, answer]) =>
    phone.answer('RiloUpiHandlerModule', call as 'isUPILiteBound', answer as string),
  );
  jest.useFakeTimers();
  const taken = step();
  await jest.advanceTimersByTimeAsync(60_000);
  return taken;
}

const late = (...calls: LibraryCall[]) =>
  calls.forEach((call) => phone.delay('RiloUpiHandlerModule', call, 100));

function held() {
  const { upiLiteCLState, liteBalanceUpdating } = store.getState().UPILiteStore;
  const { header, accountRef } = upiLiteCLState;
  expect(liteBalanceUpdating).toBe(false);
  return [header?.isBound && accountRef, header?.upiLiteBalance];
}

/** The library's answer was lost, not its work. */
const makeInLibrary = () =>
  RiloUpiHandler.registerUPILiteOnboarding(mobileNumber, 'simulated-phone-1', 'B1', '<secret/>');

/** What the app itself reported; the library's own answers are reported too. */
const reported = () =>
  phone.events
    .filter(({ attributes }) => attributes.liteEventType === 'OTHERS')
    .map(({ name, attributes }) => [name, attributes.detail]);
const message = () => store.getState().UiContext.snackbar?.message;

describe('reading the wallet anew', () => {
  test.each<[string, Fault[], unknown[]]>([
    ['takes over what the library has', [], ['B1', '500']],
    ['keeps the balance that can’t be read', [['getUPILiteBalance', 'no JSON']], ['B1', '800']],
    ['keeps the balance that never comes', [['getUPILiteBalance', SILENCE]], ['B1', '800']],
    ['takes a failed question for no wallet', [['isUPILiteBound', 'no JSON']], [false, '800']],
    ['changes nothing when the library is silent', [['isUPILiteBound', SILENCE]], ['B1', '800']],
  ])('%s', async (_, faults, expected) => {
    await holdWallet(mobileNumber, '500');
    const { upiLiteCLState } = store.getState().UPILiteStore;
    const header = { ...upiLiteCLState.header!, upiLiteBalance: '800' };
    store.dispatch(updateUPILiteCLState({ ...upiLiteCLState, header }));
    await take(updateUPILiteDetails, ...faults);
    expect(held()).toEqual(expected);
    // One lost answer costs one step.
    await take(updateUPILiteDetails);
    expect(held()).toEqual(['B1', '500']);
  });

  test('waits for the stored wallet, and writes nothing while that can’t be read', async () => {
    await holdWallet(mobileNumber, '500');
    const { upiLiteCLState } = store.getState().UPILiteStore;
    store.dispatch(userSignedOut());
    const atStart = store.getState().UPILiteStore;
    const readBack = Promise.withResolvers<void>();
    const whenRestored = jest.fn(() => readBack.promise).mockRejectedValueOnce(new Error('disk'));
    holdPersistor({ whenRestored, isRestored: () => false });
    await updateUPILiteDetails();
    const refreshed = updateUPILiteDetails();
    await new Promise((resolve) => setTimeout(resolve, 20));
    // What the app has changed by now would win over what was stored.
    expect(store.getState().UPILiteStore).toBe(atStart);
    store.dispatch(updateUPILiteCLState(upiLiteCLState));
    readBack.resolve();
    await refreshed;
    expect(held()).toEqual(['B1', '500']);
  });

  test('never writes over a wallet that is made meanwhile', async () => {
    late('isUPILiteSupported');
    await take(() => {
      setTimeout(() => void registerUPILiteOnboardingCL(making), 50);
      return updateUPILiteDetails();
    });
    expect(held()).toEqual(['B1', '0']);
  });

  test('finds a wallet that seemed lost while another was to be made', async () => {
    await holdWallet(mobileNumber, '500');
    await take(updateUPILiteDetails, ['isUPILiteBound', 'no JSON']);
    const params = { ...registration, accountRef: 'B2' };
    const make = () => registerUPILiteOnboardingCL({ clLibraryAction: { params } });
    await take(make, ['registerUPILiteOnboarding', 'false']);
    await take(updateUPILiteDetails);
    expect(held()).toEqual(['B1', '500']);
  });

  test('shows no other wallet’s balance, and brings a wallet’s own when it is bound again', async () => {
    await holdWallet(mobileNumber, '500');
    const params = { ...registration, accountRef: 'B2' };
    const make = () => registerUPILiteOnboardingCL({ clLibraryAction: { params } });
    await take(make, ['getUPILiteBalance', SILENCE]);
    expect(held()).toEqual(['B2', '']);
    await take(() => updateLiteBalanceToState(registration));
    expect(held()).toEqual(['B2', '']);
    expect(await take(() => updateLiteBalanceToState(params))).toBe('0');
    expect(held()).toEqual(['B2', '0']);
  });

  test('finds the wallet whose making was told too late', async () => {
    const make = () => registerUPILiteOnboardingCL(making);
    expect(await take(make, ['registerUPILiteOnboarding', SILENCE])).toBe('FAIL');
    expect(held()).toEqual([false, '']);
    await makeInLibrary();
    await take(updateUPILiteDetails);
    expect(held()).toEqual(['B1', '0']);
  });
});

describe('an update of the server’s', () => {
  const balanceUpdate = { type: 'KVUPI__UPI_LITE_BALANCE_UPDATE', upiLiteBalance: '400' };
  test.each<[string, arpc: string, Fault[], balance: string, unknown[]]>([
    ['is applied, and the balance told', update('400'), [], '400', [balanceUpdate]],
    ['is refused', update('400', 1), [], '500', []],
    ['is never answered', update('400'), [['registerUPILiteState', SILENCE]], '500', []],
  ])('%s', async (_, arpc, faults, balance, calls) => {
    await holdWallet(mobileNumber, '500');
    await take(() => updateCLAndSendBalanceFromHeader(arpc), ...faults);
    expect([held(), sent, reported()]).toEqual([['B1', balance], calls, []]);
  });

  test('counts though the library has told nothing of it', async () => {
    await holdWallet(mobileNumber, '500');
    await RiloUpiHandler.registerUPILiteState(
      mobileNumber,
      'simulated-phone-1',
      'B1',
      update('400'),
    );
    await take(() => handleUpdateCLGetBalance(update('400')), ['registerUPILiteState', SILENCE]);
    expect(held()).toEqual(['B1', '400']);
  });

  test('finds no wallet, or one that the library denies', async () => {
    await take(() => updateCLAndSendBalanceFromHeader(update('400')));
    expect([held(), sent]).toEqual([[false, ''], []]);
    const detail = 'upiLiteState details not available:\n{"header":{';
    expect(reported()).toEqual([['UPI_LITE_SYNC', expect.stringContaining(detail)]]);

    await holdWallet(mobileNumber, '500');
    const denied = { isBound: false, status: 'NO_BIND', syncRequired: false } as const;
    expect(await take(() => handleUpdateCLGetBalance(update('400'), denied))).toBe('FAIL');
    expect(reported()).toEqual([['UPI_LITE_SYNC', expect.stringContaining('not bound: upili')]]);
  });

  test('of the risk comes after its page, and the balance is shown and told', async () => {
    await holdWallet(mobileNumber, '500');
    await take(updateUPILiteDetails);
    const step = (riskParams?: string): UPILiteStep => ({
      navigationAction: page,
      clLibraryAction: { type: 'SYNC', params: { riskParams, credDetails: { token: 'secret' } } },
      clPostExecuteAction: next,
    });
    store.dispatch(setLiteBalanceUpdating(true));
    await take(() => updateStateAndSendBalance(step(update('450'))));
    expect(held()).toEqual(['B1', '450']);
    expect(push).toHaveBeenCalledTimes(1);
    expect(sent).toEqual([{ type: 'NEXT', id: 1, balance: '450' }]);
    await take(() => updateStateAndSendBalance(step()));
    const detail = expect.stringMatching(/^Details not available: clAction: .*\nupiLiteState: /);
    expect([sent.length, reported()]).toEqual([1, [['UPI_LITE_SYNC', detail]]]);
  });
});

test('after a PIN, only the need for a sync is taken over', async () => {
  await holdWallet(mobileNumber, '500');
  const before = store.getState().UPILiteStore.upiLiteCLState;
  const answer = JSON.stringify({ status: 'NO_BIND', syncRequired: 'true' });
  await take(updateBoundState, ['isUPILiteBound', answer]);
  const header = { ...before.header, isSyncRequired: true };
  expect(store.getState().UPILiteStore.upiLiteCLState).toEqual({ ...before, header });
});

describe('a new wallet', () => {
  const bound = ['B1', '0'];
  const none = [false, ''];
  const denied = JSON.stringify({ status: 'NO_BIND', syncRequired: 'false' });
  const failed = 'Upi Lite Registration Failed';
  const error = 'Error while registering UPI Lite!';
  const refused = ['registerUPILiteOnboarding', 'false'] as Fault;

  test.each<[string, object, Fault[], unknown[], messages: unknown[], isMissing?: boolean]>([
    ['is made', {}, [], bound, [undefined, undefined]],
    ['lacks its account', { accountRef: '' }, [], none, [error, undefined], true],
    ['lacks its payload', { xmlPayload: undefined }, [], none, [error, undefined], true],
    ['is refused', {}, [refused], none, [error, undefined]],
    ['is denied afterwards', {}, [['isUPILiteBound', denied]], none, [error, failed]],
    ['can’t be asked for', {}, [['isUPILiteBound', SILENCE]], none, [error, failed]],
    ['tells no balance', {}, [['getUPILiteBalance', SILENCE]], ['B1', ''], [undefined, undefined]],
  ])('%s', async (_, change, faults, wallet, messages, isMissing = false) => {
    const params = { ...registration, ...change };
    const step = { clLibraryAction: { params }, postExecuteAction: next };
    const isMade = wallet[0] === 'B1';
    const events = isMissing ? [['UPI_LITE_REGISTER', expect.stringMatching(/^Details not/)]] : [];

    const result = await take(() => registerUPILiteOnboardingCL(step), ...faults);
    expect([result, held(), message(), reported()]).toEqual([
      isMade ? 'SUCCESS' : 'FAIL',
      wallet,
      messages[0],
      events,
    ]);

    store.dispatch(userSignedOut());
    store.dispatch(dismissSnack());
    store.dispatch(setLiteBalanceUpdating(true));
    await take(() => handleRegisterClAndPostExecutionAction(step), ...faults);
    expect([held(), message(), reported()]).toEqual([isMade ? bound : none, messages[1], events]);
    expect(sent).toEqual(isMade ? [{ type: 'NEXT', id: 1, upiLiteBalance: '' }] : []);
  });
});

test.each([
  ['with', update('400'), '400'],
  ['without', undefined, '500'],
])(
  'what follows a sync runs %s an update, and tells the balance before',
  async (_, arpc, after) => {
    await holdWallet(mobileNumber, '500');
    store.dispatch(setLiteBalanceUpdating(true));
    const step = { clLibraryAction: { params: { arpc } }, postExecuteAction: next };
    await take(() => handleClSyncAndPostExecutionAction(step));
    expect(held()).toEqual(['B1', after]);
    expect(sent).toEqual([{ type: 'NEXT', id: 1, upiLiteBalance: '500' }]);
  },
);

describe('a wallet that the server closes', () => {
  const unread = [['UPI_LITE_DEREGISTER', 'The balance could not be read']];
  const lost = [['UPI_LITE_DEREGISTER', expect.stringContaining('No answer')]];
  const missing = [['UPI_LITE_SYNC', expect.stringMatching(/^Details not available: clParams: /)]];

  /** What is shown then; nothing of a wallet that is closed. */
  type Left = string | null;

  test.each<[string, arpc: string | undefined, Fault[], Left, events: unknown[]]>([
    ['goes when it is empty', update('0'), [], null, []],
    ['goes when it has no balance', update('9'), [['getUPILiteBalance', '""']], null, []],
    ['stays with money in it', update('0.01'), [], '0.01', []],
    ['stays with a balance that is no number', update('none'), [], 'none', []],
    ['stays when it can’t be read', update('0'), [['getUPILiteBalance', 'null']], '0', unread],
    [
      'stays when it isn’t read in time',
      update('0'),
      [['getUPILiteBalance', SILENCE]],
      '0',
      unread,
    ],
    ['stays without an update', undefined, [], '500', missing],
    ['stays when the update is refused', update('0', 1), [], '500', []],
    [
      'stays when the update is lost',
      update('0'),
      [['registerUPILiteState', SILENCE]],
      '500',
      lost,
    ],
    ['stays when the library keeps it', update('0'), [['deregisterUPILite', false]], '0', []],
    ['stays when its end is lost', update('0'), [['deregisterUPILite', SILENCE]], '0', lost],
    ['goes when its end can’t be checked', update('0'), [['isUPILiteBound', SILENCE]], null, []],
  ])('%s', async (_, arpc, faults, left, events) => {
    await holdWallet(mobileNumber, '500');
    store.dispatch(updateUPILiteAccountDetail({ lrn: 'LRN1' } as never));
    store.dispatch(setLiteBalanceUpdating(true));
    const step = { clLibraryAction: { params: { arpc } }, postExecuteAction: page };
    await take(() => handleUPILiteDeregisterAndPostExecution(step), ...faults);
    const { upiLiteAccountDetail, upiLiteCLState } = store.getState().UPILiteStore;
    expect([held(), upiLiteCLState.accountRef]).toEqual(
      left === null ? [[false, ''], ''] : [['B1', left], 'B1'],
    );
    expect(upiLiteAccountDetail === undefined).toBe(left === null);
    expect(push).toHaveBeenCalledTimes(left === null ? 1 : 0);
    expect(reported()).toEqual(events);
    if (left !== null && arpc === update('0')) {
      // Asked again, it is closed.
      const again = { ...step, clLibraryAction: { params: { arpc: update('0', 3) } } };
      await take(() => handleUPILiteDeregisterAndPostExecution(again));
      expect(held()).toEqual([false, '']);
    }
  });
});

test.each([
  ['a block', 'secret block', [{ type: 'NEXT', id: 1, credBlock: 'secret block' }]],
  ['no block', undefined, []],
])('after a PIN page with %s', async (_, block, calls) => {
  jest.mocked(getCLCredentials).mockResolvedValueOnce(block);
  const clLibraryAction = { params: { credDetails: { credType: ['lite'] } } };
  await take(() => getCredBlockForRegister({ clLibraryAction, postExecuteAction: next }));
  expect(sent).toEqual(calls);
});

describe('a user who leaves meanwhile', () => {
  const clLibraryAction = { params: { ...registration, arpc: update('0'), credDetails: {} } };
  const step = { clLibraryAction, postExecuteAction: next };
  test.each<[string, () => Promise<unknown>]>([
    ['a refresh', updateUPILiteDetails],
    ['a PIN', updateBoundState],
    ['an update in a header', () => updateCLAndSendBalanceFromHeader(update('400'))],
    ['an activation', () => registerUPILiteOnboardingCL(step)],
    ['a registration', () => handleRegisterClAndPostExecutionAction(step)],
    ['a sync', () => handleClSyncAndPostExecutionAction(step)],
    ['a deregistration', () => handleUPILiteDeregisterAndPostExecution(step)],
    ['a credential', () => getCredBlockForRegister(step)],
  ])('has taken the wallet along: %s changes and sends nothing', async (_, begin) => {
    await holdWallet(mobileNumber, '500');
    late('isUPILiteBound', 'registerUPILiteState', 'registerUPILiteOnboarding');
    jest
      .mocked(getCLCredentials)
      .mockImplementationOnce(() => new Promise((resolve) => setTimeout(resolve, 100, 'block')));
    await take(() => {
      setTimeout(() => store.dispatch(userSignedOut()), 50);
      return begin();
    });
    expect([held(), sent, message(), reported()]).toEqual([[false, ''], [], undefined, []]);
  });
});

test('the NPCI key is dropped once, for a user with a UPI session', async () => {
  const key = { key: 'k', expiry: 1 };
  const look = async (isUPISessionActive: boolean) => {
    await store.dispatch(updateSession({ isLoggedIn: true, isUPISessionActive }));
    store.dispatch(updateCLStore({ npciKeyStore: key }));
    await checkNPCIKeyUpdate();
    return store.getState().CLStore.clStore?.npciKeyStore;
  };
  expect([await look(false), await look(true), await look(true)]).toEqual([key, undefined, key]);
  expect(phone.events.map(({ attributes }) => attributes.detail)).toEqual([
    'Check NPCI Key update Required: true',
    'Update NPCI Key: true',
    'Check NPCI Key update Required: false',
  ]);
});
