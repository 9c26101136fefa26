/*
 * Puts a credit card and three buttons above a long list of payments, in a layout with a sheet.
 * The query steers the page by the mere presence of its keys: `open` sets the layout's
 * `collapsible` flag, and `news` adds an overlay.
 */
import type { PageNudges } from '@/network/wire/page';
import type { CreditCardWidgetData } from '@/network/wire/showcase';
import type { PageSource } from '../../answers/sources.ts';
import { action, navigate } from '../../builders/action.ts';
import { banner } from '../../builders/banners.ts';
import { backButton, navigationBar } from '../../builders/navigationBar.ts';
import { page, slot, widget } from '../../builders/page.ts';
import { button, buttonSlot, card, cardSlot, richText } from '../../builders/widgets.ts';

/**
 * A card above a sheet. With `?open` the sheet starts pulled up, and with `?news` an animation
 * plays before the page shows.
 */
export const split: PageSource = {
  // Reads the user's records for the count of news, so this answer depends on who asks.
  answer: ({ origin, query, user }) => {
    const creditCard: CreditCardWidgetData = {
      primaryImage: banner(origin, 11, { alternateText: 'Your card' }),
    };
    // Keeps the names and drops the values, because only presence counts: `?open=1&news` becomes
    // `open&news`. For the same reason, `open=false` still opens the sheet.
    const flags = [...query.keys()].join('&');
    // The refresh button goes to this address, so the page comes back with the same flags. Without
    // flags, the question mark is left out too.
    const url = flags ? `/demo/split?${flags}` : '/demo/split';
    return page(
      { pn: 'DemoSplit', pgid: 'demo_split' },
      [
        slot('card', widget('CREDIT_CARD_WIDGET', creditCard)),
        buttonSlot('buttons', [
          button('Two pages', navigate('/demo/one')),
          button('Refresh', navigate(url, { params: { refresh: true } })),
          button('Other news', action('DEV__CHANGE_DATA', { params: { change: 'Other news' } })),
        ]),
        cardSlot(
          'payments',
          Array.from({ length: 20 }, (_, index) => card(`Payment ${index + 1}`, 'With this card')),
        ),
      ],
      {
        layoutParams: {
          pageType: 'SPLIT_BOTTOM_SHEET_VIEW',
          backgroundColor: '#FFFFFF',
          collapsible: query.has('open'),
        },
        navigationBar: navigationBar('Your card', { closeButton: backButton(origin) }),
        pageNudges: query.has('news') ? news(user.records.newsCount) : undefined,
      },
    );
  },
};

/**
 * The count is part of the nudge's id, so a changed count makes it a different nudge. Records
 * without a count give `news-0`.
 */
const news = (count = 0): PageNudges => ({
  OVERLAY: {
    nudgeId: `news-${count}`,
    widget: widget('OVERLAY', {
      card: {
        value: {
          icon: { source: 'SUCCESS', height: 200 },
          title: { value: richText('Card is ready') },
        },
      },
    }),
  },
});
