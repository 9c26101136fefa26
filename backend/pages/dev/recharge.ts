import type { PageSource } from '../../answers/sources.ts';
import { page } from '../../builders/page.ts';
import { card, cardSlot } from '../../builders/widgets.ts';
import { ravi } from '../../ledger/parties.ts';
import { openForPhone, PLAN_PAGE, type Recharged } from '../rechargePlans.ts';
import { link } from './start.ts';

/** What leads to a recharge, and to the wallet that may pay it. */
export const recharge: PageSource = {
  answer: () =>
    page(
      { pn: 'DevRecharge', pgid: 'dev_recharge' },
      [
        cardSlot('entries', [
          link('Mobile recharge', '/bills/mobile_recharge/contacts', 'Whose phone?', 'Search'),
          plansFor(ravi.name, 'His plans'),
          plansFor('600 plans', 'As many as there may be', '600 plans'),
          plansFor('Fields missing', 'Each plan lacks something else', 'Fields missing'),
          link('UPI Lite', '/upi_lite/management', 'Balance, money and auto-load'),
        ]),
      ],
      // Asked for each time, but there without a network too.
      { pageTitle: 'Recharge and UPI Lite', pageTTL: 0 },
    ),
};

function plansFor(title: string, description: string, sample?: Recharged['sample']) {
  const { name, mobileNumber } = ravi;
  return card(
    title,
    description,
    openForPhone(PLAN_PAGE, { name, mobileNumber, sample }, 'Recharge'),
  );
}
