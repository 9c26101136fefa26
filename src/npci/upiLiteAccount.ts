/*
 * Turns the server's record of the wallet into the form that the state keeps, and derives an
 * account id from that form.
 */
import type { DataSyncResponse } from '@/network/wire/DataSyncResponse';
import type { UPILiteAccountDetail } from './UPILiteSlice';

export function convertToUPILiteAccountDetail(
  item: DataSyncResponse<'KVUPI__UPI_LITE_DETAIL'>,
): UPILiteAccountDetail {
  // Fields are picked by name, so a new field of the response is dropped until it's added here.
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
  // For example, "bank" and "lrn" give "bank|lrn".
  return detail ? `${detail.bankAccountUniqueId}|${detail.lrn}` : '';
}
