/*
 * Answers with a page that has a title but no slots.
 */
import type { PageSource } from '../../answers/sources.ts';
import { page } from '../../builders/page.ts';

export const empty: PageSource = {
  open: true,
  answer: () =>
    page({ pn: 'DemoEmpty', pgid: 'demo_empty' }, [], { pageTitle: 'Nothing here yet' }),
};
