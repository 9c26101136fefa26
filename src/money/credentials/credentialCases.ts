/*
 * Runs the actions that need a credential from the UPI library's PIN page, or that change or query
 * the UPI Lite wallet. The balance check gets its credential through callbacks of launchCLActivity
 * and sends it with view.startCall. The wallet actions wait for getCLCredentials instead, and
 * registerWallet hands the result to the status page. The remaining two send an ordinary call, and
 * sendUntilAnswered undoes the state they set before it.
 */
import { pushOnTop } from '@/navigation/navigationService';
import { Routes } from '@/navigation/Routes';
import type { CredDetails } from '@/network/wire/npci';
import { deleteCLScreenState } from '@/npci/CLContextSlice';
import { getNPCIKeyAndToken } from '@/npci/storedCredentials';
import { setLiteReactivating } from '@/npci/UPILiteSlice';
import { reportEvent } from '@/platform/analytics/EventManager';
import { EVENT_TYPE } from '@/platform/analytics/eventNames';
import { ownEntry, textOf } from '@/platform/json';
import { dispatch } from '@/platform/storeRef';
import { sayFailed } from '@/platform/ui/sayFailed';
import {
  dismissLottieLoader,
  LottieLoaderSource,
  triggerLottieLoader,
} from '@/platform/ui/UiContextSlice';
import type {
  ActionCase,
  ActionInvocation,
  ActionView,
} from '@/serverPages/actions/ActionInvocation';
import { defaultActionHandler } from '@/serverPages/actions/serverCalls';
import { watchForReset } from '@/session/session';
import { getCLCredentials, triggerPostExecuteEvent } from './getCLCredentials';
import { launchCLActivity } from './useCLActivity';

/** The actions that ask for the UPI PIN outside of payments, and those of the UPI Lite wallet. */
export const credentialCases = {
  KVUPI__BANK_ACCOUNT_CHECK_BALANCE_CLIENT: checkBalance,

  KVUPI__REGISTER_UPI_LITE: async ({ action, view }) => {
    const credDetails = action.params?.credDetails as CredDetails | undefined;
    if (credDetails) {
      await askForPin(view, credDetails);
      // Runs once the PIN page has ended, even without a credential, because getCLCredentials
      // returns undefined for a reported failure instead of throwing.
      triggerPostExecuteEvent(action);
    }
  },

  CLIENT_CREATE_REGISTER_LITE_CRED_BLOCK: registerWallet,

  KVUPI__UPI_LITE_MANUAL_REACTIVATION: (run) => {
    dispatch(setLiteReactivating(true));
    // A view that handles the answer itself keeps the flag set here. Otherwise the flag is cleared
    // when the call ends.
    return run.view.handlesAnswer
      ? defaultActionHandler(run)
      : sendUntilAnswered(run, () => dispatch(setLiteReactivating(false)));
  },

  KVUPI__LITE_ELIGIBLE_BANKS_CHECK: checkEligibleBanks,
} satisfies Record<string, ActionCase>;

