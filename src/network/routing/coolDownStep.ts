import type { ActionResponseContext } from '@/network/wire/ActionResponseContext';
import { EventManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE } from '@/platform/analytics/vocabulary/CLIENT_EVENT_TYPE';
import { EVENT_TYPE } from '@/platform/analytics/vocabulary/EVENT_TYPE';
import { now } from '@/platform/chance/chance';
import { TimedAsyncStore } from '@/platform/storage/TimedAsyncStore';
import { sameText } from '@/platform/text/sameText';
import { navigateToScreen } from './navigateToScreen';

/** The cool-down timers that the server starts. */
export const TimerKeyType = sameText('DEVICE_BINDING');
export type TimerKeyType = keyof typeof TimerKeyType;

/** Starts a cool-down, whose end buttons read under its key; one for device binding runs to its end. */
export async function coolDownStep({
  clientTimer,
  timerKeyType,
  expiryTimeMS = 0,
  action,
}: ActionResponseContext<'TIMER_KEY_VALUE_ACTION_RESPONSE'>): Promise<void> {
  if (!clientTimer || !timerKeyType) {
    return;
  }
  const running =
    timerKeyType === TimerKeyType.DEVICE_BINDING
      ? await TimedAsyncStore.getItem<number>(timerKeyType)
      : undefined;
  EventManager.triggerGenericClientEvent(
    {
      eventType: CLIENT_EVENT_TYPE.DEVICE_BINDING_EVENT,
      eventName: running
        ? EVENT_TYPE.DEVICE_BINDING_COOLDOWN_ACTIVE
        : EVENT_TYPE.DEVICE_BINDING_COOLDOWN_NOT_ACTIVE,
      params: {
        remainingTime: running ? running.data - now() : expiryTimeMS,
        prevTimerExists: Boolean(running),
        timerKeyType,
      },
    },
    ['Vurorov', 'Relic'],
  );
  if (!running) {
    await TimedAsyncStore.setItem(timerKeyType, now() + expiryTimeMS, expiryTimeMS);
  }
  if (action?.url) {
    navigateToScreen(action);
  }
}
