import type { PageSource } from '../answers/sources.ts';
import { action, navigate } from '../builders/action.ts';
import { click, neverCopied, page } from '../builders/page.ts';
import { card, cardSlot, titleSlot } from '../builders/widgets.ts';
import { ACCOUNTS_PAGE } from './bankAccounts.ts';
import { SIM_PAGE } from './onboarding.ts';

const name = { pn: 'UPIHome', pgid: 'upi_home' };

export const homepage: PageSource = {
  answer: ({ user }) => {
    const open = (url: string, ck: string) =>
      navigate(url, { tracking: click(name, ck, 'CARD_SUMMARY_LIST') });
    const slots = [
      titleSlot(user.firstName ? `Hello, ${user.firstName}` : 'Hello'),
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
              card('Bank accounts', 'Check your balance', open(ACCOUNTS_PAGE, 'BankAccounts')),
            ]
          : [
              card(
                'Activate UPI',
                'Pay from your bank account',
                action('ROUTE_SIM_SELECT', {
                  url: SIM_PAGE,
                  tracking: click(name, 'ActivateUPI', 'CARD_SUMMARY_LIST'),
                }),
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
      // Once UPI is active, a copy would still offer to activate it.
      ...(user.isUPISessionActive ? undefined : neverCopied),
      layoutParams: { backgroundColor: '#F9FAFB', padding: '40px 0px 0px 0px' },
    });
  },
};
