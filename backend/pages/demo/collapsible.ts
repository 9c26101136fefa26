/*
 * Builds a fixed page of three card lists whose headers differ in how they collapse. The first
 * header is collapsible and says nothing about its starting state, the second is collapsible and
 * starts collapsed, and the third has only a subtitle, for comparison.
 */
import type { PageSource } from '../../answers/sources.ts';
import { page } from '../../builders/page.ts';
import { card, cardSlot, header, richText } from '../../builders/widgets.ts';

/** Headers that hide and show the content below them. */
export const collapsible: PageSource = {
  open: true,
  // Takes nothing from the visit, so the answer is the same for everybody. The wallet's header
  // also has a tag, which shows one next to a collapsed title.
  answer: () =>
    page(
      { pn: 'DemoCollapsible', pgid: 'demo_collapsible' },
      [
        cardSlot(
          'accounts',
          [card('State Bank', 'Account ending 4521'), card('HDFC Bank', 'Account ending 8890')],
          { header: header('Bank accounts', { collapsible: true }) },
        ),
        cardSlot('wallet', [card('UPI Lite', '₹420 for payments without a PIN')], {
          header: header('Wallet', {
            collapsible: true,
            collapsed: true,
            tagValue: {
              style: {
                marginLeft: 8,
                paddingHorizontal: 8,
                borderRadius: 8,
                backgroundColor: '#D1FADF',
              },
              richText: richText('New', { style: { fontSize: 12, color: '#027A48' } }),
            },
          }),
        }),
        cardSlot('cards', [card('RuPay credit card', 'Card ending 1177')], {
          header: header('Cards', { subTitleValue: richText('Used for payments in shops') }),
        }),
      ],
      { pageTitle: 'Accounts' },
    ),
};
