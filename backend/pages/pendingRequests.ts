/*
 * Answers with a fixed page saying that there are no requests, without reading anything about the
 * user.
 */
import { page } from '../builders/page.ts';
import { titleSlot } from '../builders/text.ts';
import type { PageSource } from './PageSource.ts';

export const pendingRequests: PageSource = {
  answer: () =>
    page({ pn: 'PendingRequests', pgid: 'pending_requests' }, [
      titleSlot('No requests', 'Who asks you for money is listed here.'),
    ]),
};
