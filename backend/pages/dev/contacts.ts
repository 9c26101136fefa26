/*
 * Builds a developer page with a single slot of links that lead to the contact, payee, bank and
 * invite pages and to a few demos. The page reads nothing from the visit, so its content doesn't
 * depend on the user. Paths imported as constants follow their pages when those move, while the
 * literal ones have to be changed here by hand.
 */
import type { PageSource } from '../../answers/sources.ts';
import { page } from '../../builders/page.ts';
import { cardSlot } from '../../builders/widgets.ts';
import { SELECT_BANK_PAGE } from '../bankAccounts.ts';
import { PAY_ADDRESS_PAGE, PAY_CONTACT_PAGE } from '../contactSearch.ts';
import { WHOSE_PHONE_PAGE } from '../rechargePlans.ts';
import { link } from './start.ts';

/** Links to the pages where users search for contacts, payees and banks. */
export const contacts: PageSource = {
  // An undefined third argument leaves out the description and keeps the fourth one in its place.
  answer: () =>
    page(
      { pn: 'DevContacts', pgid: 'dev_contacts' },
      [
        cardSlot('searches', [
          link('Pay a contact', PAY_CONTACT_PAGE, undefined, 'Search'),
          link('Recharge a contact', WHOSE_PHONE_PAGE, undefined, 'Search'),
          link('Ask for an invite', '/invite', undefined, 'Search'),
          link('Invite without cards', '/invite/plain', undefined, 'Search'),
          link('Pay a UPI ID', PAY_ADDRESS_PAGE, undefined, 'Search'),
          link('Link UPI account', SELECT_BANK_PAGE),
          link('Search', '/demo/search', 'The same banks at once', 'Search'),
          link('Tabs of pages', '/demo/tabview', undefined, 'TabView'),
          link('Home', '/homepage'),
        ]),
      ],
      { pageTitle: 'Contacts and search' },
    ),
};
