import { store } from '@/app/store';
import { nativeModule } from '@/native/nativeModule';
import { walletKey } from '@/native/simulated/npci/wallets';
import { phone } from '@/native/simulated/phone';
import type { ActionRequestContext } from '@/network/wire/actionCall';
import type { ActionResponseContext } from '@/network/wire/answer';
import type { ClLibraryAction, CredDetails } from '@/network/wire/npci';
import { storeNPCIToken } from '@/npci/storedCredentials';
import { updateUPILiteCLState } from '@/npci/UPILiteSlice';
import { now } from '@/platform/chance';
import { prepareWallet, repairWallet, type WalletStepBasis } from './walletSteps';

const { RiloUpiHandlerModule } = phone.modules;
const library = nativeModule('RiloUpiHandlerModule');
const wallet = { mobileNumber: '9', accountRef: 'B1', deviceId: 'simulated-phone-1' };
const request: CredDetails = { ...wallet, payerLiteAccNumber: 'LRN1' };
const arpc = JSON.stringify({ accountRef: 'B1', sequence: 5, balance: '250' });

const held = () => RiloUpiHandlerModule.state.wallets[walletKey('9', wallet.deviceId, 'B1')];
/** The reasons for failed steps in all reported events. */
const failures = () => {
  const reasons = phone.events.map(({ attributes }) =>
    String(attributes.failureReason ?? attributes.detail),
  );
  return [...new Set(reasons.filter((reason) => /^Failed|not available$/.test(reason)))];
};

type Answer = Partial<ActionResponseContext<'KVUPI__CL_ACTION'>> | { type: string };

/** The calls that the server has received. */
let asked: ActionRequestContext['actionRequestContext'][];
/** The server's answers by the type of the call. */
let answers: Record<string, Answer>;

beforeEach(async () => {
  await phone.reset();
  asked = [];
  answers = {};
  globalThis.fetch = async (_, init) => {
    const { actionRequestContext } = JSON.parse(init?.body as string) as ActionRequestContext;
    asked.push(actionRequestContext);
    const actionResponseContext = answers[actionRequestContext.type];
    return Response.json({ RESPONSE: { actionSuccess: true, actionResponseContext } });
  };
});

/**
 * Gives the phone a wallet. With `needs`, the library wants that step before the wallet can pay.
 */
async function giveWallet(needs: 'SYNC_REQUIRED' | 'LITE_KEYS_ROTATION_NEEDED' | null = null) {
  const key = walletKey('9', wallet.deviceId, 'B1');
  RiloUpiHandlerModule.change({ wallets: { [key]: { balance: '9', sequence: 1, needs } } });
  const header = { isSupported: true, isBound: true, isSyncRequired: false, upiLiteBalance: '9' };
  store.dispatch(updateUPILiteCLState({ header, mobileNumber: '9', accountRef: 'B1' }));
  const challenge = await library.getChallenge('initial');
  const token = `token-${challenge?.clChallenge}`;
  await library.registerApp('9', token);
  await storeNPCIToken(token, now() + 60_000);
}

const postExecuteAction = {
  type: 'KVUPI__SEND_MONEY',
  loginType: 'LOGIN_NOT_REQUIRED',
  tracking: {},
  params: { upiRequestId: 'KV1' },
} as const;

function basisOf(
  type:
    | 'KVUPI__CL_ACTION'
    | 'SYNC_LITE_ARPC_AND_CL_ACTION'
    | 'CLIENT_REGISTER_CL_CREATE_TOPUP_ACTION',
  params: ClLibraryAction['params'] = { credDetails: request },
): WalletStepBasis {
  const context = { type, clLibraryAction: { params }, postExecuteAction };
  return { context, isCurrent: () => true, handledNeeds: new Set() };
}

describe('before the credential', () => {
  test('a payment that needs no wallet step goes on', async () => {
    expect(await prepareWallet(basisOf('KVUPI__CL_ACTION'))).toBe('READY');
    expect(await prepareWallet(basisOf('SYNC_LITE_ARPC_AND_CL_ACTION'))).toBe('READY');
  });

  test('the wallet takes the update of the server, or the payment ends', async () => {
    await giveWallet();
    const outOfStep = () => prepareWallet(basisOf('SYNC_LITE_ARPC_AND_CL_ACTION', { arpc }));
    expect(await outOfStep()).toBe('READY');
    expect(held()?.balance).toBe('250');
    expect(failures()).toEqual([]);
    // The library refuses an update that it already has.
    expect(await outOfStep()).toBe('FAILED');
    expect(failures()).toEqual(['Failed to sync upi lite balance']);
  });

  test('a new wallet is created before money is loaded into it', async () => {
    const { mobileNumber, accountRef } = wallet;
    const made = (xmlPayload: string) =>
      prepareWallet(
        basisOf('CLIENT_REGISTER_CL_CREATE_TOPUP_ACTION', { mobileNumber, accountRef, xmlPayload }),
      );
    expect(await made('no keys')).toBe('NOT_MADE');
    expect(held()).toBeUndefined();
    expect(await made('<lite/>')).toBe('READY');
    expect(held()).toEqual({ balance: '0', sequence: 0, needs: null });
  });
});

