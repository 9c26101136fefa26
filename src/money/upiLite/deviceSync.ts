import type { Place } from '@/navigation/place';
import { whenStoreLoaded } from '@/network/headers/setCLRequestHeaders';
import type { Action } from '@/network/wire/action';
import type { ActionRequestParams } from '@/network/wire/actionCall';
import type { ClLibraryAction } from '@/network/wire/npci';
import { deleteNPCIKeyStore } from '@/npci/CLContextSlice';
import {
  FAIL,
  getLiteEventParams,
  SUCCESS,
  triggerUPILiteGenericEvent,
  triggerUPILiteLifeCycleEvent,
  type LiteStatus,
} from '@/npci/npciEvents';
import { RiloUpiHandler, type UPILiteBoundDetail } from '@/npci/RiloUpiHandler';
import {
  deleteUPILiteAccountDetail,
  setLiteBalanceUpdating,
  updateUPILiteBalance,
  updateUPILiteCLState,
  type UPILiteCLState,
} from '@/npci/UPILiteSlice';
import { EVENT_TYPE } from '@/platform/analytics/eventNames';
import { DeviceInfoManager } from '@/platform/device/DeviceInfoManager';
import { updateDeviceId } from '@/platform/device/DeviceInfoSlice';
import { getUpdateNPCIKey, setUpdateNPCIKey } from '@/platform/storage/AsyncStorageUtil';
import { currentState, dispatch } from '@/platform/storeRef';
import { callBackend } from '@/serverPages/actions/askBackend';
import { getSession, watchForReset } from '@/session/session';
import { inWalletTurn, type Write } from './walletTurn';

/**
 * Whether a step of the wallet has succeeded. The caller then decides whether to run the next one.
 */
export type StepResult = keyof typeof LiteStatus;

/** Returns the wallet as the app knows it. The NPCI library may have changed it since. */
export const walletInState = (): UPILiteCLState =>
  currentState()?.UPILiteStore.upiLiteCLState ?? {};

export const findDeviceId = async (): Promise<string> =>
  currentState()?.Device.deviceId || (await DeviceInfoManager.fetchDeviceId());

/**
 * Reads the wallet from the library again. If the library doesn't answer, the state stays as it is.
 */
export async function updateUPILiteDetails(): Promise<void> {
  await inWalletTurn(refreshWallet).catch(() => undefined);
}

async function refreshWallet(write: Write): Promise<void> {
  const deviceId = await DeviceInfoManager.fetchDeviceId();
  const { mobileNumber, accountRef } = walletInState();
  const isSupported = await RiloUpiHandler.isUPILiteSupported();
  const detail = await getBoundDetail(mobileNumber, deviceId, accountRef);
  dispatch(updateDeviceId(deviceId));
  await storeWallet(write, { isSupported, mobileNumber, accountRef, detail });
}

/**
 * Asks the NPCI library whether it holds the wallet. Returns undefined if the mobile number, the
 * device id or the account reference is missing, because they identify the wallet.
 */
export async function getBoundDetail(
  mobileNumber?: string,
  deviceId?: string,
  accountRef?: string,
): Promise<UPILiteBoundDetail | undefined> {
  return mobileNumber && deviceId && accountRef
    ? RiloUpiHandler.isUPILiteBound(mobileNumber, deviceId, accountRef)
    : undefined;
}

/** Stores a newly registered wallet in the state. */
export async function updateUPILiteStateInStoreAndStorage(
  write: Write,
  mobileNumber: string | undefined,
  accountRef: string | undefined,
  detail: UPILiteBoundDetail,
): Promise<void> {
  const isSupported =
    walletInState().header?.isSupported ?? (await RiloUpiHandler.isUPILiteSupported());
  await storeWallet(write, { isSupported, mobileNumber, accountRef, detail });
}

interface FoundWallet {
  isSupported: boolean;
  mobileNumber?: string;
  accountRef?: string;
  detail?: UPILiteBoundDetail;
}

