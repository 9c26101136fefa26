/*
 * Shows the user's bank accounts as cards that can't be tapped, each with its masked number and
 * whether it is the primary one.
 */
import type { PageSource } from '../answers/sources.ts';
import { page } from '../builders/page.ts';
import { card, cardSlot, picture, textSlot } from '../builders/widgets.ts';

export const upiAccounts: PageSource = {
  answer: ({ user, origin }) => {
    const icon = picture(origin, 'upi_accounts/base_bank.png', { width: 24, height: 24 });
    const cards = user.records.bankAccounts.map(({ lasting, changing }) =>
      card(
        `${lasting.bankName} ${lasting.maskedAccountNumber}`,
        changing.primary ? 'Receives your money' : 'Linked to UPI',
        undefined,
        { icon },
      ),
    );
    // With no accounts, a text takes the place of the cards, so the page is never blank.
    return page(
      { pn: 'UPIAccounts', pgid: 'upi_accounts' },
      [cards.length > 0 ? cardSlot('accounts', cards) : textSlot('none', 'No account is linked')],
      { pageTitle: 'Bank accounts' },
    );
  },
};
