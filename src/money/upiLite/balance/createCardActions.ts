import type { Action } from '@/network/wire/action';
import type { ActionRequestParams } from '@/network/wire/actionCall';
import type { ResponsePageType } from '@/network/wire/answer';
import type { UPILiteStep } from '@/network/wire/npci';
import { setLiteReactivating } from '@/npci/UPILiteSlice';
import { limitWait, unawaited } from '@/platform/async';
import { ownEntry } from '@/platform/json';
import { currentState, dispatch } from '@/platform/storeRef';
import { askBackend } from '@/serverPages/actions/askBackend';
import { isPinAsked, watchAccess, watchForReset } from '@/session/session';
import type { AutomaticStep } from './automaticStep';

export type CardActions = ReturnType<typeof createCardActions>;

type Step = (step: UPILiteStep) => Promise<void>;

/**
 * Runs the actions of one card of the wallet, and what their answers ask of the phone. All of it goes
 * on without the card: the page may be fetched anew while the user types the PIN.
 */
export function createCardActions(isInFront: () => boolean) {
  const run = (action: Action, fields?: ActionRequestParams): Promise<void> =>
    endReactivationWith(async () => {
      const hasUserLeft = watchForReset();
      const answer = await ask(action, fields);
      const context = answer?.actionSuccess === false ? undefined : answer?.actionResponseContext;
      const takeStep = ownEntry(answerSteps, context?.type ?? '');
      if (takeStep && !hasUserLeft()) {
        await takeStep(context as UPILiteStep);
      }
    });

  const answerSteps: { readonly [Type in ResponsePageType]?: Step } = {
    CLIENT_BIND_CL_FOR_LITE_REACTIVATION_AND_NAVIGATION: bindAgain,
    CLIENT_BIND_CL_FOR_LITE_REACTIVATION_AND_UPDATE_BALANCE: bindAgain,
    CLIENT_CREATE_REGISTER_LITE_CRED_BLOCK_FOR_MANUAL_REACTIVATION: (step) =>
      sendPin(step, { isCancelSent: false }),
  };

  async function bindAgain(step: UPILiteStep): Promise<void> {
    const hasUserLeft = watchForReset();
    const { registerUPILiteOnboardingCL } = await import('../serverSteps');
    const { updateLiteBalanceToState } = await deviceSync();
    if (hasUserLeft()) {
      return;
    }
    const result = await registerUPILiteOnboardingCL(step);
    const upiLiteBalance = await updateLiteBalanceToState({ ...step.clLibraryAction?.params });
    const next = step.postExecuteAction;
    if (hasUserLeft() || result !== 'SUCCESS' || !next) {
      return;
    }
    // A late page must not take the place of the one that asks for the app PIN.
    if (next.type !== 'NAVIGATION' || !isPinAsked()) {
      await ask(next, { upiLiteBalance: upiLiteBalance ?? '' });
    }
  }

  async function sendPin(
    { clLibraryAction, postExecuteAction }: UPILiteStep,
    { isCancelSent }: { isCancelSent: boolean },
  ): Promise<void> {
    const hasUserLeft = watchForReset();
    const mayAsk = watchAccess();
    const { getCLCredentials } = await import('@/money/credentials/getCLCredentials');
    const { heldWallet } = await deviceSync();
    const credDetails = clLibraryAction?.params?.credDetails;
    // It would open over another page, and there might be taken for the PIN of a payment.
    if (!credDetails || heldWallet().header?.isBound || !isInFront() || !mayAsk()) {
      return;
    }
    const credBlock = await getCLCredentials(credDetails);
    if (postExecuteAction && (credBlock || isCancelSent) && !hasUserLeft()) {
      await run(postExecuteAction, { credBlock });
    }
  }

  const automaticSteps: Readonly<Record<AutomaticStep, Step>> = {
    CLIENT_UPI_LITE_REGISTER_ARPC: async ({ clLibraryAction, postExecuteAction }) => {
      const hasUserLeft = watchForReset();
      const { handleUpdateCLGetBalance, heldWallet } = await deviceSync();
      if (hasUserLeft()) {
        return;
      }
      const result = await handleUpdateCLGetBalance(clLibraryAction?.params?.arpc ?? '');
      if (result === 'SUCCESS' && postExecuteAction && !hasUserLeft()) {
        await run(postExecuteAction, { balance: heldWallet().header?.upiLiteBalance });
      }
    },

    CLIENT_GET_LITE_BALANCE: async () => (await deviceSync()).updateUPILiteDetails(),

    CLIENT_CREATE_REGISTER_LITE_CRED_BLOCK_FOR_REACTIVATION: async (step) => {
      // Another card may be asking for the PIN already.
      if (!currentState()?.UPILiteStore.liteReactivating) {
        dispatch(setLiteReactivating(true));
        await endReactivationWith(() => sendPin(step, { isCancelSent: true }));
      }
    },
  };

  return {
    openPage: (page: Action): void => unawaited(() => askBackend(page)),
    /** People tap once more before they see that something happens: that does nothing. */
    tap: (action?: Action): void => {
      if (action && running === 0) {
        unawaited(() => run(action));
      }
    },
    takeStep: (type: AutomaticStep, step: UPILiteStep): void =>
      unawaited(() => automaticSteps[type](step)),
  };
}

const deviceSync = () => import('../deviceSync');

const ask = async (action: Action, fields?: ActionRequestParams) =>
  (await holdTaps(askBackend(action, fields)))?.data?.RESPONSE;

let newest: object | undefined;

/** However the steps end, nothing is being reactivated then, unless newer ones have begun. */
async function endReactivationWith(takeSteps: () => Promise<void>): Promise<void> {
  const hasUserLeft = watchForReset();
  const own = {};
  newest = own;
  try {
    const steps = takeSteps();
    // A PIN page that the phone has lost must not leave the cards dead.
    unawaited(() => holdTaps(limitWait(steps, LONGEST_OPENING)));
    await steps;
  } finally {
    if (newest === own && !hasUserLeft()) {
      dispatch(setLiteReactivating(false));
    }
  }
}

/** Slow phones take their time until the PIN page is there. */
const LONGEST_OPENING = 15_000;

/** What taps have to wait for, on any card: all show the same wallet. */
let running = 0;

async function holdTaps<T>(work: Promise<T>): Promise<T> {
  running += 1;
  try {
    return await work;
  } finally {
    running -= 1;
  }
}
