import { askBackend } from '@/actions/askBackend';
import type { Action } from '@/network/wire/action';
import type { ActionRequestParams } from '@/network/wire/actionCall';
import type { ResponsePageType } from '@/network/wire/answer';
import type { UPILiteStep } from '@/network/wire/npci';
import { setLiteReactivating } from '@/npci/UPILiteSlice';
import { unawaited } from '@/platform/async';
import { ownEntry } from '@/platform/json';
import { dispatch } from '@/platform/storeRef';
import { isPinAsked, watchAccess, watchForReset } from '@/session/session';
import type { AutomaticStep } from './automaticStep';

export type CardActions = ReturnType<typeof createCardActions>;

type Step = (step: UPILiteStep) => Promise<void>;

/**
 * Runs the actions of one card of the wallet, and what their answers ask of the phone. All of it goes
 * on without the card: the page may be fetched anew while the user types the PIN.
 */
export function createCardActions(isInFront: () => boolean) {
  let calls = 0;

  async function ask(action: Action, fields?: ActionRequestParams) {
    calls += 1;
    try {
      return (await askBackend(action, fields))?.data?.RESPONSE;
    } finally {
      calls -= 1;
    }
  }

  /** However it ends, nothing is being reactivated then. */
  async function run(action: Action, fields?: ActionRequestParams): Promise<void> {
    const hasUserLeft = watchForReset();
    try {
      const answer = await ask(action, fields);
      const context = answer?.actionSuccess === false ? undefined : answer?.actionResponseContext;
      if (context && !hasUserLeft()) {
        await ownEntry(answerSteps, context.type ?? '')?.(context as UPILiteStep);
      }
    } finally {
      if (!hasUserLeft()) {
        dispatch(setLiteReactivating(false));
      }
    }
  }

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
    const { getCLCredentials } = await import('@/credentials/getCLCredentials');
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
      const hasUserLeft = watchForReset();
      dispatch(setLiteReactivating(true));
      try {
        await sendPin(step, { isCancelSent: true });
      } finally {
        if (!hasUserLeft()) {
          dispatch(setLiteReactivating(false));
        }
      }
    },
  };

  return {
    openPage: (page: Action): void => unawaited(() => askBackend(page)),
    /** Does nothing while a call runs: people tap once more before they see that something happens. */
    tap: (action?: Action): void => {
      if (action && calls === 0) {
        unawaited(() => run(action));
      }
    },
    takeStep: (type: AutomaticStep, step: UPILiteStep): void =>
      unawaited(() => automaticSteps[type](step)),
  };
}

const deviceSync = () => import('../deviceSync');
