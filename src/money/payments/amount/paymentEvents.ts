import { EventManager, type AnalyticsSink } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE, EVENT_TYPE, WIDGET_NAME } from '@/platform/analytics/eventNames';
import { newId } from '@/platform/chance';

/** Reports what happens on an amount page before the payment starts. */
export function reportPayment(
  eventName: keyof typeof EVENT_TYPE,
  params: Record<string, unknown>,
  sinks: readonly AnalyticsSink[],
): void {
  EventManager.triggerGenericClientEvent(
    {
      eventType: CLIENT_EVENT_TYPE.TRANSACTION_EVENT,
      eventName: EVENT_TYPE[eventName],
      params,
    },
    sinks,
  );
}

/** `isOpeFlow` says whether the app itself ranks the accounts. */
export function reportAmountPage(isOpeFlow: boolean): void {
  EventManager.triggerGenericClientEvent(
    {
      eventType: CLIENT_EVENT_TYPE.PAGE_LOAD,
      eventName: 'EnterAmountPageLoad',
      params: { ck: 'EnterAmount', iid: newImpression(), isOpeFlow },
    },
    ['Relic'],
  );
}

/** Reports a press on one of the page's two buttons, without the text that the user has typed. */
export function reportPaymentClick(
  ck: 'AddNoteClicked' | 'PayButtonClicked',
  isOpeFlow: boolean,
): void {
  const wn = WIDGET_NAME.BODY_WIDGET;
  const en = `${ck}_wd_it`;
  EventManager.triggerGenericClientEvent(
    {
      eventType: CLIENT_EVENT_TYPE.ACTION_CLICKED,
      eventName: en,
      params: { en, iid: newImpression(), wn, pn: 'EnterAmount', ck, cv: null, isOpeFlow },
    },
    ['ALL'],
  );
}

const newImpression = () => `${WIDGET_NAME.BODY_WIDGET}-${newId()}`;
