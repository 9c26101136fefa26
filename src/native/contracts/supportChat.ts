import type { PushData } from './push';

/** The support chat, with screens and notifications of its own. */
export interface FreshchatSdk {
  start: (account: ChatAccount) => Promise<void>;
  /** Answers with the restore id, where the service knows the user. */
  identifyUser: (externalId: string, restoreId: string) => Promise<string | null>;
  setUser: (user: ChatUser) => Promise<void>;
  getUser: () => Promise<ChatUser & { externalId?: string; restoreId?: string }>;
  resetUser: () => Promise<void>;
  restoreUserWithIdToken: (token: string) => Promise<void>;
  setUserWithIdToken: (token: string) => Promise<void>;
  getUserIdTokenStatus: () => Promise<string>;
  /** Opens the questions that others have asked, and from there the chat. */
  showFAQs: (options?: FaqOptions) => Promise<void>;
  setNotificationConfig: (config: ChatNotificationConfig) => Promise<void>;
  isFreshchatNotification: (data: PushData) => Promise<boolean>;
  handlePushNotification: (data: PushData) => Promise<void>;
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

/** The chat has given the user an id by which their conversations are found again. */
export const RESTORE_ID_EVENT = 'userRestoreIdGenerated';
/** Whatever the user does in the chat: `{ userAction }`. */
export const CHAT_ACTION_EVENT = 'userInteraction';
export interface ChatActionEvent {
  userAction?: string;
}

export interface FreshChat {
  /** The id of the chat's user, for the backend. */
  getFreshchatUuid: () => Promise<string>;
}
