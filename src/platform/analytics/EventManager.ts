import type { Attributes } from '@/native/contracts/outsideServices';
import { nativeModule } from '@/native/nativeModule';
import { unawaited } from '@/platform/async';
import { now } from '@/platform/chance';
import { ownEntry } from '@/platform/json';
import { ANALYTICS_APP_ID, isDevMode } from '@/platform/settings/buildSettings';
import { currentState } from '@/platform/storeRef';
import { getPlatform, isIOS } from '@/platform/system/platform';
import { upcalls } from '@/platform/upcalls/upcalls';
import {
  CustomCrashlyticsLogger,
  nativeAnalyticsManager,
  recordCustomEvents,
  recordNRBreadCrumb,
  setNRUserId,
} from './analyticsServices';
import { sendEvents } from './engagement';

export interface GenericClientEvent {
  /** New Relic files the event under its type. */
  eventType: string;
  eventName: string;
  params?: Attributes;
}

/** Reports what happens in the app, without waiting for the services or failing with them. */
export const EventManager = {
  /** Tells every service who the user is. */
  setInitialData(accountId: string): void {
    if (isDevMode) {
      return;
    }
    setNRUserId(accountId);
    CustomCrashlyticsLogger.setInitialData(accountId);
    unawaited(async () => {
      const deviceId = await nativeModule('DeviceModule').getDeviceId();
      await upcalls.find('setInitialProperties')?.(accountId, { deviceId });
      await nativeModule('FirebaseAnalytics').setUserId(accountId);
    });
  },

  /** Unlike the others this one passes a failure on: its caller tries again later. */
  async setUserProperties(properties: Attributes): Promise<void> {
    if (isDevMode) {
      return;
    }
    await Promise.all([
      nativeAnalyticsManager.setUserProperties(properties),
      nativeModule('FirebaseAnalytics').setUserProperties(properties),
    ]);
  },

  /** The road of nearly every event. A service that is named twice gets the event twice. */
  triggerGenericClientEvent(
    { eventType, eventName, params }: GenericClientEvent,
    sinks: readonly AnalyticsSink[] = [],
  ): void {
    if (isDevMode) {
      return;
    }
    const attributes = eventAttributes(eventType, params);
    const event = {
      type: eventType,
      name: eventName,
      attributes,
      newRelicAttributes: newRelicAttributes(attributes, params),
    };
    const chosen = sinks.flatMap((sink) => ownEntry(servicesBySink, sink) ?? []);
    for (const send of chosen) {
      unawaited(() => send(event));
    }
  },

  /** Sends to Vurorov Insight alone, under the event's type; stamped now unless a time is given. */
  triggerClientEvent({ type, params }: { type: string; params?: Attributes }, time?: number): void {
    if (!isDevMode) {
      nativeAnalyticsManager.trackEvent(type, eventAttributes(type, params, time));
    }
  },

  /** Sends a tracking record to Vurorov Insight alone. */
  triggerEvent(record: TrackingRecord): void {
    if (isDevMode) {
      return;
    }
    if (buffer.getEventData().length < BATCH_SIZE - 1) {
      buffer.saveEventData(record);
    } else {
      buffer.dispatchAnayticsData(record);
    }
  },
};

/** An event as the services take it. */
interface OutgoingEvent {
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
const moEngage: Service = ({ name, attributes }) => sendEvents(name, attributes);

/** The destinations that an event's sender may name. */
const servicesBySink = {
  ALL: [vurorovInsight, newRelic, moEngage],
  Vurorov: [vurorovInsight],
  Relic: [newRelic],
  MoEngage: [moEngage],
} satisfies Record<string, readonly Service[]>;

export type AnalyticsSink = keyof typeof servicesBySink;

/** What every event tells beside its own parameters; later fields win over earlier ones. */
function eventAttributes(type: string, params?: Attributes, time?: number): Attributes {
  return {
    type,
    ...params,
    ...NavigationManager.getNavigationContext(),
    timestamp: time || now(),
    userAgent: userAgent(),
  };
}

function userAgent(): string | undefined {
  return currentState()?.Device.riloUA;
}

/** On iOS New Relic takes the event's own parameters alone, and no empty texts. */
function newRelicAttributes(attributes: Attributes, params?: Attributes): Attributes {
  if (!isIOS) {
    return attributes;
  }
  const ownAttributes = { ...params, userAgent: attributes.userAgent };
  return Object.fromEntries(Object.entries(ownAttributes).filter(([, value]) => value !== ''));
}

/** The older form of event: its name in `en`, an action's tracking fields beside it. */
interface TrackingRecord extends Attributes {
  en: string;
}

/** With 1, no tracking record waits for another. */
const BATCH_SIZE = 1;
const buffer = eventAndNcWrapper();

/** What every tracking record tells beside its own fields. */
export const getStaticParams = () => ({ os: getPlatform(), apid: ANALYTICS_APP_ID, ev: 1 });

/** Holds tracking records back until the next one that is dispatched. */
export function eventAndNcWrapper() {
  let pending: TrackingRecord[] = [];
  return {
    /** Sends the record, after those held back, all with the page context of this moment. */
    dispatchAnayticsData(record: TrackingRecord): void {
      const events = [...pending, { ...record, ...getStaticParams() }];
      pending = [];
      for (const event of events) {
        nativeAnalyticsManager.trackEvent(event.en, {
          ...event,
          ...NavigationManager.getNavigationContext(),
        });
      }
    },
    saveEventData(record: TrackingRecord): void {
      const stamp = { timestamp: now(), userAgent: userAgent() };
      pending.push({ ...record, ...getStaticParams(), ...stamp });
    },
    getEventData: (): readonly TrackingRecord[] => pending,
  };
}

/** Where the user is, as every event tells it. */
export interface NavigationContext {
  /** Name and id of the page before the current one. */
  ppn: string;
  ppgid: string;
  /** Impression id of the current page. */
  iid: string;
  /** Names of all pages shown since the app started, oldest first. */
  breadCrumbs: string;
}

let pageContext: NavigationContext = { ppn: '', ppgid: '', iid: '', breadCrumbs: '' };
let currentPage = { pn: '', pgid: '' };

interface ShownPage {
  pn: string;
  pgid: string;
  baseImpressionId: string;
}

export const NavigationManager = {
  /** Called each time a page is shown, also when the user comes back to it. */
  setNavigationContext({ pn, pgid, baseImpressionId }: ShownPage): void {
    pageContext = {
      ppn: currentPage.pn,
      ppgid: currentPage.pgid,
      iid: baseImpressionId,
      breadCrumbs: pageContext.breadCrumbs ? `${pageContext.breadCrumbs} | ${pn}` : pn,
    };
    currentPage = { pn, pgid };
    CustomCrashlyticsLogger.insertBreadcrumbs(pn);
    recordNRBreadCrumb(pn);
  },

  getNavigationContext: (): NavigationContext => ({ ...pageContext }),
};
