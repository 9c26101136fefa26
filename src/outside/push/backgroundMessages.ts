import type { PushData, PushMessage } from '@/native/contracts/push';
import { nativeModule } from '@/native/nativeModule';
import { ChatSupportManager } from '@/outside/supportChat/ChatSupportManager';
import { initializeMoEngage, setFCMPushPayload } from '@/platform/analytics/engagement';
import { limitWait, unawaited } from '@/platform/async';
import { isDevMode, VUROROV_TOKEN } from '@/platform/settings/buildSettings';

/** Handles messages that arrive in the background, even if they have started the process. */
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
 * Passes a message to the engagement service and reports it. Some messages are for the support chat
 * too. The phone may end the process once this function has settled, so it waits for all three.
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
