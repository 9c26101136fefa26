/*
 * Calls the simulated UPI library as the app does and compares the events it raises with the
 * expected lists, while the PIN page and the wallets are read or changed through the module's own
 * state. The listener set up before each test collects the events in `reports`, which some tests
 * empty midway to look at one step alone. A test has to register a token before it opens a page,
 * since other requests are refused. Only the table of page texts does without the phone and calls
 * `pinPage` directly.
 */
import { waitFor } from '@testing-library/react-native';
import { createHash } from 'node:crypto';
import { BACK_KEY_PRESS } from '@/native/contracts/appState';
import { RiloUpiConstants, type RiloUpiCallback } from '@/native/contracts/npciLibrary';
import type { CredDetails } from '@/network/wire/npci';
import { nativeModule, onNativeEvent } from '../../nativeModule';
import { phone } from '../phone';
import { pinPage } from './pinPage';
import { walletKey, type WalletUpdate } from './wallets';

const library = nativeModule('RiloUpiHandlerModule');
const { RiloUpiHandlerModule } = phone.modules;
let reports: Partial<RiloUpiCallback>[] = [];
let stop: () => void;

beforeEach(async () => {
  await phone.reset();
  reports = [];
  stop = onNativeEvent<RiloUpiCallback>(
    'RiloUpiHandlerModule',
    RiloUpiConstants.RILO_UPI_CALLBACK,
    (report) => reports.push(report),
  );
});
afterEach(() => stop());

/**
 * Gives the library a token that it accepts: `registerApp` only checks that the token contains the
 * stored challenge. Requests must then carry exactly the returned text.
 */
async function register(): Promise<string> {
  const answer = await library.getChallenge('initial');
  const token = `token-${answer?.clChallenge}`;
  expect(await library.registerApp('9', token)).toBe(true);
  return token;
}

const settle = () => new Promise((resolve) => setTimeout(resolve));
const payment = { credType: ['pay'], txnId: ['T1'], payeeAddr: 'a@b', mPinLength: '4' };

/** Opens the PIN page and waits until it is there. */
async function open(request: CredDetails) {
  // The call returns before the request has been handled, so the page, or the refusal, is only
  // there after the timers have had a turn. The result is null if no page was opened.
  await library.getCredentialInSameTask(request);
  await settle();
  return RiloUpiHandlerModule.state.pinPage;
}

/**
 * Resolves once the page has gone. Call it right after the step that closes the page, without an
 * await between them, or the change may already have passed.
 */
const closed = () =>
  new Promise<void>((resolve) => {
    const stopWaiting = RiloUpiHandlerModule.whenChanged(({ state }) => {
      if (!state.pinPage) {
        stopWaiting();
        // The library clears the page first and reports the ending just after it. The timer lets
        // those last events arrive before the test goes on.
        setTimeout(resolve);
      }
    });
  });

test('the library only accepts a token for the last challenge, even after a restart', async () => {
  const early = await library.getChallenge('initial');
  const late = await library.getChallenge('rotate');
  // Both challenges are stored under one key, so the second has overwritten the first. It has to
  // survive the restart for the last line to hold.
  phone.restart();
  expect(await library.registerApp('9', `token-${early?.clChallenge}`)).toBe(false);
  expect(await library.registerApp('9', `token-${late?.clChallenge}`)).toBe(true);
});

test('the library doesn’t open the PIN page without the registered token', async () => {
  await register();
  expect(await open({ ...payment, token: 'another' })).toBeNull();
  expect(reports).toMatchObject([{ callbackType: 'RILO_UPI_ERROR_CALLBACK' }]);
});

const bank = { payerAccount: 'HDFC Bank XX1002', payerAddr: 'asha@kavora' };
const wallet = { payeeName: 'zeniUPI Plus', payeeAddr: 'asha@kavora' };

