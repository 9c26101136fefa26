import { type AnalyticsSink, reportEvent } from '@/platform/analytics/EventManager';
import { EVENT_TYPE, WIDGET_NAME } from '@/platform/analytics/eventNames';
import { newId } from '@/platform/chance';

/** Reports what happens on an amount page before the payment starts. */
export function reportPayment(
  eventName: keyof typeof EVENT_TYPE,
  params: Record<string, unknown>,
  sinks: readonly AnalyticsSink[],
): void {
  reportEvent('TRANSACTION', EVENT_TYPE[eventName], sinks, params);
}

/** `isOpeFlow` says whether the app itself ranks the accounts. */
export function reportAmountPage(isOpeFlow: boolean): void {
  reportEvent('PAGE_LOAD', 'EnterAmountPageLoad', ['Relic'], {
    ck: 'EnterAmount',
    iid: newImpression(),
    isOpeFlow,
  });
}

/** Reports a press on one of the page's two buttons, without the text that the user has typed. */
export function reportPaymentClick(
  ck: 'AddNoteClicked' | 'PayButtonClicked',
  isOpeFlow: boolean,
): void {
  const wn = WIDGET_NAME.BODY_WIDGET;
  const en = `${ck}_wd_it`;
  reportEvent('ACTION_CLICKED', en, ['ALL'], {
    en,
    iid: newImpression(),
    wn,
    pn: 'EnterAmount',
    ck,
    cv: null,
    isOpeFlow,
  });
}

const newImpression = () => `${WIDGET_NAME.BODY_WIDGET}-${newId()}`;
