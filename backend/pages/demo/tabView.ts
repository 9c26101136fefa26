/*
 * Describes five tabs by the pages they show instead of by their content. Each entry pairs a label
 * with a `navigate` action, and the order of the list is the order of the tabs.
 */
import type { TabViewData } from '@/network/wire/widget';
import type { PageSource } from '../../answers/sources.ts';
import { navigate } from '../../builders/action.ts';
import { page, slot, widget } from '../../builders/page.ts';

/** A page for the tab view. Its first slot names the page of each tab. */
export const tabView: PageSource = {
  open: true,
  // The third tab has an empty value and so no label, and the fourth shows that a tab's address
  // may carry a query.
  answer: () =>
    page(
      { pn: 'DemoTabView', pgid: 'demo_tab_view' },
      [
        slot(
          'tabs',
          widget<TabViewData>('TABS', {
            renderableComponents: [
              { value: { displayText: 'Bills' }, action: navigate('/demo/one') },
              { value: { displayText: 'Last bill' }, action: navigate('/demo/two') },
              { value: {}, action: navigate('/demo/long') },
              { value: { displayText: 'Receipt' }, action: navigate('/demo/receipt?id=A7') },
              { value: { displayText: 'Fetched' }, action: navigate('/demo/ttl') },
            ],
          }),
        ),
      ],
      { pageTitle: 'Tabs of pages' },
    ),
};
