import { presentPlace, waitForPages } from '@/navigation/place';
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
 * Runs the actions of one card of the wallet, and the steps that their answers contain. They
 * continue after the card has been unmounted, because the page may be fetched again while the user
 * types the PIN.
 */
export function createCardActions(isInFront: () => boolean) {
  const run = (action: Action, fields?: ActionRequestParams): Promise<void> =>
    endReactivationAfter(async () => {
      const hasUserLeft = watchForReset();
      const answer = await ask(action, fields);
      const context = answer?.actionSuccess === false ? undefined : answer?.actionResponseContext;
      const runStep = ownEntry(answerSteps, context?.type ?? '');
      if (runStep && !hasUserLeft()) {
        await runStep(context as UPILiteStep);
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
    // A late page must not replace the page that asks for the app PIN.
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
    const { walletInState } = await deviceSync();
    const credDetails = clLibraryAction?.params?.credDetails;
    // The PIN page must not open above a sheet or another page, where the user could mistake it for
    // the PIN page of a payment.
    await waitForPages(() => isInFront() || !presentPlace()?.sheet);
    if (!credDetails || walletInState().header?.isBound || !isInFront() || !mayAsk()) {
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
      const { handleUpdateCLGetBalance, walletInState } = await deviceSync();
      if (hasUserLeft()) {
        return;
      }
      const result = await handleUpdateCLGetBalance(clLibraryAction?.params?.arpc ?? '');
      if (result === 'SUCCESS' && postExecuteAction && !hasUserLeft()) {
        await run(postExecuteAction, { balance: walletInState().header?.upiLiteBalance });
      }
    },

    CLIENT_GET_LITE_BALANCE: async () => (await deviceSync()).updateUPILiteDetails(),

    CLIENT_CREATE_REGISTER_LITE_CRED_BLOCK_FOR_REACTIVATION: async (step) => {
      // Another card may be asking for the PIN already.
      if (!currentState()?.UPILiteStore.liteReactivating) {
        dispatch(setLiteReactivating(true));
        await endReactivationAfter(() => sendPin(step, { isCancelSent: true }));
      }
    },
  };

  return {
    openPage: (page: Action): void => unawaited(() => askBackend(page)),
    /** Ignores further taps until the first one has been handled. */
    tap: (action?: Action): void => {
      if (action && runningCount === 0) {
        unawaited(() => run(action));
      }
    },
    runStep: (type: AutomaticStep, step: UPILiteStep): void =>
      unawaited(() => automaticSteps[type](step)),
  };
}

const deviceSync = () => import('../deviceSync');

const ask = async (action: Action, fields?: ActionRequestParams) =>
  (await blockTapsDuring(askBackend(action, fields)))?.data?.RESPONSE;

let latestRun: object | undefined;

/**
 * Runs steps and then resets `liteReactivating`, even if they have failed. If newer steps have been
 * started in the meantime, those reset it.
 */
async function endReactivationAfter(runSteps: () => Promise<void>): Promise<void> {
  const hasUserLeft = watchForReset();
  const thisRun = {};
  latestRun = thisRun;
  try {
    const steps = runSteps();
    // If a PIN page disappears without a report, the cards must react to taps again.
    unawaited(() => blockTapsDuring(limitWait(steps, LONGEST_OPENING)));
    await steps;
  } finally {
    if (latestRun === thisRun && !hasUserLeft()) {
      dispatch(setLiteReactivating(false));
    }
  }
}

/** Slow phones need several seconds to open the PIN page. */
const LONGEST_OPENING = 15_000;

/**
 * The number of calls that block taps. They block them on all cards, which show the same wallet.
 */
let runningCount = 0;

async function blockTapsDuring<T>(work: Promise<T>): Promise<T> {
  runningCount += 1;
  try {
    return await work;
  } finally {
    runningCount -= 1;
  }
}
