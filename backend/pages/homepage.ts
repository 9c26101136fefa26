import type { PageSource } from '../answers/sources.ts';
import { navigate } from '../builders/action.ts';
import { page, click } from '../builders/page.ts';
import { card, cardSlot, titleSlot } from '../builders/widgets.ts';

const name = { pn: 'UPIHome', pgid: 'upi_home' };

export const homepage: PageSource = {
  answer: ({ user }) => {
    const open = (url: string, ck: string) =>
      navigate(url, { tracking: click(name, ck, 'CARD_SUMMARY_LIST') });
    const slots = [
      titleSlot(`Hello, ${user.firstName}`),
      cardSlot(
        'cards',
        user.isUPISessionActive
          ? [
              card('Pay a bill', 'City Power is due on 28 December', open('/demo/one', 'PayBill')),
              card(
                'Transaction history',
                'Your last payment was ₹1,240',
                open('/txn/history_v3', 'TransactionHistory'),
              ),
            ]
          : [
              card(
                'Activate UPI',
                'Pay from your bank account',
                open('/upi/onboard/sim_select', 'ActivateUPI'),
              ),
            ],
      ),
      cardSlot('more', [
        card('Profile', 'App PIN and log out', open('/profile', 'Profile')),
        card('Sample pages', 'All that this server knows', open('/dev/start', 'SamplePages')),
      ]),
    ];
    // The app shows no header here, so the page itself keeps clear of the status bar.
    return page(name, slots, {
      layoutParams: { backgroundColor: '#F9FAFB', padding: '40px 0px 0px 0px' },
    });
  },
};
