import { getCLCredentials } from '@/money/credentials/getCLCredentials';
import { isUserAt, whenUserIsAt, type Place } from '@/navigation/place';
import { Routes } from '@/navigation/Routes';
import type { Action } from '@/network/wire/action';
import type { ActionRequestParams } from '@/network/wire/actionCall';
import type { ClLibraryAction, UPILiteStep } from '@/network/wire/npci';
import { FAIL, SUCCESS } from '@/npci/npciEvents';
import { RiloUpiHandler, type UPILiteBoundDetail } from '@/npci/RiloUpiHandler';
import {
  setLiteBalanceUpdating,
  updateUPILiteBalance,
  updateUPILiteCLState,
} from '@/npci/UPILiteSlice';
import { unawaited } from '@/platform/async';
import { errorText } from '@/platform/json';
import { currentState, dispatch } from '@/platform/storeRef';
import { sayFailed } from '@/platform/ui/sayFailed';
import { navigationActionHandler } from '@/serverPages/actions/navigationCases';
import { isPinAsked, watchForReset } from '@/session/session';
import {
  findDeviceId,
  getBoundDetail,
  handleUpdateCLGetBalance,
  walletInState,
  reportFailure,
  resetUPILiteState,
  paramsForEvents,
  triggerAPICall,
  updateUPILiteDetails,
  updateUPILiteStateInStoreAndStorage,
  type StepResult,
} from './deviceSync';
import { inWalletTurn, type Write } from './walletTurn';

type LibraryParams = NonNullable<ClLibraryAction['params']>;

/**
 * Creates the wallet in the library, or gives an existing one new keys. The result is truthy if
 * that has succeeded.
 */
export async function registerUPILiteOnboarding(
  mobileNumber?: string,
  deviceId?: string,
  accountRef?: string,
  xmlPayload?: string,
): Promise<unknown> {
  if (mobileNumber && deviceId && accountRef && xmlPayload) {
    return RiloUpiHandler.registerUPILiteOnboarding(mobileNumber, deviceId, accountRef, xmlPayload);
  }
  const found = `mobileNumber: ${mobileNumber} | deviceId: ${deviceId}`;
  reportFailure(
    'UPI_LITE_REGISTER',
    `Details not available: accountRef: ${accountRef} | \n${found} | xmlPayload: ${Boolean(xmlPayload)}`,
  );
  return false;
}

/** Registers the wallet that an answer describes, and tells the user if that fails. */
export async function registerUPILiteOnboardingCL({
  clLibraryAction,
}: UPILiteStep): Promise<StepResult> {
  const params = clLibraryAction?.params;
  if (!params) {
    return FAIL;
  }
  const hasUserLeft = watchForReset();
  const detail = await registerWallet(params).catch(() => undefined);
  if (detail?.isBound) {
    return SUCCESS;
  }
  if (!hasUserLeft()) {
    sayFailed('Error while registering UPI Lite!');
  }
  return FAIL;
}

/**
 * Registers a wallet with the library, and stores it in the state if the library confirms it.
 * Returns the library's details of the wallet, or undefined if the library has refused.
 */
function registerWallet(params: LibraryParams): Promise<UPILiteBoundDetail | undefined> {
  const { mobileNumber, accountRef, xmlPayload } = params;
  return inWalletTurn(async (write) => {
    const deviceId = await findDeviceId();
    const current = walletInState();
    // The state identifies the new wallet before it exists. If the app is killed now, or the
    // library answers too late, the next refresh therefore still finds it. If the state already
    // identifies another wallet, that one may hold money, so it stays there until the new wallet
    // exists.
    if (!current.accountRef && mobileNumber && accountRef && xmlPayload) {
      write(updateUPILiteCLState({ ...current, mobileNumber, accountRef }));
    }
    if (!(await registerUPILiteOnboarding(mobileNumber, deviceId, accountRef, xmlPayload))) {
      return undefined;
    }
    const detail = await getBoundDetail(mobileNumber, deviceId, accountRef);
    if (detail?.isBound) {
      await updateUPILiteStateInStoreAndStorage(write, mobileNumber, accountRef, detail);
    }
    return detail;
  });
}

