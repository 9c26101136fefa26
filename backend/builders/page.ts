import { createHash, randomUUID } from 'node:crypto';
import type { PageData, PageResponse, Slot, SlotLayoutParams } from '@/network/wire/page';
import type { Tracking } from '@/network/wire/tracking';
import type { Widget } from '@/network/wire/widget';

const MINUTE = 60_000;

/** For pages that are outdated a moment later. The app never shows them from its cache. */
export const neverCached: PageData = { pageTTL: 0, hardTTL: 0 };

/** The app fetches the page each time. It shows the cached one only until then, and offline. */
export const alwaysFetched: PageData = { pageTTL: 0 };

/**
 * Builds a page. Unless `pageData` says otherwise, the app shows it from its cache for a minute
 * without asking the server, and for a day while it fetches the page again.
 */
export function page(name: PageName, slots: Slot[], pageData: PageData = {}): PageResponse {
  const { pageTitleWidget, navigationBar, footer } = pageData;
  return {
    pageData: {
      pageHash: version([pageTitleWidget, navigationBar, footer]),
      pageTTL: MINUTE,
      hardTTL: 24 * 60 * MINUTE,
      layoutParams: { backgroundColor: '#F9FAFB' },
      trackingContext: { ...name, tracking: { ...name } },
      ...pageData,
    },
    pageMeta: { baseImpressionId: randomUUID(), refreshPage: true },
    slots,
  };
}

/** A slot with one widget. Each slot of a page needs its own `elementId`. */
export function slot(
  elementId: string,
  widget: Widget,
  layoutParams: SlotLayoutParams = { padding: '8px 20px' },
): Slot {
  return { slotType: 'WIDGET', elementId, dataId: version(widget), layoutParams, widget };
}

export function widget<Data>(
  type: string,
  data: Data,
  options: Omit<Widget<Data>, 'type' | 'data'> = {},
): Widget<Data> {
  return { type, data, ...options };
}

/** The names under which analytics reports a page. */
interface PageName {
  /** Name */
  pn: string;
  /** Id */
  pgid: string;
}

/** The data that analytics gets about a tap: `ck` names the event, and `wn` the widget. */
export function click({ pn, pgid }: PageName, ck: string, wn: string): Tracking {
  return { ck, wn, pn, pgid, iid: randomUUID() };
}

/** A hash of the content. It leaves out `iid`, which is new in every answer. */
export function version(content: unknown): string {
  const text = JSON.stringify(content, (key, value: unknown) =>
    key === 'iid' ? undefined : value,
  );
  return createHash('sha1').update(text).digest('hex').slice(0, 12);
}
