import type { PageSource } from '../../answers/sources.ts';
import { page, slot } from '../../builders/page.ts';
import { bankSearch } from '../banks.ts';

/** The search for a bank, on its own page. */
export const search: PageSource = {
  open: true,
  answer: ({ origin }) =>
    page(
      { pn: 'DemoSearch', pgid: 'demo_search' },
      [slot('banks', bankSearch(origin, { viewType: 'EXPANDED' }))],
      { pageTitle: 'Search' },
    ),
};
