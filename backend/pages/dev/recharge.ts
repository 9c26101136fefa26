/*
 * Builds a development page whose single slot of cards leads to the recharge pages and to UPI
 * Lite. Two entries are plain links, while three go through `plansFor`, which opens the plan page
 * directly for the phone of `ravi`.
 */
import type { PageSource } from '../../answers/sources.ts';
import { alwaysFetched, page } from '../../builders/page.ts';
import { card, cardSlot } from '../../builders/widgets.ts';
import { ravi } from '../../ledger/parties.ts';
import {
  openForPhone,
  PLAN_PAGE,
  WHOSE_PHONE_PAGE,
  type PlanPageContext,
} from '../rechargePlans.ts';
import { link } from './start.ts';

/** Links to recharges, and to the wallet that can pay for them. */
export const recharge: PageSource = {
  answer: () =>
    page(
      { pn: 'DevRecharge', pgid: 'dev_recharge' },
      [
        cardSlot('entries', [
          link('Mobile recharge', WHOSE_PHONE_PAGE, 'Whose phone?', 'Search'),
          plansFor(ravi.name, 'His plans'),
          plansFor('600 plans', 'The longest possible list', '600 plans'),
          plansFor('Fields missing', 'Each plan lacks something else', 'Fields missing'),
          link('UPI Lite', '/upi_lite/management', 'Balance, money and auto-load'),
        ]),
      ],
      { pageTitle: 'Recharge and UPI Lite', ...alwaysFetched },
    ),
};

/**
 * The title is only the label of the card. The phone is that of `ravi` in all three cards, so
 * `sample` alone tells their contexts apart.
 */
function plansFor(title: string, description: string, sample?: PlanPageContext['sample']) {
  const { name, mobileNumber } = ravi;
  return card(
    title,
    description,
    openForPhone(PLAN_PAGE, { name, mobileNumber, sample }, 'Recharge'),
  );
}
