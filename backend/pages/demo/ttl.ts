import type { PageSource } from '../../answers/sources.ts';
import { page } from '../../builders/page.ts';
import { textSlot, titleSlot } from '../../builders/widgets.ts';

/** Shows the time of its answer. The queries `soft` and `hard` set its `pageTTL` and `hardTTL`. */
export const ttl: PageSource = {
  open: true,
  answer: ({ query }) => {
    const pageTTL = Number(query.get('soft') ?? 5000);
    const hardTTL = Number(query.get('hard') ?? 15_000);
    return page(
      { pn: 'DemoTtl', pgid: 'demo_ttl' },
      [
        titleSlot(new Date().toLocaleTimeString('en-IN', timeFormat)),
        textSlot(
          'lifetimes',
          `After ${pageTTL / 1000} s the copy is shown and fetched again.`,
          `After ${hardTTL / 1000} s it is not shown any more.`,
        ),
      ],
      { pageTitle: 'Exchange rates', pageTTL, hardTTL },
    );
  },
};

/** The milliseconds tell apart two pages that were fetched within a second. */
const timeFormat: Intl.DateTimeFormatOptions = {
  timeZone: 'Asia/Kolkata',
  hour: 'numeric',
  minute: '2-digit',
  second: '2-digit',
  fractionalSecondDigits: 3,
};