/**
 * Reads the balance and stores the wallet in the state. If the balance can't be read, the last
 * known balance of the same wallet is kept.
 */
async function storeWallet(
  write: Write,
  { isSupported, mobileNumber, accountRef, detail }: FoundWallet,
): Promise<void> {
  const balance =
    detail?.isBound && mobileNumber && accountRef
      ? await RiloUpiHandler.getUPILiteBalance(mobileNumber, await findDeviceId(), accountRef)
      : undefined;
  const last = walletInState();
  const known = isSameWallet(last, mobileNumber, accountRef)
    ? last.header?.upiLiteBalance
    : undefined;
  const upiLiteBalance = balance ?? known ?? '';
  const header = { isSupported, ...bindingOf(detail), upiLiteBalance };
  write(updateUPILiteCLState({ header, mobileNumber, accountRef }));
}

const isSameWallet = (
  wallet: UPILiteCLState,
  mobileNumber?: string,
  accountRef?: string,
): boolean => wallet.mobileNumber === mobileNumber && wallet.accountRef === accountRef;

const bindingOf = (detail?: UPILiteBoundDetail) => ({
  isBound: detail?.isBound ?? false,
  isSyncRequired: detail?.syncRequired ?? false,
});

/** Passes an update from the server to the library, and reads the wallet again. */
export async function handleUpdateCLGetBalance(
  arpc: string,
  boundDetail?: UPILiteBoundDetail,
): Promise<StepResult> {
  try {
    return (await inWalletTurn((write) => applyUpdate(write, arpc, boundDetail))) ?? FAIL;
  } catch {
    return FAIL;
  }
}

async function applyUpdate(
  write: Write,
  arpc: string,
  boundDetail: UPILiteBoundDetail | undefined,
): Promise<StepResult> {
  const wallet = walletInState();
  const { header, mobileNumber, accountRef } = wallet;
  const walletText = JSON.stringify(wallet);
  const boundText = JSON.stringify(boundDetail);
  if (!header?.isBound || !mobileNumber || !accountRef) {
    reportFailure(
      'UPI_LITE_SYNC',
      `upiLiteState details not available:\n${walletText} boundDetail : ${boundText}`,
    );
    return FAIL;
  }
  if (boundDetail && !boundDetail.isBound) {
    reportFailure(
      'UPI_LITE_SYNC',
      `not bound: upiliteCLState:${walletText},\nbound detail:${boundText}`,
    );
    return FAIL;
  }
  const walletKey = [mobileNumber, await findDeviceId(), accountRef] as const;
  try {
    return (await RiloUpiHandler.registerUPILiteState(...walletKey, arpc)) ? SUCCESS : FAIL;
  } finally {
    // Even if the library hasn't answered, it may have applied the update.
    await refreshWallet(write).catch(() => undefined);
  }
}

/**
 * Reads the balance of a wallet that was just bound again, and stores it in the state. Both happen
 * in one turn, so that no update in between can be overwritten.
 */
export async function updateLiteBalanceToState({
  mobileNumber,
  accountRef,
}: Pick<UPILiteCLState, 'mobileNumber' | 'accountRef'>): Promise<string | number | undefined> {
  const read = async (write: Write) => {
    if (!mobileNumber || !accountRef) {
      return undefined;
    }
    const walletKey = [mobileNumber, await findDeviceId(), accountRef] as const;
    const balance = await RiloUpiHandler.getUPILiteBalance(...walletKey);
    // If the binding has failed, the phone may still have another wallet.
    if (isSameWallet(walletInState(), mobileNumber, accountRef)) {
      write(updateUPILiteBalance(balance));
    }
    return balance;
  };
  return inWalletTurn(read).catch(() => undefined);
}

/** Reports why a step has failed or could not be run. */
export function reportFailure(
  eventName: 'UPI_LITE_SYNC' | 'UPI_LITE_REGISTER' | 'UPI_LITE_DEREGISTER',
  detail: string,
): void {
  triggerUPILiteLifeCycleEvent(EVENT_TYPE[eventName], getLiteEventParams(false, false, detail));
}

