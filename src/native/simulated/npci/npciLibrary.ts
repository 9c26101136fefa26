import {
  RiloUpiActionCallbackType,
  RiloUpiCallbackType,
  RiloUpiConstants,
  UPILiteBoundStatus,
  type RiloUpiCallback,
} from '@/native/contracts/npciLibrary';
import type { CredDetails } from '@/network/wire/npci';
import { newId } from '@/platform/chance';
import { defineModule } from '../defineModule';
import { create, drawWhile, openOverlay } from '../overlays';
import { isInPage } from '../phoneMemory';
import { secretTexts } from '../surroundings';
import { credentialBlock, pinPage, type PinPage } from './pinPage';
import { credential, faultyPages, inputs, lifecycle } from './reports';
import { register, update, walletKey, type Wallet, type Wallets } from './wallets';

/** Stores the last challenge, which is the only valid one, and the registered token. */
const secrets = secretTexts('phone-npci-library');
const CHALLENGE = 'challenge';
const TOKEN = 'token';

interface Run {
  /** The open PIN page. */
  pinPage: PinPage | null;
  /**
   * Whether the screen is being recorded. "covered" means that the app is hidden until the
   * recording ends.
   */
  recording: 'none' | 'running' | 'covered';
}

export const riloUpiHandlerModule = defineModule('RiloUpiHandlerModule', {
  kept: {
    /** If this is true, the library refuses all requests until it gets a new token. */
    hasForgottenToken: false,
    /** Tells whether and how the next PIN page fails. The ones after it work again. */
    nextPinPage: 'works' as 'works' | keyof typeof faultyPages,
    isLiteSupported: true,
    /** The keys are those of `walletKey`. The wallets stay when the user signs out of the app. */
    wallets: {} as Wallets,
  },
  run: { pinPage: null, recording: 'none' } as Run,
  calls: (module) => {
    const keep = (key: string, wallet: Wallet | undefined) =>
      module.change({ wallets: { ...module.state.wallets, [key]: wallet } });
    const held = (...wallet: string[]) => module.state.wallets[walletKey(...wallet)];

    return {
      getChallenge: async (clChallengeType) => {
        const clChallenge = newId();
        await secrets.set(CHALLENGE, clChallenge);
        return { challengeGenerated: true, clChallenge, clChallengeType };
      },
      registerApp: async (_mobileNumber, token) => {
        const challenge = await secrets.get(CHALLENGE);
        const isAnswer = challenge !== null && token.includes(challenge);
        if (isAnswer) {
          await secrets.set(TOKEN, token);
          module.change({ hasForgottenToken: false });
        }
        return isAnswer;
      },
      getCredential: async (request) => void capture(request),
      getCredentialInSameTask: async (request) => void capture(request),

      isUPILiteSupported: async () => module.state.isLiteSupported,
      isUPILiteBound: async (...wallet) => {
        const found = held(...wallet);
        return JSON.stringify({
          status: found ? UPILiteBoundStatus.BOUND : UPILiteBoundStatus.NOT_BOUND,
          syncRequired: String(found?.needs === 'SYNC_REQUIRED'),
        });
      },
      registerUPILiteOnboarding: async (mobileNumber, deviceId, accountRef, xmlPayload) => {
        const key = walletKey(mobileNumber, deviceId, accountRef);
        const made = register(module.state.wallets[key], xmlPayload);
        if (made) {
          keep(key, made);
        }
        return JSON.stringify(made !== undefined);
      },
      getUPILiteBalance: async (...wallet) => JSON.stringify(held(...wallet)?.balance ?? ''),
      registerUPILiteState: async (mobileNumber, deviceId, accountRef, payload) => {
        const before = held(mobileNumber, deviceId, accountRef);
        const after = before && update(before, accountRef, payload);
        if (after) {
          keep(walletKey(mobileNumber, deviceId, accountRef), after);
        }
        return after !== undefined;
      },
      deregisterUPILite: async (...wallet) => {
        const isHeld = held(...wallet) !== undefined;
        keep(walletKey(...wallet), undefined);
        return isHeld;
      },

      isBeingRecorded: async () => module.state.recording !== 'none',
      showBlockingView: async () => module.change({ recording: 'covered' }),
    };
  },
  secrets: {
    registerApp: [1],
    getCredential: [0],
    getCredentialInSameTask: [0],
    registerUPILiteOnboarding: [3],
    registerUPILiteState: [3],
  },
  reset: secrets.clear,
});