export async function handleRegisterClAndPostExecutionAction(
  { clLibraryAction, postExecuteAction }: UPILiteStep,
  place?: Place,
): Promise<void> {
  const upiLiteBalance = walletInState().header?.upiLiteBalance;
  const result = await handleRegisterCLSyncGetBalance(clLibraryAction?.params);
  endRefresh();
  if (result === SUCCESS) {
    await runPostExecution(postExecuteAction, place, { upiLiteBalance });
  }
}

/**
 * Ends the refresh of the balance. If the answer to a refresh is a step for the wallet, the card
 * that has started the refresh gets no other notice of its end.
 */
const endRefresh = () => dispatch(setLiteBalanceUpdating(false));

async function handleRegisterCLSyncGetBalance(params?: LibraryParams): Promise<StepResult> {
  try {
    const deviceId = await findDeviceId();
    if (!params?.mobileNumber || !params.accountRef || !params.xmlPayload || !deviceId) {
      const clParams = JSON.stringify(paramsForEvents(params));
      reportFailure(
        'UPI_LITE_REGISTER',
        `Details not available:\nclParams: ${clParams} | deviceId: ${deviceId}`,
      );
      return FAIL;
    }
    const detail = await registerWallet(params);
    if (detail?.isBound) {
      void handleUpdateCLGetBalance(params.xmlPayload, detail);
      return SUCCESS;
    }
    if (detail) {
      sayFailed(REGISTRATION_FAILED);
    }
  } catch {
    sayFailed(REGISTRATION_FAILED);
  }
  return FAIL;
}

const REGISTRATION_FAILED = 'Upi Lite Registration Failed';

/** Applies an update from the server, and runs the next action even if that has failed. */
export async function handleClSyncAndPostExecutionAction(
  { clLibraryAction, postExecuteAction }: UPILiteStep,
  place?: Place,
): Promise<void> {
  const hasUserLeft = watchForReset();
  const upiLiteBalance = walletInState().header?.upiLiteBalance;
  const arpc = clLibraryAction?.params?.arpc;
  if (arpc) {
    await handleUpdateCLGetBalance(arpc);
  }
  endRefresh();
  if (!hasUserLeft()) {
    await runPostExecution(postExecuteAction, place, { upiLiteBalance });
  }
}

/** Deletes the wallet after the server has taken its money back. */
export async function handleUPILiteDeregisterAndPostExecution(
  { clLibraryAction, postExecuteAction }: UPILiteStep,
  place?: Place,
): Promise<void> {
  const hasUserLeft = watchForReset();
  let result: StepResult | undefined;
  try {
    result = await inWalletTurn((write) => closeWallet(write, clLibraryAction?.params));
  } catch (error) {
    reportFailure('UPI_LITE_DEREGISTER', errorText(error));
  }
  if (result === SUCCESS) {
    await runPostExecution(postExecuteAction, place);
  } else if (!hasUserLeft()) {
    sayFailed('UPI Lite could not be closed. Your history shows where the money is');
    // The wallet may still exist, but without its money.
    await updateUPILiteDetails();
  }
  endRefresh();
}

async function closeWallet(write: Write, params?: LibraryParams): Promise<StepResult> {
  const wallet = walletInState();
  const { mobileNumber, accountRef } = wallet;
  if (!params?.arpc || !mobileNumber || !accountRef) {
    const clParams = JSON.stringify(paramsForEvents(params));
    reportFailure(
      'UPI_LITE_SYNC',
      `Details not available: clParams: ${clParams}\nupiLiteState: ${JSON.stringify(wallet)}`,
    );
    return FAIL;
  }
  const walletKey = [mobileNumber, await findDeviceId(), accountRef] as const;
  if (!(await RiloUpiHandler.registerUPILiteState(...walletKey, params.arpc))) {
    return FAIL;
  }
  const balance = await RiloUpiHandler.getUPILiteBalance(...walletKey);
  if (balance === undefined) {
    reportFailure('UPI_LITE_DEREGISTER', 'The balance could not be read');
  }
  return mayHoldMoney(balance)
    ? FAIL
    : deregisterUPILiteAndUpdateState(write, mobileNumber, accountRef);
}

