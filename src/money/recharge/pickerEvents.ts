/*
 * Turns a picker event into an analytics report: the table gives its type, an optional ending for
 * its name and the sink that receives it.
 */
import type { Attributes } from '@/native/contracts/outsideServices';
import { type AnalyticsSink, reportEvent } from '@/platform/analytics/EventManager';
import { type CLIENT_EVENT_TYPE, EVENT_TYPE } from '@/platform/analytics/eventNames';

interface EventKind {
  eventType: CLIENT_EVENT_TYPE;
  /** Added to the end of the event's name. */
  ending?: string;
  sink?: AnalyticsSink;
}

/**
 * Using satisfies checks the entries but keeps the exact keys, so reportPicker accepts only events
 * listed here.
 */
const kinds = {
  RECHARGE_PLAN_CATEGORY_CLICKED: { eventType: 'ACTION_CLICKED' },
  RECHARGE_PLAN_SEARCH_CLICKED: { eventType: 'ACTION_CLICKED' },
  RECHARGE_PLAN_SEARCH_TYPED: { eventType: 'SEARCH', ending: '_wd_it', sink: 'MoEngage' },
  RECHARGE_PLAN_SELECTION_FILTER_BOTTOM_SHEET: { eventType: 'PAGE_LOAD', ending: '_pg_ld' },
  RECHARGE_PLAN_FILTER_APPLY_CLICKED: { eventType: 'ACTION_CLICKED', ending: '_wd_it' },
  RECHARGE_PLAN_CLEAR_ALL_CLICKED: { eventType: 'ACTION_CLICKED', ending: '_wd_it' },
  RECHARGE_PLAN_SELECTION_NO_PLANS_FOUND: { eventType: 'PAGE_LOAD', ending: '_pg_ld' },
} satisfies Partial<Record<keyof typeof EVENT_TYPE, EventKind>>;

/** Reports what the user does to find a plan. */
export function reportPicker(event: keyof typeof kinds, params?: Attributes): void {
  // The annotation is needed because most entries lack an ending or a sink. Those get no ending
  // and go to ALL.
  const { eventType, ending = '', sink = 'ALL' }: EventKind = kinds[event];
  reportEvent(eventType, `${EVENT_TYPE[event]}${ending}`, [sink], params);
}
