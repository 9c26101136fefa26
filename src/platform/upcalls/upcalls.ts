import type { Transaction } from '@/db/tables';
import type { PhoneBookEntry, WhitelistMark } from '@/native/contracts/contacts';
import type { Attributes } from '@/native/contracts/outsideServices';
import type { Place } from '@/navigation/place';
import type { Action, ShareRequest } from '@/network/wire/action';
import type { ActionResponse } from '@/network/wire/answer';
import type { DataSyncRequest, DataSyncResponse, DataSyncType } from '@/network/wire/dataSync';
import type { UPILiteStep } from '@/network/wire/npci';
import type { IntentCloseData } from '@/network/wire/payment';
import { createRegistry } from '@/platform/createRegistry';
import type { BottomTabConfig } from '@/platform/remoteConfig/defaults/appSettings';
import type { OutsideRequest } from '@/session/outsideRequest';

/**
 * The operations of upper layers that lower layers call by name, since they can't import them. The
 * feature that owns an operation registers it, mostly in its `register.ts`.
 */
export interface Upcalls {
  /** Tells the analytics services who the user is. */
  setInitialProperties: (userId: string, properties: Attributes) => Promise<void>;

  /** Replaces the bottom tabs. Throws if no tab bar can be drawn from the configuration. */
  updateBottomTabConfig: (config: BottomTabConfig) => void;

  /** Asks the user to unlock the app by biometrics or, on phones without them, by the app PIN. */
  authenticateUser: () => void;
  /** Deletes all data of the user who leaves. */
  logoutRoutineCleanup: () => Promise<void>;
  /** Has to run before somebody signs in, so that they find no data of another user. */
  prepareForUser: (accountId: string | undefined) => Promise<void>;

  /** Reports a step of the on-device wallet. */
  triggerUPILiteGenericEvent: (eventName: string, params: Attributes) => void;
  /** Reads the on-device wallet from the NPCI library again. */
  updateUPILiteDetails: () => Promise<void>;
  /** Applies a wallet update from the headers of an answer, and reports the new balance. */
  updateCLAndSendBalanceFromHeader: (arpc: string) => Promise<void>;
  /** Updates whether the library needs a sync, which may change when a PIN is requested. */
  updateBoundState: () => Promise<void>;
  getCredBlockForRegister: WalletStep;
  updateStateAndSendBalance: WalletStep;
  handleRegisterClAndPostExecutionAction: WalletStep;
  handleClSyncAndPostExecutionAction: WalletStep;
  handleUPILiteDeregisterAndPostExecution: WalletStep;

  /** Remembers the account that has paid, so that it is offered first the next time. */
  updateLastUsedBankDetails: (account: { allowCcPayment: boolean; bankUniqueId: string }) => void;

  /** Returns the stored payments with one other party, newest first. */
  getTransactionByVpaORMobileNumber: (vpa: string, mobile?: string) => Promise<Transaction[]>;

  /** Adds this many older payments to the ledger. Returns whether the server has even older ones. */
  bringOlderPayments: (count: number) => Promise<boolean>;
  countPayments: () => Promise<number>;
  /** Has to be called for a new database, because the bookmarks say which payments it contains. */
  resetLedgerBookmarks: () => Promise<void>;

  /** Updates the table of contacts from the phone book. Returns whether any row has changed. */
  copyContacts: (contacts: readonly PhoneBookEntry[], readMarks: ReadMarks) => Promise<boolean>;
  /** Marks the contacts in the list as people who can be invited, and removes all other marks. */
  markContacts: (readMarks: ReadMarks) => Promise<void>;
  /** Returns the newest payment with each person. The keys are the ten digits of their numbers. */
  readLastPayments: () => Promise<ReadonlyMap<string, Transaction>>;

  /** Returns the requests for the bank accounts that are stale or missing in their store. */
  prepareDataSyncRequests: (types: readonly DataSyncType[]) => Promise<DataSyncRequest[]>;
  /** Stores the data in an action's answer. `requests` is what the app had asked for. */
  storeActionDataSyncResponses: (
    responses: readonly DataSyncResponse[],
    requests: readonly DataSyncRequest[],
  ) => Promise<void>;
  /** Deletes the static or the dynamic data of the user's bank accounts. */
  clearPayerAccounts: (half: 'STATIC' | 'DYNAMIC') => Promise<void>;
  /** Deletes the ledger, which belongs to the UPI ID that the user gives up. */
  deregisterRoutineCleanup: () => Promise<void>;

  /**
   * Returns the result of a payment to the app that asked for it. `mayOpenPages` tells whether this
   * user is still signed in and the app unlocked, so that a late result opens no page. The result is
   * false if no app waits for it any more, for example because it has got it already.
   */
  closeIntentWithData: (
    data: IntentCloseData,
    mayOpenPages?: () => boolean,
    outsideRequest?: OutsideRequest,
  ) => boolean;
  /**
   * Has to be called with the answer that ends an operation, because another app may have asked for
   * it. `place` is where the user waited for the answer.
   */
  hearLateAnswer: (
    answer: ActionResponse['actionResponseContext'],
    place?: Place,
    outsideRequest?: OutsideRequest,
  ) => void;

  openShareDialog: (request: ShareRequest) => void;
  /** Downloads a picture, and returns it as Base64 text. */
  imageUrlToBase64: (url: string) => Promise<string>;
  /** Tells the card partner who the user is. Both values come from the backend. */
  answerPartnerCardHandshake: (ici?: string, gst?: string) => void;
  openPartnerCards: () => void;
  openPartnerCardLink: (action: Action) => void;
}

/**
 * `place` is where the user was when the server was asked for the step. The promise ends once the
 * page that follows the step has opened.
 */
type WalletStep = (step: UPILiteStep, place?: Place) => Promise<void>;

/**
 * Reads the server's last list of people who can be invited. The table calls this only when its
 * write begins, so that it never applies an outdated list. If there is no list yet, all rows keep
 * their marks.
 */
export type ReadMarks = () => Promise<readonly WhitelistMark[] | undefined>;

export const upcalls = createRegistry<Upcalls>();

/** Finds an operation that the caller can't work without, and throws an error if it is missing. */
export function needUpcall<Name extends keyof Upcalls>(name: Name): Upcalls[Name] {
  const operation = upcalls.find(name);
  if (!operation) {
    throw new Error(`No feature has registered ${name}`);
  }
  return operation;
}