/**
 * An empty text means that the wallet has no money. A balance that can't be read may be any amount.
 */
function mayHoldMoney(balance: string | number | undefined): boolean {
  return balance !== '' && !(Number(balance) <= 0);
}

async function deregisterUPILiteAndUpdateState(
  write: Write,
  mobileNumber: string,
  accountRef: string,
): Promise<StepResult> {
  try {
    const deviceId = await findDeviceId();
    if (!(await RiloUpiHandler.deregisterUPILite(mobileNumber, deviceId, accountRef))) {
      return FAIL;
    }
    await resetUPILiteState(write);
    return SUCCESS;
  } catch (error) {
    const text = `deregisterUPILiteAndUpdateState: catch error: ${errorText(error)}`;
    reportFailure('UPI_LITE_DEREGISTER', text);
    return FAIL;
  }
}

/** Opens the page that comes with a step for the library, which runs in the background. */
export async function updateStateAndSendBalance(
  { navigationAction, clLibraryAction, clPostExecuteAction }: UPILiteStep,
  place?: Place,
): Promise<void> {
  if (clLibraryAction) {
    unawaited(() => updateCLAndSendBalance(clLibraryAction, clPostExecuteAction));
  }
  if (navigationAction) {
    await openPage(navigationAction, place);
  }
}

/** Passes the server's risk parameters to the library, and sends the balance to the server. */
async function updateCLAndSendBalance(
  clLibraryAction: ClLibraryAction,
  postExecuteAction: Action | undefined,
): Promise<void> {
  const { params } = clLibraryAction;
  if (!params) {
    return;
  }
  const balance = await inWalletTurn(async (write) => {
    const wallet = walletInState();
    const { mobileNumber, accountRef } = wallet;
    const deviceId = currentState()?.Device.deviceId;
    const { riskParams } = params;
    if (!mobileNumber || !accountRef || !deviceId || !riskParams) {
      const { type } = clLibraryAction;
      const clAction = JSON.stringify({ type, params: paramsForEvents(params) });
      reportFailure(
        'UPI_LITE_SYNC',
        `Details not available: clAction: ${clAction}\nupiLiteState: ${JSON.stringify(wallet)}`,
      );
      return undefined;
    }
    const walletKey = [mobileNumber, deviceId, accountRef] as const;
    if (!(await RiloUpiHandler.registerUPILiteState(...walletKey, riskParams))) {
      return undefined;
    }
    const found = await RiloUpiHandler.getUPILiteBalance(...walletKey);
    write(updateUPILiteBalance(found));
    // For the server, an empty text means that the balance can't be read.
    return found ?? '';
  });
  if (balance === undefined) {
    return;
  }
  endRefresh();
  if (postExecuteAction) {
    await triggerAPICall(postExecuteAction, { balance });
  }
}

/** Asks for the UPI PIN that the server needs to register a wallet. */
export async function getCredBlockForRegister({
  clLibraryAction,
  postExecuteAction,
}: UPILiteStep): Promise<void> {
  const credDetails = clLibraryAction?.params?.credDetails;
  if (!credDetails) {
    return;
  }
  const hasUserLeft = watchForReset();
  const credBlock = await getCLCredentials(credDetails);
  if (credBlock && postExecuteAction && !hasUserLeft()) {
    await triggerAPICall(postExecuteAction, { credBlock });
  }
}

async function runPostExecution(
  action: Action | undefined,
  place?: Place,
  fields?: ActionRequestParams,
): Promise<void> {
  if (action?.type === 'NAVIGATION') {
    await openPage(action, place);
  } else if (action) {
    await triggerAPICall(action, fields, place);
  }
}

/**
 * Opens the page only if the user is still where the step began. The outcome of a payment waits
 * until they are back.
 */
async function openPage(action: Action, place?: Place): Promise<void> {
  const isWanted =
    isUserAt(place) || (place?.name === Routes.UPIRoute && (await whenUserIsAt(place)));
  // A late page must not replace the page that asks for the app PIN either.
  if (isWanted && !isPinAsked()) {
    await navigationActionHandler(action);
  }
}