async function checkBalance({ action, view }: ActionInvocation): Promise<void> {
  const { clLibraryAction, postExecuteAction, bankAccountUniqueId } = action.params ?? {};
  if (!clLibraryAction) {
    return;
  }
  view.setClientActionLoading(true);
  // Later spreads win, so a field in the action's credDetails replaces the stored one of the same
  // name.
  const request = { ...(await getNPCIKeyAndToken()), ...clLibraryAction.params?.credDetails };

  function postCLActivityCallback(credBlock: unknown): void {
    const { type = '', params } = postExecuteAction ?? {};
    // The order matters: a `type` inside `params` replaces the outer one, but bankAccountUniqueId
    // comes last and can't be replaced. With type 'A' and params { type: 'B' }, the server gets
    // 'B'.
    const actionRequestContext = { type, credBlock, ...params, bankAccountUniqueId };
    void view
      .startCall({ payload: { actionRequestContext }, noTimeout: true })
      .then(() => view.setClientActionLoading(false));
  }

  function goBackHandler(failureReason: string): void {
    view.setDidCLActionFail(true);
    view.setClientActionLoading(false);
    reportEvent('UPI_ACTION_EVENT', EVENT_TYPE.UPI_ACTION_FAILURE, ['Vurorov', 'Relic'], {
      failureReason,
      txnId: JSON.stringify(request.txnId),
      transactionType: JSON.stringify(request.credType),
      error: failureReason,
    });
  }

  await launchCLActivity(view.capture, request, action, {
    onCredential: postCLActivityCallback,
    // Comes before onFailure, which ends the loading state. A user who cancels sees no message,
    // since effectsOfReport skips onError for an abort.
    onError: () => sayFailed('Transaction failed, please retry again'),
    onFailure: goBackHandler,
    // The report of a wallet error leaves isPageUp unset, so launchCLActivity doesn't clear the
    // screen state and this callback has to.
    onLiteError: (error) => {
      // The library wants the UPI Lite wallet to take a step first. A balance check doesn't do
      // that, so the PIN page won't open again.
      dispatch(deleteCLScreenState());
      goBackHandler(error);
    },
  });
}

/** Shows the view as loading for as long as the user takes. */
async function askForPin(view: ActionView, credDetails: CredDetails): Promise<unknown> {
  view.setClientActionLoading(true);
  try {
    // Without `await`, `finally` would end the loading state while the PIN page is still open.
    return await getCLCredentials(credDetails);
  } finally {
    view.setClientActionLoading(false);
  }
}

async function registerWallet({ action, options, view }: ActionInvocation): Promise<void> {
  const { clLibraryAction, postExecuteAction } = action.params ?? {};
  const bankAccountUniqueId = textOf(options?.formData?.selectBankAccount);
  const byAccount = clLibraryAction?.params?.credDetailsHashMap ?? {};
  // The account chosen in the form is the key: 'a1' picks byAccount.a1. Without a match, this
  // returns before any loader is shown.
  const credDetails = ownEntry(byAccount, bankAccountUniqueId);
  if (!credDetails) {
    return;
  }
  // Has to start before the wait for the PIN, to notice a reset during it.
  const hasUserLeft = watchForReset();
  dispatch(triggerLottieLoader({ source: LottieLoaderSource.TXN_PROCESSING_LOADER }));
  const credBlock = await askForPin(view, credDetails);
  // Precedes the check below, so the loader also goes away if the user has left.
  dispatch(dismissLottieLoader());
  if (hasUserLeft()) {
    return;
  }
  const { txnId, mobileNumber } = credDetails;
  // Only the first id counts: ['T1', 'T2'] gives 'T1'.
  const upiRequestId = txnId?.[0];
  const params = {
    ...postExecuteAction?.params,
    bankAccountUniqueId,
    upiRequestId,
    mobileNumber,
  };
  pushOnTop(Routes.UPIRoute, {
    url: '/txn/paymode/status',
    retAction: { type: '', ...postExecuteAction, params },
    requestParams: { credBlock },
    transactionMode: 'UPI',
  });
}

/** Covers the screen until the answer is here. The page that follows has its own loader. */
function checkEligibleBanks(run: ActionInvocation): Promise<void> {
  dispatch(triggerLottieLoader({ source: LottieLoaderSource.PAGE_LOADER, isEntryLoader: true }));
  return sendUntilAnswered(run, () => dispatch(dismissLottieLoader()));
}

/** Calls `end` once the call has ended, or has failed to start. */
async function sendUntilAnswered(run: ActionInvocation, end: () => void): Promise<void> {
  const { view } = run;
  // The handler gets a copy of the view, so the original keeps its own startCall.
  const startCall: ActionView['startCall'] = (args) => view.startCall(args).finally(end);
  try {
    await defaultActionHandler({ ...run, view: { ...view, startCall } });
  } catch (error) {
    // Covers an error before the call starts. If a failed call's error gets here too, `end` runs
    // twice, so it must be repeatable.
    end();
    throw error;
  }
}
