import { Aapi } from '@/network/client/Aapi';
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
import { getSession, watchForReset } from '@/session/session';
import { inWalletTurn, type Write } from './walletTurn';

/** How a step of the wallet ended, for who takes the next one. */
export type StepResult = keyof typeof LiteStatus;

/** The wallet as the app last heard of it. */
export const heldWallet = (): UPILiteCLState => currentState()?.UPILiteStore.upiLiteCLState ?? {};

export const findDeviceId = async (): Promise<string> =>
  currentState()?.Device.deviceId || (await DeviceInfoManager.fetchDeviceId());

/** Reads the wallet anew from the library. One that doesn't answer leaves the held wallet as it is. */
export async function updateUPILiteDetails(): Promise<void> {
  await inWalletTurn(refresh).catch(() => undefined);
}

async function refresh(write: Write): Promise<void> {
  const deviceId = await DeviceInfoManager.fetchDeviceId();
  const { mobileNumber, accountRef } = heldWallet();
  const isSupported = await RiloUpiHandler.isUPILiteSupported();
  const detail = await getBoundDetail(mobileNumber, deviceId, accountRef);
  dispatch(updateDeviceId(deviceId));
  await holdWallet(write, { isSupported, mobileNumber, accountRef, detail });
}

/** Whether the library holds the wallet; nothing where it can't be named. */
export async function getBoundDetail(
  mobileNumber?: string,
  deviceId?: string,
  accountRef?: string,
): Promise<UPILiteBoundDetail | undefined> {
  return mobileNumber && deviceId && accountRef
    ? RiloUpiHandler.isUPILiteBound(mobileNumber, deviceId, accountRef)
    : undefined;
}

/** Takes a wallet that was just made into the state. */
export async function updateUPILiteStateInStoreAndStorage(
  write: Write,
  mobileNumber: string | undefined,
  accountRef: string | undefined,
  detail: UPILiteBoundDetail,
): Promise<void> {
  const isSupported =
    heldWallet().header?.isSupported ?? (await RiloUpiHandler.isUPILiteSupported());
  await holdWallet(write, { isSupported, mobileNumber, accountRef, detail });
}

interface FoundWallet {
  isSupported: boolean;
  mobileNumber?: string;
  accountRef?: string;
  detail?: UPILiteBoundDetail;
}

/** A balance that can't be read leaves the one that was known of the same wallet. */
async function holdWallet(
  write: Write,
  { isSupported, mobileNumber, accountRef, detail }: FoundWallet,
): Promise<void> {
  const balance =
    detail?.isBound && mobileNumber && accountRef
      ? await RiloUpiHandler.getUPILiteBalance(mobileNumber, await findDeviceId(), accountRef)
      : undefined;
  const held = heldWallet();
  const known = isNamed(held, mobileNumber, accountRef) ? held.header?.upiLiteBalance : undefined;
  const upiLiteBalance = balance ?? known ?? '';
  const header = { isSupported, ...bindingOf(detail), upiLiteBalance };
  write(updateUPILiteCLState({ header, mobileNumber, accountRef }));
}

const isNamed = (wallet: UPILiteCLState, mobileNumber?: string, accountRef?: string): boolean =>
  wallet.mobileNumber === mobileNumber && wallet.accountRef === accountRef;

const bindingOf = (detail?: UPILiteBoundDetail) => ({
  isBound: detail?.isBound ?? false,
  isSyncRequired: detail?.syncRequired ?? false,
});

/** Hands the library an update of the server's, and reads the wallet anew. */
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
  const wallet = heldWallet();
  const { header, mobileNumber, accountRef } = wallet;
  const held = JSON.stringify(wallet);
  const bound = JSON.stringify(boundDetail);
  if (!header?.isBound || !mobileNumber || !accountRef) {
    reportFailure(
      'UPI_LITE_SYNC',
      `upiLiteState details not available:\n${held} boundDetail : ${bound}`,
    );
    return FAIL;
  }
  if (boundDetail && !boundDetail.isBound) {
    reportFailure('UPI_LITE_SYNC', `not bound: upiliteCLState:${held},\nbound detail:${bound}`);
    return FAIL;
  }
  const named = [mobileNumber, await findDeviceId(), accountRef] as const;
  try {
    return (await RiloUpiHandler.registerUPILiteState(...named, arpc)) ? SUCCESS : FAIL;
  } finally {
    // A library that hasn't answered may have applied it all the same.
    await refresh(write).catch(() => undefined);
  }
}

