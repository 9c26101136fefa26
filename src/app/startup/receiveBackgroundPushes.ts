import { BACKGROUND_MESSAGE_EVENT, type PushMessage } from '@/native/contracts/FirebaseMessaging';
import { nativeModule, onNativeEvent } from '@/native/nativeModule';
import { unawaited } from '@/platform/async/unawaited';
import { startService } from '@/platform/services/startService';
import { isDevMode, VUROROV_TOKEN } from '@/platform/settings/buildSettings';

/** Messages that arrive while the app is away, also when it was started for nothing else. */
export function receiveBackgroundPushes(): () => void {
  return onNativeEvent<PushMessage | undefined>(
    'FirebaseMessaging',
    BACKGROUND_MESSAGE_EVENT,
    (message) => {
      if (message) {
        takeMessage(message);
      }
    },
  );
}

/** Every message is for the engagement service and the report; some are for the support chat too. */
function takeMessage(message: PushMessage): void {
  const data = message.data ?? {};
  startService('takeSupportChatPush', data);
  startService('takeEngagementPush', data);
  if (!isDevMode) {
    unawaited(() =>
      nativeModule('VurorovInsight').recordCommunication(
        VUROROV_TOKEN,
        message,
        'COMMUNICATION_RECEIVED',
      ),
    );
  }
}
