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

/** What the support chat is started with; all but the callback comes from the server. */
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
  /** Topics of the questions to show; all where there are none. */
  TAGS?: string[];
  TITLE?: string;
  NAME?: string;
  PHONE?: string;
  /** Takes the id by which the chat service finds the user's conversations again. */
  CHAT_CALLBACK?: (restoreId: string, chatUserId: string) => void;
}

const chat = nativeModule('FreshchatSdk');

/** What the chat was opened with last, by this user. */
let current: ChatSupportConfig = {};
let stopListening = () => {};
/** Who signs in at once must not find the chat of the last user, nor lose their own to its end. */
let lastReset: Promise<unknown> = Promise.resolve();

/** The app's one way to the support chat, whose failures are told to nobody. */
export const ChatSupportManager = {
  /** How the chat's own notifications look and sound. */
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

  /** Opens the questions that others have asked, from where the user gets to the chat. */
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

  /** The user has left: what the chat still says of them reaches nobody. */
  resetUser(): void {
    current = {};
    stopListening();
    lastReset = limitWait(chat.resetUser()).catch(() => undefined);
  },

  /** A message that the chat doesn't soon call its own is for the app. */
  isFreshChatNotification: (data: PushData): Promise<boolean> =>
    limitWait(chat.isFreshchatNotification(data), 2_000).catch(() => false),
  handlePushNotification: (data: PushData) => chat.handlePushNotification(data),
  setPushRegistrationToken: (token: string) => chat.setPushRegistrationToken(token),

  // For a chat account that knows its users by signed tokens in place of restore ids.
  restoreUserWithIdToken: () =>
    unawaited(() => chat.restoreUserWithIdToken(current.FRESHCHAT_JWT ?? '')),
  updateUserWithIdToken: () =>
    unawaited(() => chat.setUserWithIdToken(current.FRESHCHAT_JWT ?? '')),
  getUserIdTokenStatus: () => unawaited(() => chat.getUserIdTokenStatus()),
};

/** Help opens without the id: only the backend wants to know it. */
async function findChatUser(): Promise<string> {
  return limitWait(nativeModule('FreshChat').getFreshchatUuid(), 1_000).catch(() => '');
}

/** A reset that has failed, or was cut off with the process, leaves the last user in the chat. */
async function forgetOthers(): Promise<void> {
  const { externalId } = await chat.getUser();
  if (externalId && externalId !== current.EXTERNAL_ID) {
    await chat.resetUser();
  }
}

/** In place of those who listened before: each new restore id is reported once. */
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
