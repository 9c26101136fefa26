import { getCLCredentials } from '@/money/credentials/getCLCredentials';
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
  heldWallet,
  reportFailure,
  resetUPILiteState,
  shownParams,
  triggerAPICall,
  updateUPILiteDetails,
  updateUPILiteStateInStoreAndStorage,
  type StepResult,
} from './deviceSync';
import { inWalletTurn, type Write } from './walletTurn';

type LibraryParams = NonNullable<ClLibraryAction['params']>;

/** Makes the wallet in the library, or gives it new keys; truthy when it has. */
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

/** Makes the wallet that an answer describes, and takes it into the state. */
export async function registerUPILiteOnboardingCL({
  clLibraryAction,
}: UPILiteStep): Promise<StepResult> {
  const params = clLibraryAction?.params;
  if (!params) {
    return FAIL;
  }
  const hasUserLeft = watchForReset();
  const detail = await makeWallet(params).catch(() => undefined);
  if (detail?.isBound) {
    return SUCCESS;
  }
  if (!hasUserLeft()) {
    sayFailed('Error while registering UPI Lite!');
  }
  return FAIL;
}

/** What the library says of the new wallet, which is held from then on; nothing when it refused. */
function makeWallet(params: LibraryParams): Promise<UPILiteBoundDetail | undefined> {
  const { mobileNumber, accountRef, xmlPayload } = params;
  return inWalletTurn(async (write) => {
    const deviceId = await findDeviceId();
    const held = heldWallet();
    // Where the app is killed now, or the library answers too late, the next refresh finds the new
    // wallet. One that is named already may hold money, and stays until there is another.
    if (!held.accountRef && mobileNumber && accountRef && xmlPayload) {
      write(updateUPILiteCLState({ ...held, mobileNumber, accountRef }));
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

export async function handleRegisterClAndPostExecutionAction({
  clLibraryAction,
  postExecuteAction,
}: UPILiteStep): Promise<void> {
  const upiLiteBalance = heldWallet().header?.upiLiteBalance;
  if ((await handleRegisterCLSyncGetBalance(clLibraryAction?.params)) === SUCCESS) {
    runPostExecution(postExecuteAction, { upiLiteBalance });
  }
  endRefresh();
}

/** Whoever has asked for the balance hears no more than this of an answer that is a step. */
const endRefresh = () => dispatch(setLiteBalanceUpdating(false));

async function handleRegisterCLSyncGetBalance(params?: LibraryParams): Promise<StepResult> {
  try {
    const deviceId = await findDeviceId();
    if (!params?.mobileNumber || !params.accountRef || !params.xmlPayload || !deviceId) {
      const clParams = JSON.stringify(shownParams(params));
      reportFailure(
        'UPI_LITE_REGISTER',
        `Details not available:\nclParams: ${clParams} | deviceId: ${deviceId}`,
      );
      return FAIL;
    }
    const detail = await makeWallet(params);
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

/** Applies an update of the server's, and goes on whatever came of it. */
export async function handleClSyncAndPostExecutionAction({
  clLibraryAction,
  postExecuteAction,
}: UPILiteStep): Promise<void> {
  const hasUserLeft = watchForReset();
  const upiLiteBalance = heldWallet().header?.upiLiteBalance;
  const arpc = clLibraryAction?.params?.arpc;
  if (arpc) {
    await handleUpdateCLGetBalance(arpc);
  }
  if (!hasUserLeft()) {
    runPostExecution(postExecuteAction, { upiLiteBalance });
  }
  endRefresh();
}

/** Closes the wallet once the server has taken its money back. */
export async function handleUPILiteDeregisterAndPostExecution({
  clLibraryAction,
  postExecuteAction,
}: UPILiteStep): Promise<void> {
  const hasUserLeft = watchForReset();
  let result: StepResult | undefined;
  try {
    result = await inWalletTurn((write) => closeWallet(write, clLibraryAction?.params));
  } catch (error) {
    reportFailure('UPI_LITE_DEREGISTER', errorText(error));
  }
  if (result === SUCCESS) {
    runPostExecution(postExecuteAction);
  } else if (!hasUserLeft()) {
    // Its money may be gone though the wallet is still there.
    await updateUPILiteDetails();
  }
  endRefresh();
}

async function closeWallet(write: Write, params?: LibraryParams): Promise<StepResult> {
  const wallet = heldWallet();
  const { mobileNumber, accountRef } = wallet;
  if (!params?.arpc || !mobileNumber || !accountRef) {
    const clParams = JSON.stringify(shownParams(params));
    reportFailure(
      'UPI_LITE_SYNC',
      `Details not available: clParams: ${clParams}\nupiLiteState: ${JSON.stringify(wallet)}`,
    );
    return FAIL;
  }
  const named = [mobileNumber, await findDeviceId(), accountRef] as const;
  if (!(await RiloUpiHandler.registerUPILiteState(...named, params.arpc))) {
    return FAIL;
  }
  const balance = await RiloUpiHandler.getUPILiteBalance(...named);
  if (balance === undefined) {
    reportFailure('UPI_LITE_DEREGISTER', 'The balance could not be read');
  }
  return mayHoldMoney(balance)
    ? FAIL
    : deregisterUPILiteAndUpdateState(write, mobileNumber, accountRef);
}

/** A wallet that tells no balance is empty; one that can't be read may be full. */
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

/** Opens the page that comes with a step of the library, and then takes the step. */
export function updateStateAndSendBalance({
  navigationAction,
  clLibraryAction,
  clPostExecuteAction,
}: UPILiteStep): void {
  if (navigationAction) {
    openPage(navigationAction);
  }
  if (clLibraryAction) {
    unawaited(() => updateCLAndSendBalance(clLibraryAction, clPostExecuteAction));
  }
}

/** Hands the library the server's risk parameters, and reports the balance. */
async function updateCLAndSendBalance(
  clLibraryAction: ClLibraryAction,
  postExecuteAction: Action | undefined,
): Promise<void> {
  const { params } = clLibraryAction;
  if (!params) {
    return;
  }
  const balance = await inWalletTurn(async (write) => {
    const wallet = heldWallet();
    const { mobileNumber, accountRef } = wallet;
    const deviceId = currentState()?.Device.deviceId;
    const { riskParams } = params;
    if (!mobileNumber || !accountRef || !deviceId || !riskParams) {
      const { type } = clLibraryAction;
      const clAction = JSON.stringify({ type, params: shownParams(params) });
      reportFailure(
        'UPI_LITE_SYNC',
        `Details not available: clAction: ${clAction}\nupiLiteState: ${JSON.stringify(wallet)}`,
      );
      return undefined;
    }
    const named = [mobileNumber, deviceId, accountRef] as const;
    if (!(await RiloUpiHandler.registerUPILiteState(...named, riskParams))) {
      return undefined;
    }
    const found = await RiloUpiHandler.getUPILiteBalance(...named);
    write(updateUPILiteBalance(found));
    // The server takes the empty text for a balance that can't be read.
    return found ?? '';
  });
  if (balance === undefined) {
    return;
  }
  endRefresh();
  if (postExecuteAction) {
    triggerAPICall(postExecuteAction, { balance });
  }
}

/** Asks for the PIN with which the server registers a wallet. */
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
    triggerAPICall(postExecuteAction, { credBlock });
  }
}

function runPostExecution(action: Action | undefined, fields?: ActionRequestParams): void {
  if (action?.type === 'NAVIGATION') {
    openPage(action);
  } else if (action) {
    triggerAPICall(action, fields);
  }
}

function openPage(action: Action): void {
  // A late page must not take the place of the one that asks for the app PIN.
  if (!isPinAsked()) {
    unawaited(() => navigationActionHandler(action));
  }
}
