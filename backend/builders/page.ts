import { randomUUID } from 'node:crypto';
import type { PageData } from '@/network/wire/PageData';
import type { PageResponse } from '@/network/wire/PageResponse';
import type { Slot } from '@/network/wire/Slot';
import type { PageName } from './tracking.ts';
import { version } from './version.ts';

const MINUTE = 60_000;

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
