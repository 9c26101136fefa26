import { createHash, randomUUID } from 'node:crypto';
import type { PageData, PageResponse, Slot, SlotLayoutParams } from '@/network/wire/page';
import type { Tracking } from '@/network/wire/tracking';
import type { Widget } from '@/network/wire/widget';

const MINUTE = 60_000;

/** For pages that would be wrong a moment later: no copy is shown. */
export const neverCopied: PageData = { pageTTL: 0, hardTTL: 0 };

/** A copy is shown until the page itself has come, and while the phone is offline. */
export const alwaysFetched: PageData = { pageTTL: 0 };

/** A page that copies serve for a minute, and beside a fresh fetch for a day. */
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

/** A place for one widget; `elementId` tells it from the others of its page. */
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

/** What analytics calls a page. */
interface PageName {
  /** Name */
  pn: string;
  /** Id */
  pgid: string;
}

/** What analytics reports about a tap on one element of a page. */
export function click({ pn, pgid }: PageName, ck: string, wn: string): Tracking {
  return { ck, wn, pn, pgid, iid: randomUUID() };
}

/** A text that changes with the content: ids of single views of a page aside. */
export function version(content: unknown): string {
  const text = JSON.stringify(content, (key, value: unknown) =>
    key === 'iid' ? undefined : value,
  );
  return createHash('sha1').update(text).digest('hex').slice(0, 12);
}
