/*
 * Shows the basic building blocks on one page: a title, a list of cards with icons, a note and a
 * button. The cards are made from the rows of `icons`, and both they and the button lead to the
 * second demo page.
 */
import type { PageSource } from '../../answers/sources.ts';
import { navigate } from '../../builders/action.ts';
import { page } from '../../builders/page.ts';
import {
  button,
  buttonSlot,
  card,
  cardSlot,
  header,
  picture,
  textSlot,
  titleSlot,
} from '../../builders/widgets.ts';

/**
 * The columns are title, description and picture path, in the order in which the card list unpacks
 * them. `as const` keeps the rows as tuples of exact strings instead of loose string arrays.
 */
const icons = [
  [
    'Mobile recharge',
    'Prepaid plans of every operator',
    'transaction/send_money/sendmoney_mobile.png',
  ],
  ['Electricity', 'Due on 28 December', 'bbps/flash.png'],
  ['Bank transfer', 'To an account number and IFSC', 'upi_accounts/base_bank.png'],
] as const;

/** Texts, pictures, cards and buttons, with links to the second page. */
export const one: PageSource = {
  open: true,
  // Needs the origin of the visit only to build the pictures of the cards.
  answer: ({ origin }) =>
    page(
      { pn: 'DemoOne', pgid: 'demo_one' },
      [
        titleSlot('Pay a bill', 'Most bills are paid within a few seconds.'),
        cardSlot(
          'bills',
          icons.map(([title, description, icon]) =>
            card(title, description, navigate('/demo/two'), {
              icon: picture(origin, icon, { width: 24, height: 24 }),
              iconSize: 'MEDIUM',
              iconBackgroundColor: '#EEF4FF',
            }),
          ),
          { header: header('For you') },
        ),
        textSlot('note', 'Your bank may ask for your UPI PIN. Never share it with anyone.'),
        buttonSlot('next', [button('See your last bill', navigate('/demo/two'))]),
      ],
      { pageTitle: 'Bills' },
    ),
};
