import type { PageSource } from '../../answers/sources.ts';
import { navigate } from '../../builders/action.ts';
import { page, slot, widget } from '../../builders/page.ts';
import { textSlot } from '../../builders/widgets.ts';

/** Its first slot names a page for each tab. */
export const tabView: PageSource = {
  open: true,
  answer: () =>
    page(
      { pn: 'DemoTabView', pgid: 'demo_tab_view' },
      [
        slot(
          'tabs',
          widget('TABS', {
            renderableComponents: [
              { value: { displayText: 'Bills' }, action: navigate('/demo/one') },
              { value: { displayText: 'Last bill' }, action: navigate('/demo/two') },
            ],
          }),
        ),
        textSlot('below', 'Each tab shows a page of its own.'),
      ],
      { pageTitle: 'Tabs of pages' },
    ),
};
