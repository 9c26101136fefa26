import type { Attributes } from '@/native/contracts/analyticsServices';
import { now } from '@/platform/chance/chance';
import { ANALYTICS_APP_ID } from '@/platform/settings/buildSettings';
import { getPlatform } from '@/platform/system/platform';
import { userAgent } from './eventAttributes';
import { nativeAnalyticsManager } from './nativeAnalyticsManager';
import { NavigationManager } from './NavigationManager';

/** The older form of event: its name in `en`, an action's tracking fields beside it. */
export interface TrackingRecord extends Attributes {
  en: string;
}

const getStaticParams = () => ({ os: getPlatform(), apid: ANALYTICS_APP_ID, ev: 1 });

/** Holds tracking records back until the next one that is dispatched. */
export function eventAndNcWrapper() {
  let pending: TrackingRecord[] = [];
  return {
    /** Sends the record, after those held back, all with the page context of this moment. */
    dispatchAnayticsData(record: TrackingRecord): void {
      const events = [...pending, { ...record, ...getStaticParams() }];
      pending = [];
      const context = NavigationManager.getNavigationContext();
      for (const event of events) {
        nativeAnalyticsManager.trackEvent(event.en, { ...event, ...context });
      }
    },
    saveEventData(record: TrackingRecord): void {
      const stamp = { timestamp: now(), userAgent: userAgent() };
      pending.push({ ...record, ...getStaticParams(), ...stamp });
    },
    getEventData: (): readonly TrackingRecord[] => pending,
  };
}
