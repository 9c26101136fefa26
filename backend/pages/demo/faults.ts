import { button, buttonSlot } from '../../builders/button.ts';
import { page } from '../../builders/page.ts';
import { slot } from '../../builders/slot.ts';
import { textSlot } from '../../builders/text.ts';
import { widget } from '../../builders/widget.ts';
import type { PageSource } from '../PageSource.ts';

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

/** A title that no view can draw. */
const title = { en: 'Pay' } as unknown as string;

export const throwing: PageSource = {
  open: true,
  answer: () =>
    page({ pn: 'DemoThrowing', pgid: 'demo_throwing' }, [buttonSlot('broken', [button(title)])]),
};
