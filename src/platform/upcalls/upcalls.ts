import type { Transaction } from '@/db/tables';
import type { Attributes } from '@/native/contracts/outsideServices';
import type { Action, ShareRequest } from '@/network/wire/action';
import type { DataSyncRequest, DataSyncResponse, DataSyncType } from '@/network/wire/dataSync';
import type { UPILiteStep } from '@/network/wire/npci';
import type { IntentCloseData } from '@/network/wire/payment';
import { createRegistry } from '@/platform/createRegistry';
import type { BottomTabConfig } from '@/platform/remoteConfig/defaults/appSettings';

/**
 * The operations of upper layers that lower layers call by name, since they can't import them. The
 * feature that owns an operation registers it, mostly in its `register.ts`.
 */
export interface Upcalls {
  /** Tells the analytics services who the user is. */
  setInitialProperties: (userId: string, properties: Attributes) => Promise<void>;

  /** Puts other bottom tabs in force; raises an error for a configuration without tabs. */
  updateBottomTabConfig: (config: BottomTabConfig) => void;

  /** The user unlocks the app: by biometrics, else by the app PIN. */
  authenticateUser: () => void;
  /** Forgets the user: secrets, stored values, tables, caches, analytics. */
  logoutRoutineCleanup: () => Promise<void>;
  /** Leaves nothing of another user on the phone for who signs in. */
  prepareForUser: (accountId: string | undefined) => Promise<void>;

  /** Says whether the ledger can be asked for one payee. */
  setP2PLedgerState: () => void;

  /** Reports a step of the on-device wallet. */
  triggerUPILiteGenericEvent: (eventName: string, params: Attributes) => void;
  /** Reads the on-device wallet anew. */
  updateUPILiteDetails: () => Promise<void>;
  /** Applies a wallet update that came in an answer's header, and reports the new balance. */
  updateCLAndSendBalanceFromHeader: (arpc: string) => Promise<void>;
  /** Asks the library whether the wallet is bound. */
  updateBoundState: () => Promise<void>;
  getCredBlockForRegister: (step: UPILiteStep) => void;
  updateStateAndSendBalance: (step: UPILiteStep) => void;
  handleRegisterClAndPostExecutionAction: (step: UPILiteStep) => void;
  handleClSyncAndPostExecutionAction: (step: UPILiteStep) => void;
  handleUPILiteDeregisterAndPostExecution: (step: UPILiteStep) => void;

  /** The account that paid; it comes first the next time. */
  updateLastUsedBankDetails: (account: { allowCcPayment: boolean; bankUniqueId: string }) => void;

  /** What the ledger holds of one other party, newest first. */
  getTransactionByVpaORMobileNumber: (vpa: string, mobile?: string) => Promise<Transaction[]>;

  /** What the stores would ask the server for now: entries that are stale or missing. */
  prepareDataSyncRequests: (types: readonly DataSyncType[]) => Promise<DataSyncRequest[]>;
  /** Stores what came with an action's answer; the requests say what the app had asked for. */
  storeActionDataSyncResponses: (
    responses: readonly DataSyncResponse[],
    requests: readonly DataSyncRequest[],
  ) => Promise<void>;
  /** Forgets one half of the user's bank accounts. */
  clearPayerAccounts: (half: 'STATIC' | 'DYNAMIC') => Promise<void>;
  /** Forgets the ledger before the user's UPI ID is given up. */
  deregisterRoutineCleanup: () => Promise<void>;

  /**
   * Hands the outcome of a payment back to the app that asked for it. Who has waited with it says
   * whether pages may still open.
   */
  closeIntentWithData: (data: IntentCloseData, mayOpenPages?: () => boolean) => void;
  /** The payment to this address was declined after its bank had been waited for. */
  hearLateDecline: (paymentAddress: unknown) => void;

  openShareDialog: (request: ShareRequest) => void;
  /** A picture's bytes as Base64 text. */
  imageUrlToBase64: (url: string) => Promise<string>;
  /** The partner's card program. */
  answerPartnerCardHandshake: (ici?: string, gst?: string) => void;
  openPartnerCards: () => void;
  openPartnerCardLink: (action: Action) => void;
}

export const upcalls = createRegistry<Upcalls>();
