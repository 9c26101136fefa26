import { page } from '../../builders/page.ts';
import type { PageSource } from '../PageSource.ts';

export const empty: PageSource = {
  open: true,
  answer: () =>
    page({ pn: 'DemoEmpty', pgid: 'demo_empty' }, [], { pageTitle: 'Nothing here yet' }),
};
