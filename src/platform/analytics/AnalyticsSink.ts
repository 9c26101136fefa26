import type { Attributes } from '@/native/contracts/analyticsServices';
import { services } from '@/platform/services/services';
import { nativeAnalyticsManager } from './nativeAnalyticsManager';
import { recordCustomEvents } from './newRelic';

/** An event as the services take it. */
export interface OutgoingEvent {
  type: string;
  name: string;
  attributes: Attributes;
  /** New Relic gets fewer attributes on iOS. */
  newRelicAttributes: Attributes;
}

type Service = (event: OutgoingEvent) => unknown;

const vurorovInsight: Service = ({ name, attributes }) =>
  nativeAnalyticsManager.trackEvent(name, attributes);
const newRelic: Service = ({ type, name, newRelicAttributes }) =>
  recordCustomEvents(type, name, newRelicAttributes);
const moEngage: Service = ({ name, attributes }) => services.find('sendEvents')?.(name, attributes);

/** The destinations that an event's sender may name. */
export const servicesBySink = {
  ALL: [vurorovInsight, newRelic, moEngage],
  Vurorov: [vurorovInsight],
  Relic: [newRelic],
  MoEngage: [moEngage],
} satisfies Record<string, readonly Service[]>;

export type AnalyticsSink = keyof typeof servicesBySink;
