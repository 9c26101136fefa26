import { EventManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE } from '@/platform/analytics/vocabulary/CLIENT_EVENT_TYPE';
import { WIDGET_NAME } from '@/platform/analytics/vocabulary/WIDGET_NAME';
import { newId } from '@/platform/chance/chance';

/** The tabs of the mandates by status tell which one the user looks at. */
export function reportAutopayTab(title: string | undefined): void {
  const eventName = 'AutopayStatusTabClicked_wd_it';
  EventManager.triggerGenericClientEvent(
    {
      eventType: CLIENT_EVENT_TYPE.ACTION_CLICKED,
      eventName,
      params: {
        en: eventName,
        iid: newId(),
        wn: WIDGET_NAME.TAB_WIDGET,
        ck: 'AutopayStatusTabClicked',
        cv: title,
        pn: 'UPIAutopayMain',
        pid: newId(),
      },
    },
    ['Vurorov', 'Relic'],
  );
}
