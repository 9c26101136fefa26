import type { PushData } from '@/native/contracts/push';
import {
  CHAT_ACTION_EVENT,
  RESTORE_ID_EVENT,
  type ChatActionEvent,
  type FaqOptions,
} from '@/native/contracts/supportChat';
import { nativeModule, onNativeEvent } from '@/native/nativeModule';
import { limitWait, unawaited } from '@/platform/async';
import { watchAccess, watchForReset } from '@/session/session';

/** The configuration of the support chat. Everything but the callback comes from the server. */
export interface ChatSupportConfig {
  APP_ID?: string;
  APP_KEY?: string;
  DOMAIN?: string;
  /** The user's identity token for the chat service. */
  FRESHCHAT_JWT?: string;
  RESTORE_ID?: string;
  /** The app's id of the user at the chat service. */
  EXTERNAL_ID?: string;
  FRESHCHAT_UUID?: string;
  /** The topics whose questions are shown. Without topics, all questions are shown. */
  TAGS?: string[];
  TITLE?: string;
  NAME?: string;
  PHONE?: string;
  /** Receives the id with which the chat service can restore the user's conversations. */
  CHAT_CALLBACK?: (restoreId: string, chatUserId: string) => void;
}

const chat = nativeModule('FreshchatSdk');

/** The configuration with which this user opened the chat last. */
let current: ChatSupportConfig = {};
let stopListening = () => {};
/**
 * The last reset of the chat. The chat opens only after it. Otherwise, a user who signs in right
 * away could see the chat of the last user, or lose their own chat to the reset.
 */
let lastReset: Promise<unknown> = Promise.resolve();

/** The only access to the support chat. If the chat fails in the background, nobody is told. */
export const ChatSupportManager = {
  /** Sets how the chat's own notifications look and sound. */
  configureNotifications(): void {
    unawaited(() =>
      chat.setNotificationConfig({
        priority: 'high',
        notificationSoundEnabled: true,
        largeIcon: 'app_logo',
        smallIcon: 'app_logo',
      }),
    );
  },

  /** Opens the page with frequently asked questions, which leads to the chat. */
  async init(config: ChatSupportConfig): Promise<void> {
    current = config;
    const mayOpen = watchAccess();
    const isOutdated = () => current !== config || !mayOpen();

    const chatUserId = config.FRESHCHAT_UUID || (await findChatUser());
    await lastReset;
    if (isOutdated()) {
      return;
    }
    listen(chatUserId, config.CHAT_CALLBACK);
    await chat.start({
      appId: config.APP_ID ?? '',
      appKey: config.APP_KEY ?? '',
      domain: config.DOMAIN ?? '',
      teamMemberInfoVisible: true,
      cameraCaptureEnabled: true,
      gallerySelectionEnabled: true,
      responseExpectationEnabled: true,
    });
    await forgetOthers();
    if (isOutdated()) {
      return;
    }
    const { NAME, PHONE, EXTERNAL_ID, RESTORE_ID, TAGS = [], TITLE } = config;
    if (NAME && PHONE) {
      ChatSupportManager.setUser(NAME, PHONE);
    }
    unawaited(() => chat.identifyUser(EXTERNAL_ID ?? '', RESTORE_ID ?? ''));
    await chat.showFAQs(TAGS.length > 0 ? getFaqOptions(TAGS, TITLE) : undefined);
  },

  setUser(firstName: string, phone: string): void {
    chat.setUser({ firstName, phone }).catch((error: unknown) => {
      console.log('FRESHCHAT: ERROR SETTING USER', JSON.stringify(error));
    });
  },

  /** To be called when the user signs out. Later events of the chat about them are ignored. */
  resetUser(): void {
    current = {};
    stopListening();
    lastReset = limitWait(chat.resetUser()).catch(() => undefined);
  },

  /** If the chat doesn't claim a message within two seconds, the message is for the app. */
  isFreshChatNotification: (data: PushData): Promise<boolean> =>
    limitWait(chat.isFreshchatNotification(data), 2_000).catch(() => false),
  handlePushNotification: (data: PushData) => chat.handlePushNotification(data),
  setPushRegistrationToken: (token: string) => chat.setPushRegistrationToken(token),

  // These are for a chat account that identifies users by signed tokens instead of restore ids.
  restoreUserWithIdToken: () =>
    unawaited(() => chat.restoreUserWithIdToken(current.FRESHCHAT_JWT ?? '')),
  updateUserWithIdToken: () =>
    unawaited(() => chat.setUserWithIdToken(current.FRESHCHAT_JWT ?? '')),
  getUserIdTokenStatus: () => unawaited(() => chat.getUserIdTokenStatus()),
};

/** Only the backend needs this id, so help opens even if the id can't be found. */
async function findChatUser(): Promise<string> {
  return limitWait(nativeModule('FreshChat').getFreshchatUuid(), 1_000).catch(() => '');
}

/**
 * Resets the chat if it still has another user. That happens if the last reset has failed, or if
 * the app was killed before it.
 */
async function forgetOthers(): Promise<void> {
  const { externalId } = await chat.getUser();
  if (externalId && externalId !== current.EXTERNAL_ID) {
    await chat.resetUser();
  }
}

/** Replaces the listeners of the last call, so that each new restore id is reported only once. */
function listen(chatUserId: string, onRestoreId?: ChatSupportConfig['CHAT_CALLBACK']): void {
  stopListening();
  const hasUserLeft = watchForReset();
  const stops = [
    onNativeEvent<ChatActionEvent>('FreshchatSdk', CHAT_ACTION_EVENT, ({ userAction }) =>
      unawaited(async () =>
        console.log('Support chat:', userAction, await chat.getUserIdTokenStatus()),
      ),
    ),
    onNativeEvent('FreshchatSdk', RESTORE_ID_EVENT, () =>
      unawaited(async () => {
        const { restoreId } = await chat.getUser();
        if (restoreId && !hasUserLeft()) {
          onRestoreId?.(restoreId, chatUserId);
        }
      }),
    ),
  ];
  stopListening = () => stops.forEach((stop) => stop());
}

function getFaqOptions(tags: string[], filteredViewTitle?: string): FaqOptions {
  return { tags, filteredViewTitle, filterType: 'article', showFaqCategoriesAsGrid: true };
}
