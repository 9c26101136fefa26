import type { DataSyncRequest, DataSyncResponse } from '@/network/wire/dataSync';
import { fetchUPILiteConfig } from '@/platform/remoteConfig/fetchUPILiteConfig';
import { currentState } from '@/platform/storeRef';
import { UpiLiteAccountStatus, type UPILiteAccountDetail, type UPILiteState } from './UPILiteSlice';

const currentWallet = () => currentState()?.UPILiteStore;

/** Whether the wallet can pay now. It has to be ready both on this device and on the server. */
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

/** Whether the wallet can pay this amount. If so, it is selected at first. */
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

/**
 * Returns the request for the server's record of the wallet, if it has to be sent along when this
 * page is fetched. The "%s" in one of the configured pages is not a wildcard.
 */
export function getUPILiteAccountDataRequest(
  pageUri: string,
): DataSyncRequest<'KVUPI__UPI_LITE_DETAIL'>[] {
  const isListed = fetchUPILiteConfig().pagesToRetrieveUPIAccountDetail.includes(pageUri);
  return isListed || currentWallet()?.upiLiteCLState.header?.isSyncRequired
    ? [{ type: 'KVUPI__UPI_LITE_DETAIL', mandatory: true }]
    : [];
}

/** Describes for events why the wallet was or wasn't offered for a payment. */
export function getLitePaymentDetails(amount?: string | number): string {
  const { isFeatureEnabled, perTransactionLimit } = fetchUPILiteConfig();
  const state = currentWallet();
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

/** The wallet's id among the accounts that the user can pay from, or "" if there is no record. */
export function getUPILiteAccountId(detail?: UPILiteAccountDetail): string {
  return detail ? `${detail.bankAccountUniqueId}|${detail.lrn}` : '';
}
