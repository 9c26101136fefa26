import type { PageSource } from '../answers/sources.ts';
import { navigate } from '../builders/action.ts';
import { page } from '../builders/page.ts';
import { button, buttonSlot, card, cardSlot, titleSlot } from '../builders/widgets.ts';

export const depositHome: PageSource = {
  answer: ({ user }) => {
    user.records.tabVisit = { intent: 'DEPOSIT', time: Date.now() };
    return page(
      { pn: 'DepositHome', pgid: 'deposit_home' },
      [
        titleSlot('₹35,000', 'Earns up to 8.1% a year'),
        cardSlot('deposits', [
          card('₹25,000 at 7.9%', 'Grows to ₹26,975 by December 2027'),
          card('₹10,000 at 8.1%', 'Grows to ₹10,810 by March 2027'),
        ]),
        buttonSlot('new', [button('Open a deposit', navigate('/demo/two'))]),
      ],
      { pageTitle: 'Fixed deposits' },
    );
  },
};
