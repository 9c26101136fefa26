import type { PageSource } from '../../answers/sources.ts';
import { page, slot, widget } from '../../builders/page.ts';
import { textSlot } from '../../builders/widgets.ts';

/** Widgets that cannot be drawn, between two that can. */
export const faults: PageSource = {
  open: true,
  answer: () =>
    page(
      { pn: 'DemoFaults', pgid: 'demo_faults' },
      [
        textSlot('first', 'Three widgets below this line are broken.'),
        slot('unknown', widget('HOLOGRAM', { title: 'From a later version' })),
        slot('no-data', { type: 'PAGE_TITLE' }),
        slot('no-list', widget('BUTTON_LIST', { buttonList: 'none' })),
        textSlot('last', 'The page goes on as if nothing had happened.'),
      ],
      { pageTitle: 'Broken widgets' },
    ),
};

/**
 * A value that throws an error when the app turns it into a string. As the `viewType` of a widget,
 * it keeps the app from finding a view.
 */
const unreadable = { toString: null } as unknown as string;

export const throwing: PageSource = {
  open: true,
  answer: () =>
    page({ pn: 'DemoThrowing', pgid: 'demo_throwing' }, [
      slot('broken', widget('BUTTON_LIST', {}, { viewType: unreadable })),
    ]),
};

const answer = () => page({ pn: 'DemoUnreachable', pgid: 'demo_unreachable' }, []);

/** Fails with every fetch. */
export const failing: PageSource = { open: true, status: 500, answer };

/** Answers after the app has given up. */
export const slow: PageSource = { open: true, delay: 20_000, answer };
