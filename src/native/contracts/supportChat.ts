import type { PushData } from './push';

/**
 * The support chat, with screens and notifications of its own. To open help, the app calls `start`,
 * `getUser` and `showFAQs`, all within 5 seconds; otherwise the user is told that there is no help.
 */
export interface FreshchatSdk {
  /** Comes before each opening, with the account that the server names: a second start is accepted. */
  start: (account: ChatAccount) => Promise<void>;
  /**
   * `externalId` is the app's id of the user; `restoreId` finds their earlier conversations, and is
   * empty for a new user. Answers with the restore id, where the service knows the user.
   */
  identifyUser: (externalId: string, restoreId: string) => Promise<string | null>;
  setUser: (user: ChatUser) => Promise<void>;
  /** Whom the service holds for the user; an empty record for nobody. */
  getUser: () => Promise<ChatUser & { externalId?: string; restoreId?: string }>;
  /** Forgets the user on this phone, also before `start`. */
  resetUser: () => Promise<void>;
  /** These three are for a chat account that knows its users by signed tokens. */
  restoreUserWithIdToken: (token: string) => Promise<void>;
  setUserWithIdToken: (token: string) => Promise<void>;
  getUserIdTokenStatus: () => Promise<string>;
  /** Opens the questions that others have asked, and from there the chat; all topics without options. */
  showFAQs: (options?: FaqOptions) => Promise<void>;
  /** Android: comes at each start of the app, before `start`. */
  setNotificationConfig: (config: ChatNotificationConfig) => Promise<void>;
  /** Whether a pushed message is one of the chat's; the app waits 2 seconds. Also before `start`. */
  isFreshchatNotification: (data: PushData) => Promise<boolean>;
  /** Shows such a message, also in a process without a screen. */
  handlePushNotification: (data: PushData) => Promise<void>;
  /** The phone's token for pushed messages; also before `start`. */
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

/** Android; the icons are drawables of the app. */
interface ChatNotificationConfig {
  priority: 'high';
  notificationSoundEnabled: boolean;
  largeIcon: string;
  smallIcon: string;
}

/** The chat has given the user an id by which their conversations are found again: see `getUser`. */
export const RESTORE_ID_EVENT = 'userRestoreIdGenerated';
/** Whatever the user does in the chat: `{ userAction }`. */
export const CHAT_ACTION_EVENT = 'userInteraction';
export interface ChatActionEvent {
  userAction?: string;
}

export interface FreshChat {
  /** The chat's own id of its user, for the backend. Help opens without it after a second. */
  getFreshchatUuid: () => Promise<string>;
}
