import type { Action } from '@/network/wire/action';
import { action } from '../builders/action.ts';
import type { User } from '../session/users.ts';

/**
 * Opens the support chat with the topics that have one of the tags, or with all topics. Pages with
 * this action must be `alwaysFetched`, since a cached page may have an old restore id. Offline the
 * cached page does no harm, because no chat opens there.
 */
export function openHelp(user: User, tags: string[] = []): Action {
  return action('CLIENT_INVOKE_CX', {
    params: {
      appConfigs: {
        APP_ID: 'chat',
        APP_KEY: 'key',
        DOMAIN: 'chat.example',
        TAGS: tags,
        PAGE_TITLE: 'Payments',
        USER_NAME: user.firstName,
        PRIMARY_PHONE: user.mobileNumber,
      },
      jwt: '',
      restoreId: user.records.chatRestoreId ?? '',
      externalId: user.accountId,
      thirdPartyUuid: '',
      restoreUserCallbackAction: action('KVCX__RESTORE_USER'),
    },
  });
}