// Each text joins reason, payee, address, amount and account, without the empty ones. A note
// replaces the reason and hides the payee. "500.00" is above 0, so it gives "₹500" and "From"
// before the account; "0.00" gives neither. A PIN change has no reason, as its title already tells
// it.
test.each<[CredDetails, string]>([
  [
    { credType: ['pay'], payeeName: 'A&B Stores', payeeAddr: 'ravi@kavora', txnAmount: '99.50' },
    'Paying, A&B Stores, ravi@kavora, ₹99.50, From HDFC Bank XX1002',
  ],
  [
    { credType: ['pay'], ...wallet, txnAmount: '500.00', note: 'To add money' },
    'To add money, ₹500, From HDFC Bank XX1002',
  ],
  [
    { credType: ['pay'], ...wallet, txnAmount: '0.00', note: 'To reactivate' },
    'To reactivate, HDFC Bank XX1002',
  ],
  [{ credType: ['mandate'], ...wallet, note: 'To pause' }, 'To pause, HDFC Bank XX1002'],
  [{ credType: ['balance'], ...wallet }, 'To see your balance, HDFC Bank XX1002'],
  [{ credType: ['setMpin'], ...wallet }, 'HDFC Bank XX1002'],
])('the PIN page for %j says: %s', (request, texts) => {
  const steps = { submit: jest.fn(), leave: jest.fn(), resendOtp: jest.fn() };
  const page = pinPage({ ...bank, ...request }, steps);
  const { reason, payee, payeeAddress, amount, account } = page;
  const shown = [reason, payee, payeeAddress, amount, account];
  expect(shown.filter(Boolean).join(', ')).toBe(texts);
});

describe('a PIN page', () => {
  const inputs = {
    callbackType: 'RILO_UPI_CL_ARGS_CALLBACK',
    SALT: 'T1',
    TRUST: 'simulated',
    PayInfo: 'a@b',
  };
  const lifecycle = (lifecycleState: string) => ({
    callbackType: 'RILO_UPI_LIFECYCLE_CALLBACK',
    lifecycleState,
  });
  const credential = { callbackType: 'RILO_UPI_CREDENTIAL_CALLBACK' };
  const page = (...within: object[]) => [
    inputs,
    lifecycle('created'),
    ...within,
    lifecycle('destroyed'),
  ];
  // One entry gives one SHA-256 digest, which is 64 hex digits. Two entries would give two digests
  // with a space between them, which this pattern refuses.
  const block = { ...credential, credentialResultData: expect.stringMatching(/^[0-9a-f]{64}$/) };
  const aborted = { ...credential, error: 'USER_ABORTED' };

  it('reports its steps in order, whether the user enters the PIN or leaves', async () => {
    const token = await register();
    (await open({ ...payment, token }))?.submit(['1234']);
    await closed();
    await open({ ...payment, token });
    const presses: unknown[] = [];
    // Stands in for the app's own back handling. While the page is open, a press must close the
    // page and not get here; the next press must.
    const stopListening = onNativeEvent('BackKey', BACK_KEY_PRESS, () => presses.push('app'));
    phone.pressBack();
    await closed();
    expect(presses).toEqual([]);
    phone.pressBack();
    expect(presses).toEqual(['app']);
    stopListening();
    expect(reports).toEqual([...page(block), ...page(aborted)]);
  });

  it.each([
    ['fails', page({ ...credential, error: 'TRANSACTION_FAILED' })],
    ['closes', page()],
    ['reportsNothing', [credential]],
    ['reportsUnknown', [{ callbackType: 'RILO_UPI_SMS_CALLBACK' }]],
  ] as const)('goes wrong only once with the setting "%s"', async (nextPinPage, expected) => {
    const token = await register();
    // The setting is put back to "works" before the faulty events are raised, which is why the
    // second request below opens a normal page.
    RiloUpiHandlerModule.change({ nextPinPage });
    expect(await open({ ...payment, token })).toBeNull();
    expect(reports).toEqual(expected);
    expect(await open({ ...payment, token })).not.toBeNull();
  });

  it('is replaced by the next one without a report, even after the PIN was entered', async () => {
    const token = await register();
    const first = await open({ ...payment, token });
    first?.submit(['1234']);
    const second = await open({ ...payment, token });
    // Has no effect, because the promise behind the first page was already settled by its submit.
    // That page ends silently, as it's no longer the one in the state.
    first?.leave();
    second?.leave();
    await closed();
    expect(reports).toEqual([inputs, lifecycle('created'), ...page(aborted)]);
    await open({ ...payment, token });
    // A refused request also closes the page that is open, since the library clears it before it
    // reports the refusal.
    expect(await open({ ...payment, token: 'another' })).toBeNull();
  });

  it('stays open when the user requests another OTP, which is only possible for a new PIN', async () => {
    const token = await register();
    const changesPin = { credType: ['setMpin'], nMPinLength: '6' };
    // The last request is a change of PIN: it has `nMPinLength`, the length of the new PIN.
    // Without that, as further below, `setMpin` means a first PIN.
    for (const request of [payment, { credType: ['balance'] }, changesPin]) {
      expect(await open({ ...request, token })).not.toHaveProperty('resendOtp');
    }
    const setsPin = await open({ ...payment, credType: ['setMpin'], token });
    reports = [];
    setsPin?.resendOtp?.('2');
    setsPin?.resendOtp?.('4');
    const callbackType = 'RILO_UPI_ACTION_CALLBACK';
    expect(reports).toEqual([
      { callbackType, action: 'TRIGGER_OTP', credentialResultCode: '2' },
      { callbackType, action: 'TRIGGER_OTP', credentialResultCode: '4' },
    ]);
    // The same object must still be there: a new page would have another id and lose the digits
    // typed so far.
    expect(RiloUpiHandlerModule.state.pinPage).toBe(setsPin);
  });
});