/**
 * Handles a request for a credential. It opens the PIN page and reports each step to the app. The
 * last event tells that the page has closed. The wallet pays without a PIN page, so the events
 * about the page are missing.
 */
async function capture(request: CredDetails): Promise<void> {
  const refusal = await refusalOf(request);
  // If the page of an earlier request is still open, it closes without an event.
  riloUpiHandlerModule.change({ pinPage: null });
  if (refusal) {
    report(refusal);
    return;
  }
  if (request.payerLiteAccNumber) {
    const credentialResultData = await credentialBlock(request, []);
    report(inputs(request));
    report(credential({ credentialResultData }));
    return;
  }
  const { nextPinPage } = riloUpiHandlerModule.state;
  riloUpiHandlerModule.change({ nextPinPage: 'works' });
  if (nextPinPage !== 'works') {
    faultyPages[nextPinPage](request).forEach(report);
    return;
  }
  report(inputs(request));
  report(lifecycle('created'));
  const ending = await askForCredential(request);
  if (ending) {
    report(ending);
    report(lifecycle('destroyed'));
  }
}

async function refusalOf(request: CredDetails): Promise<RiloUpiCallback | undefined> {
  const token = await secrets.get(TOKEN);
  const { hasForgottenToken, wallets } = riloUpiHandlerModule.state;
  if (token === null || request.token !== token || hasForgottenToken) {
    const callbackType = RiloUpiCallbackType.RILO_UPI_ERROR_CALLBACK;
    return { callbackType, error: 'TOKEN_NOT_REGISTERED', credentialResultCode: '1' };
  }
  const { mobileNumber, deviceId, accountRef, payerLiteAccNumber } = request;
  if (!payerLiteAccNumber) {
    return undefined;
  }
  const wallet = wallets[walletKey(mobileNumber, deviceId, accountRef)];
  if (!wallet) {
    const callbackType = RiloUpiCallbackType.RILO_UPI_ERROR_CALLBACK;
    return { callbackType, error: 'WALLET_NOT_BOUND' };
  }
  return wallet.needs
    ? { callbackType: RiloUpiCallbackType.RILO_UPI_LITE_ERROR_CALLBACK, error: wallet.needs }
    : undefined;
}

/** Returns the result of the PIN page, or `undefined` if another page has replaced it. */
async function askForCredential(request: CredDetails): Promise<RiloUpiCallback | undefined> {
  const { promise, resolve } = Promise.withResolvers<string | undefined>();
  const page = pinPage(request, {
    submit: (entries) => resolve(credentialBlock(request, entries)),
    leave: () => resolve(undefined),
    resendOtp: (sender) =>
      report({
        callbackType: RiloUpiCallbackType.RILO_UPI_ACTION_CALLBACK,
        action: RiloUpiActionCallbackType.TRIGGER_OTP,
        credentialResultCode: sender,
      }),
  });
  riloUpiHandlerModule.change({ pinPage: page });
  const credentialResultData = await promise;
  if (riloUpiHandlerModule.state.pinPage !== page) {
    return undefined;
  }
  riloUpiHandlerModule.change({ pinPage: null });
  return credential(credentialResultData ? { credentialResultData } : { error: 'USER_ABORTED' });
}

function report(callback: RiloUpiCallback): void {
  riloUpiHandlerModule.raise(RiloUpiConstants.RILO_UPI_CALLBACK, callback);
}

if (isInPage) {
  drawWhile(
    riloUpiHandlerModule,
    ({ recording }) => recording === 'covered',
    () => openOverlay('Cover', create('h1', { textContent: 'The screen is being recorded' })),
  );
}
