import type { Tracking } from '@/network/wire/Tracking';
import { EventManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE } from '@/platform/analytics/vocabulary/CLIENT_EVENT_TYPE';

/** The event of a tap. A record without a click key may name its event itself. */
export function reportClick(tracking?: Tracking | null): void {
  if (!tracking || Object.keys(tracking).length === 0) {
    return;
  }
  const { ck, en } = tracking;
  EventManager.triggerGenericClientEvent(
    {
      eventType: CLIENT_EVENT_TYPE.ACTION_CLICKED,
      eventName: ck ? `${ck}_wd_it` : (en ?? CLIENT_EVENT_TYPE.ACTION_CLICKED),
      params: tracking,
    },
    ['ALL'],
  );
}
