import type { DataSyncRequest, DataSyncResponse } from '@/network/wire/dataSync';
import { fetchUPILiteConfig } from '@/platform/remoteConfig/fetchUPILiteConfig';
import { currentState } from '@/platform/storeRef';
import { UpiLiteAccountStatus, type UPILiteAccountDetail, type UPILiteState } from './UPILiteSlice';

const heldState = () => currentState()?.UPILiteStore;
const heldHeader = () => heldState()?.upiLiteCLState.header;

/** Whether the device and the server both have a wallet that can pay now. */
export function isUPILiteActivated({
  upiLiteCLState: { header },
  upiLiteAccountDetail,
}: UPILiteState): boolean {
  return (
    fetchUPILiteConfig().isFeatureEnabled &&
    header?.isBound === true &&
    !header.isSyncRequired &&
    upiLiteAccountDetail?.accountStatus === UpiLiteAccountStatus.ACTIVE
  );
}

/** Whether the wallet can pay this amount; then it does, unless the user chooses otherwise. */
export function isUPILiteAsPreSelectedItem(
  wallet: UPILiteState,
  amount?: string | number,
): boolean {
  return (
    Boolean(amount) &&
    isUPILiteActivated(wallet) &&
    Number(wallet.upiLiteCLState.header?.upiLiteBalance) >= Number(amount) &&
    Number(amount) <= fetchUPILiteConfig().perTransactionLimit
  );
}

/** What the fetch of a page asks for beside it. "%s" in a listed page is no wildcard. */
export function getUPILiteAccountDataRequest(
  pageUri: string,
): DataSyncRequest<'KVUPI__UPI_LITE_DETAIL'>[] {
  const isListed = fetchUPILiteConfig().pagesToRetrieveUPIAccountDetail.includes(pageUri);
  return isListed || heldHeader()?.isSyncRequired
    ? [{ type: 'KVUPI__UPI_LITE_DETAIL', mandatory: true }]
    : [];
}

/** Explains in events why the wallet was offered for a payment or not. */
export function getLitePaymentDetails(amount?: string | number): string {
  const { isFeatureEnabled, perTransactionLimit } = fetchUPILiteConfig();
  const state = heldState();
  return [
    `amount: ${amount} isLiteEnabled: ${JSON.stringify(isFeatureEnabled)}`,
    `accountDetails: ${JSON.stringify(state?.upiLiteAccountDetail)}`,
    `upiLiteCLState: ${JSON.stringify(state?.upiLiteCLState)}`,
    `perTransactionLimit: ${perTransactionLimit}`,
  ].join('\n');
}

export function convertToUPILiteAccountDetail(
  item: DataSyncResponse<'KVUPI__UPI_LITE_DETAIL'>,
): UPILiteAccountDetail {
  const { upiLiteStatus, lrn, bankAccountUniqueId } = item;
  const { softTTL, hardTTL, hasDataChanged, dataSyncStatus, digest } = item;
  return {
    accountStatus: upiLiteStatus,
    lrn,
    bankAccountUniqueId,
    softTTL,
    hardTTL,
    hasDataChanged,
    dataSyncStatus,
    digest,
  };
}

/** Names the wallet among the user's paying accounts; "" without a record. */
export function getUPILiteAccountId(detail?: UPILiteAccountDetail): string {
  return detail ? `${detail.bankAccountUniqueId}|${detail.lrn}` : '';
}
