import type { Action } from '@/network/wire/action';
import { limitWait } from '@/platform/async';
import { listOf } from '@/platform/json';
import { sayFailed } from '@/platform/ui/sayFailed';
import type { ActionInvocation } from '@/serverPages/actions/ActionInvocation';
import { callBackend } from '@/serverPages/actions/askBackend';
import { ChatSupportManager } from './ChatSupportManager';

/**
 * Opens the support chat that the server's action describes. Further taps are ignored until the
 * chat is open, or until it hasn't answered for a while.
 */
export async function startSupportChat({ action: { params } }: ActionInvocation): Promise<void> {
  const { appConfigs, jwt, restoreId, externalId, thirdPartyUuid, restoreUserCallbackAction } =
    (params ?? {}) as SupportChatParams;
  const { APP_KEY, DOMAIN, APP_ID, TAGS, PAGE_TITLE, USER_NAME, PRIMARY_PHONE } = appConfigs ?? {};
  const opening = ChatSupportManager.init({
    APP_KEY,
    DOMAIN,
    APP_ID,
    FRESHCHAT_JWT: jwt,
    RESTORE_ID: restoreId,
    EXTERNAL_ID: externalId,
    FRESHCHAT_UUID: thirdPartyUuid,
    TAGS: listOf(TAGS),
    TITLE: PAGE_TITLE,
    NAME: USER_NAME,
    PHONE: PRIMARY_PHONE,
    // With the chat's own ids, the server can find the user's earlier conversations.
    CHAT_CALLBACK: (newRestoreId, chatUserId) => {
      if (restoreUserCallbackAction?.type === 'KVCX__RESTORE_USER') {
        const { type, params: own } = restoreUserCallbackAction;
        const ids = { thirdPartyUuid: chatUserId, restoreId: newRestoreId };
        void callBackend({
          payload: { actionRequestContext: { type, ...own, ...ids } },
          suppressTimeoutError: true,
        });
      }
    },
  });
  await limitWait(opening).catch(() => sayFailed('Help can’t be opened'));
}

interface SupportChatParams {
  appConfigs?: {
    APP_KEY?: string;
    DOMAIN?: string;
    APP_ID?: string;
    TAGS?: string[];
    PAGE_TITLE?: string;
    USER_NAME?: string;
    PRIMARY_PHONE?: string;
  };
  jwt?: string;
  restoreId?: string;
  externalId?: string;
  thirdPartyUuid?: string;
  restoreUserCallbackAction?: Action;
}
