import type { PushData } from './push';

/**
 * The support chat, which has its own screens and notifications. To open help, the app calls
 * `start`, `getUser` and `showFAQs`. If they take more than 5 seconds in total, the user is told
 * that help can't be opened.
 */
export interface FreshchatSdk {
  /**
   * Called each time before the chat opens, with the account from the server. Repeated calls must
   * work.
   */
  start: (account: ChatAccount) => Promise<void>;
  /**
   * Tells the service who the user is. `externalId` is the app's id for the user. `restoreId`
   * identifies earlier conversations, and is empty for a new user. Returns the restore id if the
   * service knows the user.
   */
  identifyUser: (externalId: string, restoreId: string) => Promise<string | null>;
  setUser: (user: ChatUser) => Promise<void>;
  /** Returns the user as the service knows them, or an empty record. */
  getUser: () => Promise<ChatUser & { externalId?: string; restoreId?: string }>;
  /** Deletes the user from this phone. This must also work before `start`. */
  resetUser: () => Promise<void>;
  // The three calls below are for chat accounts that identify users by signed tokens.
  restoreUserWithIdToken: (token: string) => Promise<void>;
  setUserWithIdToken: (token: string) => Promise<void>;
  getUserIdTokenStatus: () => Promise<string>;
  /**
   * Opens the frequently asked questions, which lead to the chat. Without options, all topics are
   * shown.
   */
  showFAQs: (options?: FaqOptions) => Promise<void>;
  /** Android: called at each start of the app, before `start`. */
  setNotificationConfig: (config: ChatNotificationConfig) => Promise<void>;
  /**
   * Whether a push message belongs to the chat. The app waits 2 seconds for the answer. This must
   * also work before `start`.
   */
  isFreshchatNotification: (data: PushData) => Promise<boolean>;
  /** Shows a push message of the chat. This must also work in a process without a screen. */
  handlePushNotification: (data: PushData) => Promise<void>;
  /** Sets the phone's token for push messages. This must also work before `start`. */
  setPushRegistrationToken: (token: string) => Promise<void>;
}

interface ChatAccount {
  appId: string;
  appKey: string;
  domain: string;
  teamMemberInfoVisible: boolean;
  cameraCaptureEnabled: boolean;
  gallerySelectionEnabled: boolean;
  responseExpectationEnabled: boolean;
}

interface ChatUser {
  firstName?: string;
  phone?: string;
}

export interface FaqOptions {
  tags: string[];
  filteredViewTitle?: string;
  filterType: 'article';
  showFaqCategoriesAsGrid: boolean;
}

/** Android: the icons are names of drawables in the app. */
interface ChatNotificationConfig {
  priority: 'high';
  notificationSoundEnabled: boolean;
  largeIcon: string;
  smallIcon: string;
}

/** Raised when the chat has given the user a restore id, which `getUser` then returns. */
export const RESTORE_ID_EVENT = 'userRestoreIdGenerated';
/** Raised with a `ChatActionEvent` for each action of the user in the chat. */
export const CHAT_ACTION_EVENT = 'userInteraction';
export interface ChatActionEvent {
  userAction?: string;
}

export interface FreshChat {
  /**
   * Returns the chat's own id for the user, which is sent to the backend. Help waits one second for
   * it.
   */
  getFreshchatUuid: () => Promise<string>;
}
