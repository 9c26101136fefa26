import { getAapiBaseUrl, setAapiBaseUrl } from './apiOrigin';
import { getIsSyncResetDoneForVpa, isContactSynced, setIsSyncResetDoneForVpa } from './contactSync';
import { getUpdateNPCIKey, setUpdateNPCIKey } from './npciKeyUpdate';
import {
  addPermissionsToAsyncStore,
  fetchBlockedPermissions,
  updateExistingPermissionsCountAsyncStore,
} from './permissionDenials';
import { isRewardDotDisplayed, setRewardDotDisplayed } from './rewardDot';
import { retrieveSessionAsyncStorage, storeSessionAsyncStorage } from './sessionRecord';
import {
  retrieveTxnLedgerSyncConfig,
  storeTxnLedgerRemoteConfig,
  updateTxnLedgerSyncConfig,
} from './txnLedgerConfig';

/** The typed accessors of the key-value store, together. */
export const AsyncStorageUtil = () => ({
  addPermissionsToAsyncStore,
  updateExistingPermissionsCountAsyncStore,
  fetchBlockedPermissions,
  retrieveSessionAsyncStorage,
  storeSessionAsyncStorage,
  isRewardDotDisplayed,
  setRewardDotDisplayed,
  storeTxnLedgerRemoteConfig,
  getAapiBaseUrl,
  setAapiBaseUrl,
  setUpdateNPCIKey,
  getUpdateNPCIKey,
  retrieveTxnLedgerSyncConfig,
  updateTxnLedgerSyncConfig,
  isContactSynced,
  getIsSyncResetDoneForVpa,
  setIsSyncResetDoneForVpa,
});