describe('when the library refuses to give a credential', () => {
  const sync = 'KVUPI__CLIENT_INIT_SYNC_CL_ACTION';
  const rotation = 'KVUPI__LITE_ROTATE_KEYS_INIT_ACTION';
  const takeKeys = { ...postExecuteAction, type: 'TAKE_KEYS', params: { id: 'KV2' } };
  const asksForPin = {
    type: 'UPI_LITE_KEYS_ROTATION_INIT',
    clLibraryAction: { params: { credDetails: { credType: ['pay'], txnId: ['KV2'] } } },
    postExecuteAction: takeKeys,
  };
  const bringing = (type: string, params: object) => ({ type, action: { type: '', params } });

  /** Has the user answer the PIN page as soon as it opens. */
  function meetPinPage(answer: 'submit' | 'leave') {
    const stop = RiloUpiHandlerModule.whenChanged(({ state: { pinPage } }) => {
      if (pinPage) {
        stop();
        setTimeout(() => (answer === 'submit' ? pinPage.submit(['123456']) : pinPage.leave()));
      }
    });
  }

  test('the wallet is synchronised, but only once during a payment', async () => {
    await giveWallet('SYNC_REQUIRED');
    answers[sync] = bringing('UPI_LITE_CLIENT_INIT_SYNC', { arpc });
    const basis = basisOf('KVUPI__CL_ACTION');
    expect(await repairWallet('SYNC_REQUIRED', request, basis)).toBe('READY');
    expect(held()).toEqual({ balance: '250', sequence: 5, needs: null });
    expect(asked).toEqual([{ type: sync, lrn: 'LRN1' }]);

    expect(await repairWallet('SYNC_REQUIRED', request, basis)).toBe('FAILED');
    expect(asked).toHaveLength(1);
  });

  test('the wallet gets new keys after the user has typed the UPI PIN', async () => {
    await giveWallet('LITE_KEYS_ROTATION_NEEDED');
    answers[rotation] = asksForPin;
    answers.TAKE_KEYS = bringing('UPI_LITE_KEYS_ROTATION', { xmlPayload: '<new/>' });
    meetPinPage('submit');
    const basis = basisOf('KVUPI__CL_ACTION');
    expect(await repairWallet('LITE_KEYS_ROTATION_NEEDED', request, basis)).toBe('READY');
    expect(held()?.needs).toBeNull();
    expect(asked).toEqual([
      { type: rotation, bankAccountUniqueId: 'B1', mobileNumber: '9' },
      { type: 'TAKE_KEYS', id: 'KV2', credBlock: expect.stringMatching(/^[0-9a-f]{64}$/) },
    ]);
  });

  test('a user who leaves the PIN page gets no new keys', async () => {
    await giveWallet('LITE_KEYS_ROTATION_NEEDED');
    answers[rotation] = asksForPin;
    meetPinPage('leave');
    const basis = basisOf('KVUPI__CL_ACTION');
    expect(await repairWallet('LITE_KEYS_ROTATION_NEEDED', request, basis)).toBe('CANCELLED');
    expect(asked).toHaveLength(1);
  });

  test.each<[string, need: string, step: typeof answers, detail: string[], start?: CredDetails]>([
    ['a step that the app doesn’t know', 'ANYTHING', {}, []],
    ['an empty answer', 'SYNC_REQUIRED', {}, []],
    [
      'a synchronisation without an update',
      'SYNC_REQUIRED',
      { [sync]: bringing('UPI_LITE_CLIENT_INIT_SYNC', {}) },
      ['UPI_LITE_CLIENT_INIT_SYNC: ARPC not available'],
    ],
    [
      'a key rotation without a device id',
      'LITE_KEYS_ROTATION_NEEDED',
      { [rotation]: asksForPin, TAKE_KEYS: bringing('UPI_LITE_KEYS_ROTATION', {}) },
      ['UPI_LITE_KEYS_ROTATION: , deviceId\n , xmlPayload not available'],
      { ...request, deviceId: undefined },
    ],
  ])('%s ends the payment', async (_, need, step, details, start = request) => {
    await giveWallet();
    answers = step;
    meetPinPage('submit');
    const basis = basisOf('KVUPI__CL_ACTION', { credDetails: start });
    expect(await repairWallet(need, start, basis)).toBe('FAILED');
    expect(failures()).toEqual(details);
  });

  test('nothing is sent once the payment page has closed', async () => {
    await giveWallet('SYNC_REQUIRED');
    const basis = { ...basisOf('KVUPI__CL_ACTION'), isCurrent: () => false };
    expect(await repairWallet('SYNC_REQUIRED', request, basis)).not.toBe('READY');
    expect(asked).toEqual([]);
  });
});
