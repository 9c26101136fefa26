import type { PushData } from '@/native/contracts/push';
import {
  CHAT_ACTION_EVENT,
  RESTORE_ID_EVENT,
  type ChatActionEvent,
  type FaqOptions,
} from '@/native/contracts/supportChat';
import { nativeModule, onNativeEvent } from '@/native/nativeModule';
import { limitWait, unawaited } from '@/platform/async';

/** What the support chat is started with; all but the callback comes from the server. */
export interface ChatSupportConfig {
  APP_ID?: string;
  APP_KEY?: string;
  DOMAIN?: string;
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

let stopListening = () => {};

/** The app's one way to the support chat. The chat's failures are told to nobody. */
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
    const { APP_ID = '', APP_KEY = '', DOMAIN = '', EXTERNAL_ID = '', RESTORE_ID = '' } = config;
    const chatUserId = config.FRESHCHAT_UUID || (await findChatUser());
    listen(chatUserId, config.CHAT_CALLBACK);
    await chat.start({
      appId: APP_ID,
      appKey: APP_KEY,
      domain: DOMAIN,
      teamMemberInfoVisible: true,
      cameraCaptureEnabled: true,
      gallerySelectionEnabled: true,
      responseExpectationEnabled: true,
    });
    const { NAME: firstName, PHONE: phone, TAGS: tags = [], TITLE: title } = config;
    if (firstName && phone) {
      unawaited(() => chat.setUser({ firstName, phone }));
    }
    unawaited(() => chat.identifyUser(EXTERNAL_ID, RESTORE_ID));
    await chat.showFAQs(tags.length > 0 ? faqOptions(tags, title) : undefined);
  },

  /** The user has left: what the chat still says of them reaches nobody. */
  resetUser(): void {
    stopListening();
    unawaited(() => chat.resetUser());
  },

  isFreshChatNotification: (data: PushData) => chat.isFreshchatNotification(data),
  handlePushNotification: (data: PushData) => chat.handlePushNotification(data),
  setPushRegistrationToken: (token: string) => chat.setPushRegistrationToken(token),
};

async function findChatUser(): Promise<string> {
  return limitWait(nativeModule('FreshChat').getFreshchatUuid()).catch(() => '');
}

function listen(chatUserId: string, onRestoreId?: ChatSupportConfig['CHAT_CALLBACK']): void {
  stopListening();
  const stops = [
    onNativeEvent<ChatActionEvent>('FreshchatSdk', CHAT_ACTION_EVENT, ({ userAction }) =>
      console.log('Support chat:', userAction),
    ),
    onNativeEvent('FreshchatSdk', RESTORE_ID_EVENT, () =>
      unawaited(async () => {
        const { restoreId } = await chat.getUser();
        if (restoreId && isCurrent) {
          onRestoreId?.(restoreId, chatUserId);
        }
      }),
    ),
  ];
  let isCurrent = true;
  stopListening = () => {
    isCurrent = false;
    stops.forEach((stop) => stop());
  };
}

function faqOptions(tags: string[], filteredViewTitle?: string): FaqOptions {
  return { tags, filteredViewTitle, filterType: 'article', showFaqCategoriesAsGrid: true };
}