describe('the wallet', () => {
  const wallet = ['9', 'device', 'account'] as const;
  // By default, this is a valid first update: a new wallet has sequence 0, and 1 is higher. Each
  // test overrides just the value it is about.
  const update = (told: Partial<WalletUpdate>) =>
    library.registerUPILiteState(
      ...wallet,
      JSON.stringify({ accountRef: 'account', sequence: 1, balance: '250.5', ...told }),
    );
  const balance = async () => JSON.parse(await library.getUPILiteBalance(...wallet)) as string;

  // The payload only has to start with "<" to count as XML. The new wallet has the balance "0".
  beforeEach(() => library.registerUPILiteOnboarding(...wallet, '<keys/>'));

  it('applies each of its own updates once', async () => {
    expect(await update({ accountRef: 'other' })).toBe(false);
    expect(await balance()).toBe('0');
    expect(await update({})).toBe(true);
    // Sequence 1 was applied a line earlier and isn't higher than itself, so the balance of "1" is
    // dropped.
    expect(await update({ balance: '1' })).toBe(false);
    expect(await balance()).toBe('250.5');
    expect(JSON.parse(await library.isUPILiteBound(...wallet))).toMatchObject({ status: 'BOUND' });
    await library.deregisterUPILite(...wallet);
    // The sequence would be high enough, but there is no wallet left to update.
    expect(await update({ sequence: 2 })).toBe(false);
  });

  it('pays without a PIN page, unless it first needs an update from the server', async () => {
    const token = await register();
    const key = walletKey(...wallet);
    const needs = 'SYNC_REQUIRED';
    // Replaces the wallet from the setup with one that can't pay yet. The update with sequence 1
    // clears this need, as 1 is higher than 0.
    RiloUpiHandlerModule.change({ wallets: { [key]: { balance: '9', sequence: 0, needs } } });
    const [mobileNumber, , accountRef] = wallet;
    // The development backend uses this id for every phone.
    const deviceId = 'simulated-phone-1';
    // The `payerLiteAccNumber` makes this a wallet payment. The device id differs from the one
    // used at registration, but the key only depends on whether there is one.
    const request = { ...payment, mobileNumber, deviceId, accountRef, payerLiteAccNumber: 'lrn' };
    const pay = async (fields: CredDetails = {}) => {
      reports = [];
      expect(await open({ ...request, token, ...fields })).toBeNull();
      // The digest may take longer than the single timer turn in `open`, so this waits for the
      // first event.
      await waitFor(() => expect(reports).not.toEqual([]));
      return reports;
    };
    expect(await pay()).toEqual([{ callbackType: 'RILO_UPI_LITE_ERROR_CALLBACK', error: needs }]);
    await update({});
    // No PIN is entered, so the digest covers the transaction id alone.
    const credentialResultData = createHash('sha256').update('T1').digest('hex');
    expect(await pay()).toMatchObject([
      { callbackType: 'RILO_UPI_CL_ARGS_CALLBACK' },
      { callbackType: 'RILO_UPI_CREDENTIAL_CALLBACK', credentialResultData },
    ]);
    // The payment itself leaves the balance as it was; only updates change it.
    expect(await balance()).toBe('250.5');
    // Both give a key without a wallet: one names another account, the other lacks the device
    // part.
    for (const unknown of [{ accountRef: 'other' }, { deviceId: undefined }]) {
      expect(await pay(unknown)).toMatchObject([{ error: 'WALLET_NOT_BOUND' }]);
    }
  });
});
