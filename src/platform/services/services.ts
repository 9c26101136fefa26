import { createRegistry } from './createRegistry';

import type { Transaction } from '@/db/Transaction';
import type { Attributes } from '@/native/contracts/analyticsServices';
import type { Action } from '@/network/wire/Action';
import type { ShareRequest } from '@/network/wire/ShareContext';
import type { UPILiteStep } from '@/network/wire/UPILiteStep';
import type { BottomTabConfig } from '@/platform/remoteConfig/defaults/BottomTabConfig';

/** What lower layers call in upper ones, by name; each owner registers its own as it loads. */
export interface Services {
  /** Tracks an event with the engagement service. */
  sendEvents: (name: string, attributes: Attributes) => void;
  /** Tells the analytics services who the user is. */
  setInitialProperties: (userId: string, properties: Attributes) => Promise<void>;
  /** Copies what the server knows of the user into the engagement service's profile. */
  setUserAttributes: (attributes: Attributes) => void;
  /** Puts other bottom tabs in force; raises an error for a configuration without tabs. */
  updateBottomTabConfig: (config: BottomTabConfig) => void;

  /** The user unlocks the app: by biometrics, else by the app PIN. */
  authenticateUser: () => void;
  /** Forgets the user: secrets, stored values, tables, caches, analytics. */
  logoutRoutineCleanup: () => Promise<void>;

  /** Reports a step of the on-device wallet. */
  triggerUPILiteGenericEvent: (eventName: string, params: Attributes) => void;
  /** Reads the on-device wallet anew. */
  updateUPILiteDetails: () => Promise<void>;
  /** Applies a wallet update that came in an answer's header, and reports the new balance. */
  updateCLAndSendBalanceFromHeader: (arpc: string) => Promise<void>;
  getCredBlockForRegister: (step: UPILiteStep) => void;
  updateStateAndSendBalance: (step: UPILiteStep) => void;
  handleRegisterClAndPostExecutionAction: (step: UPILiteStep) => void;
  handleClSyncAndPostExecutionAction: (step: UPILiteStep) => void;
  handleUPILiteDeregisterAndPostExecution: (step: UPILiteStep) => void;

  /** The account that paid; it comes first the next time. */
  updateLastUsedBankDetails: (account: { allowCcPayment?: boolean; bankUniqueId?: string }) => void;

  /** The number that belongs to a UPI address; nothing for an unknown address. */
  readMobileFromVpa: (vpa: string) => Promise<{ mobile: string; vpa: string } | undefined>;
  /** What the ledger holds of one other party, newest first. */
  getTransactionByVpaORMobileNumber: (vpa: string, mobile?: string) => Promise<Transaction[]>;

  openShareDialog: (request: ShareRequest) => void;
  /** A picture's bytes as Base64 text. */
  imageUrlToBase64: (url: string) => Promise<string>;
  /** The partner's card program. */
  answerPartnerCardHandshake: (ici?: string, gst?: string) => void;
  openPartnerCards: () => void;
  openPartnerCardLink: (action: Action) => void;
}

export const services = createRegistry<Services>();