/**
 * Returns the parameters of a library step in a form that events may contain. Payloads are
 * confidential, so events only say whether they were there.
 */
export function paramsForEvents(params: ClLibraryAction['params'] | null) {
  const { mobileNumber, accountRef, xmlPayload, arpc, riskParams } = params ?? {};
  return {
    mobileNumber,
    accountRef,
    xmlPayload: Boolean(xmlPayload),
    arpc: Boolean(arpc),
    riskParams: Boolean(riskParams),
  };
}

/** Applies an update from the header of an answer, and sends the new balance to the server. */
export async function updateCLAndSendBalanceFromHeader(arpc: string): Promise<void> {
  dispatch(setLiteBalanceUpdating(true));
  if ((await handleUpdateCLGetBalance(arpc)) === SUCCESS) {
    const upiLiteBalance = walletInState().header?.upiLiteBalance;
    void triggerAPICall(balanceUpdate, { upiLiteBalance });
  }
  dispatch(setLiteBalanceUpdating(false));
}

const balanceUpdate: Action = {
  type: 'KVUPI__UPI_LITE_BALANCE_UPDATE',
  params: {},
  tracking: {},
  loginType: 'LOGIN_NOT_REQUIRED',
};

/**
 * Sends an action, and waits until the app has done what the answer says. `place` is where the user
 * waits for that.
 */
export function triggerAPICall(
  { type, params }: Action,
  fields?: ActionRequestParams,
  place?: Place,
): Promise<unknown> {
  const payload = { actionRequestContext: { type, ...params, ...fields } };
  return callBackend({ payload, noTimeout: true, place });
}

/**
 * Updates whether the library needs a sync, which may change when a PIN is requested. The next
 * refresh updates the rest of the wallet.
 */
export async function updateBoundState(): Promise<void> {
  await inWalletTurn(async (write) => {
    const wallet = walletInState();
    const { header, mobileNumber, accountRef } = wallet;
    const detail = await getBoundDetail(mobileNumber, await findDeviceId(), accountRef);
    if (header && detail) {
      const isSyncRequired = detail.syncRequired ?? header.isSyncRequired;
      write(updateUPILiteCLState({ ...wallet, header: { ...header, isSyncRequired } }));
    }
  });
}

/** Removes a wallet from the state after the library has deleted it. */
export async function resetUPILiteState(write: Write): Promise<void> {
  const { header, mobileNumber, accountRef } = walletInState();
  const detail = await getBoundDetail(mobileNumber, await findDeviceId(), accountRef).catch(
    () => undefined,
  );
  const isSupported = header?.isSupported ?? false;
  write(
    updateUPILiteCLState({
      header: { isSupported, ...bindingOf(detail), upiLiteBalance: '' },
      mobileNumber: '',
      accountRef: '',
    }),
  );
  write(deleteUPILiteAccountDetail());
}

export function handleUPILiteTasks(): void {
  if (getSession()?.isUPISessionActive) {
    void updateUPILiteDetails();
  }
}

/**
 * Deletes the stored NPCI key, once after an installation and after each logout. The server then
 * provides a new one.
 */
export async function checkNPCIKeyUpdate(): Promise<void> {
  if (!getSession()?.isUPISessionActive) {
    return;
  }
  const hasUserLeft = watchForReset();
  const isDue = await getUpdateNPCIKey();
  reportKey(`Check NPCI Key update Required: ${isDue}`);
  // A key that is loaded into the state only later would stay in use.
  await whenStoreLoaded();
  if (isDue && !hasUserLeft()) {
    dispatch(deleteNPCIKeyStore());
    void setUpdateNPCIKey(false);
    reportKey(`Update NPCI Key: ${isDue}`);
  }
}

function reportKey(detail: string): void {
  triggerUPILiteGenericEvent(EVENT_TYPE.UPI_LITE_UPDATE_NPCI_KEY, { detail });
}