/**
 * Reads what is in a wallet that was just bound again, and shows it. It is read and written in one
 * turn: an update that came between the two would be undone.
 */
export async function updateLiteBalanceToState({
  mobileNumber,
  accountRef,
}: Pick<UPILiteCLState, 'mobileNumber' | 'accountRef'>): Promise<string | number | undefined> {
  const read = async (write: Write) => {
    if (!mobileNumber || !accountRef) {
      return undefined;
    }
    const named = [mobileNumber, await findDeviceId(), accountRef] as const;
    const balance = await RiloUpiHandler.getUPILiteBalance(...named);
    // The binding may have failed, and the phone still have another wallet.
    if (isNamed(heldWallet(), mobileNumber, accountRef)) {
      write(updateUPILiteBalance(balance));
    }
    return balance;
  };
  return inWalletTurn(read).catch(() => undefined);
}

/** Reports why a step was not taken. */
export function reportFailure(
  eventName: 'UPI_LITE_SYNC' | 'UPI_LITE_REGISTER' | 'UPI_LITE_DEREGISTER',
  detail: string,
): void {
  triggerUPILiteLifeCycleEvent(EVENT_TYPE[eventName], getLiteEventParams(false, false, detail));
}

/** The parameters of a library step as events may tell them: of payloads, only whether they came. */
export function shownParams(params: ClLibraryAction['params'] | null) {
  const { mobileNumber, accountRef, xmlPayload, arpc, riskParams } = params ?? {};
  return {
    mobileNumber,
    accountRef,
    xmlPayload: Boolean(xmlPayload),
    arpc: Boolean(arpc),
    riskParams: Boolean(riskParams),
  };
}

/** Applies an update that came in an answer's header, and tells the server the new balance. */
export async function updateCLAndSendBalanceFromHeader(arpc: string): Promise<void> {
  dispatch(setLiteBalanceUpdating(true));
  if ((await handleUpdateCLGetBalance(arpc)) === SUCCESS) {
    const upiLiteBalance = heldWallet().header?.upiLiteBalance;
    triggerAPICall(balanceUpdate, { upiLiteBalance });
  }
  dispatch(setLiteBalanceUpdating(false));
}

const balanceUpdate: Action = {
  type: 'KVUPI__UPI_LITE_BALANCE_UPDATE',
  params: {},
  tracking: {},
  loginType: 'LOGIN_NOT_REQUIRED',
};

/** Sends an action for which no view waits. */
export function triggerAPICall({ type, params }: Action, fields?: ActionRequestParams): void {
  const payload = { actionRequestContext: { type, ...params, ...fields } };
  void dispatch(Aapi.endpoints.apiCall.initiate({ payload, noTimeout: true }, { track: false }));
}

/** A PIN was asked for: the library may want a sync now. All else waits for the next refresh. */
export async function updateBoundState(): Promise<void> {
  await inWalletTurn(async (write) => {
    const wallet = heldWallet();
    const { header, mobileNumber, accountRef } = wallet;
    const detail = await getBoundDetail(mobileNumber, await findDeviceId(), accountRef);
    if (header && detail) {
      const isSyncRequired = detail.syncRequired ?? header.isSyncRequired;
      write(updateUPILiteCLState({ ...wallet, header: { ...header, isSyncRequired } }));
    }
  });
}

/** Forgets a wallet that the library has given up. */
export async function resetUPILiteState(write: Write): Promise<void> {
  const { header, mobileNumber, accountRef } = heldWallet();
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

/** Has the server make a new NPCI key, once after an installation and after each logout. */
export async function checkNPCIKeyUpdate(): Promise<void> {
  if (!getSession()?.isUPISessionActive) {
    return;
  }
  const hasUserLeft = watchForReset();
  const isDue = await getUpdateNPCIKey();
  reportKey(`Check NPCI Key update Required: ${isDue}`);
  // A call that is just going out may still bring the stored key back.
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
