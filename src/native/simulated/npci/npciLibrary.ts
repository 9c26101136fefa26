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

/** Its standing with the server: the last challenge, which alone counts, and the token for one. */
const secrets = secretTexts('phone-npci-library');
const CHALLENGE = 'challenge';
const TOKEN = 'token';

interface Run {
  /** What the person sees in front of the app. */
  pinPage: PinPage | null;
  /** Of the screen; once covered, it shows nothing until the recording ends. */
  recording: 'none' | 'running' | 'covered';
}

export const riloUpiHandlerModule = defineModule('RiloUpiHandlerModule', {
  kept: {
    /** The library no longer knows the app's token, until it is given a new one. */
    hasForgottenToken: false,
    /** Holds for one page; the one after it works again. */
    nextPinPage: 'works' as 'works' | keyof typeof faultyPages,
    isLiteSupported: true,
    /** By number and account; the app's logout does not reach them. */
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
 * Runs the PIN page; the app hears of each step and, last of all, that the page is gone. The wallet
 * pays without one, and so without a word of it.
 */
async function capture(request: CredDetails): Promise<void> {
  const refusal = await refusalOf(request);
  // A page that is still up gives way without a word.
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

/** How the person left the page; nothing when another page has taken its place. */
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
