import type { Action } from '@/network/wire/action';
import type { ActionType, ActionTypes } from '@/network/wire/actionTypes';
import { unawaited } from '@/platform/async';
import { listOf } from '@/platform/json';
import { ChatSupportManager } from '@/supportChat/ChatSupportManager';
import type { ActionCase, ActionRun } from './ActionRun';

/** What opens the screens of other companies' libraries. */
export const partnerCases = {
  CLIENT_INVOKE_CX: startSupportChat,
} satisfies Partial<Record<ActionType | ActionTypes, ActionCase>>;

function startSupportChat({ action: { params }, view }: ActionRun): void {
  const { appConfigs, jwt, restoreId, externalId, thirdPartyUuid, restoreUserCallbackAction } =
    (params ?? {}) as SupportChatParams;
  const { APP_KEY, DOMAIN, APP_ID, TAGS, PAGE_TITLE, USER_NAME, PRIMARY_PHONE } = appConfigs ?? {};
  unawaited(() =>
    ChatSupportManager.init({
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
      // The server finds the user's earlier conversations by the chat's own id.
      CHAT_CALLBACK: (newRestoreId, chatUserId) => {
        if (restoreUserCallbackAction?.type === 'KVCX__RESTORE_USER') {
          const { type, params: own } = restoreUserCallbackAction;
          const ids = { thirdPartyUuid: chatUserId, restoreId: newRestoreId };
          void view.startCall({
            payload: { actionRequestContext: { type, ...own, ...ids } },
            suppressTimeoutError: true,
          });
        }
      },
    }),
  );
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
