import type { PageSource } from '../../../answers/sources.ts';
import { page, slot, widget } from '../../../builders/page.ts';
import { picture, titleSlot } from '../../../builders/widgets.ts';

const list: PageSource = {
  open: true,
  answer: ({ origin }) =>
    page({ pn: 'DevWidgets', pgid: 'dev_widgets' }, [
      titleSlot('Widgets'),
      slot(
        'carousel',
        widget('RICH_CAROUSEL', {
          renderableComponents: [1, 2, 3].map(() => ({
            value: {
              primaryImage: picture(origin, 'upi_accounts/base_bank.png', {
                width: 240,
                height: 120,
              }),
            },
          })),
        }),
      ),
    ]),
};

export const widgetPages: readonly [string, PageSource][] = [['/dev/widgets', list]];
