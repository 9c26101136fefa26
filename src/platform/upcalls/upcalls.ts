import type { Transaction } from '@/db/tables';
import type { PhoneBookEntry, WhitelistMark } from '@/native/contracts/contacts';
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

  /** Brings older payments of who is signed in into the ledger: this many of them, or all. */
  bringOlderPayments: (count: number | 'all') => Promise<void>;
  countPayments: () => Promise<number>;

  /** Brings the table of contacts in step with the phone book. Answers whether any row has changed. */
  copyContacts: (contacts: readonly PhoneBookEntry[], readMarks: ReadMarks) => Promise<boolean>;
  /** Marks the contacts in the list as people who can be invited, and no others. */
  markContacts: (readMarks: ReadMarks) => Promise<void>;
  /** The newest payment with each person, by the ten digits of their number. */
  readLastPayments: () => Promise<ReadonlyMap<string, Transaction>>;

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

/**
 * The server's last list, which is read when the write's turn comes. Where there is none, the rows keep
 * the marks that they have.
 */
export type ReadMarks = () => Promise<readonly WhitelistMark[] | undefined>;

export const upcalls = createRegistry<Upcalls>();

/** Finds an operation without which the caller's own work can't be done. */
export function needUpcall<Name extends keyof Upcalls>(name: Name): Upcalls[Name] {
  const operation = upcalls.find(name);
  if (!operation) {
    throw new Error(`No feature has registered ${name}`);
  }
  return operation;
}
