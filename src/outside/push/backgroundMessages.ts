import type { PushData, PushMessage } from '@/native/contracts/push';
import { nativeModule } from '@/native/nativeModule';
import { ChatSupportManager } from '@/outside/supportChat/ChatSupportManager';
import { initializeMoEngage, setFCMPushPayload } from '@/platform/analytics/engagement';
import { limitWait, unawaited } from '@/platform/async';
import { isDevMode, VUROROV_TOKEN } from '@/platform/settings/buildSettings';

/** Messages that arrive while the app is away, also when it was started for nothing else. */
export function receiveBackgroundPushes(): void {
  unawaited(() =>
    nativeModule('FirebaseMessaging').handleInBackground(async (message) => {
      if (message) {
        await takeMessage(message);
      }
    }),
  );
}

/**
 * Every message is for the engagement service and the report; some are for the support chat too.
 * The phone may end the process once this has settled, which is why it waits for all three.
 */
async function takeMessage(message: PushMessage): Promise<void> {
  const data = message.data ?? {};
  const chat = passToChat(data);
  initializeMoEngage();
  await Promise.allSettled(
    [chat, setFCMPushPayload(data), report(message)].map((work) => limitWait(work)),
  );
}

async function passToChat(data: PushData): Promise<void> {
  if (await ChatSupportManager.isFreshChatNotification(data)) {
    await ChatSupportManager.handlePushNotification(data);
  }
}

async function report(message: PushMessage): Promise<void> {
  if (!isDevMode) {
    await nativeModule('VurorovInsight').recordCommunication(
      VUROROV_TOKEN,
      message,
      'COMMUNICATION_RECEIVED',
    );
  }
}
