/*
 * Builds the profile page and the sheet that asks before logging out. The state of the UPI session
 * decides whether the user sees their code, the wallet and the bank accounts, or a row that
 * activates UPI instead. The money in the wallet decides what the log-out button does: with a
 * balance it opens the sheet, otherwise it logs out at once. The page and the sheet share one
 * log-out action and one way to read the balance.
 */
import type { Action } from '@/network/wire/action';
import type { PageSource } from '../answers/sources.ts';
import { action, navigate } from '../builders/action.ts';
import { alwaysFetched, click, neverCached, page } from '../builders/page.ts';
import { rupees } from '../builders/rupees.ts';
import { button, buttonSlot, card, cardSlot, iconPicture, titleSlot } from '../builders/widgets.ts';
import { WALLET_NAME } from '../ledger/parties.ts';
import { partyOf, type User } from '../session/users.ts';
import { ACCOUNTS_PAGE } from './bankAccounts.ts';
import { openHelp } from './help.ts';
import { REQUESTS_PAGE, titleOfRequest } from './moneyRequests.ts';
import { activateUPI } from './onboarding.ts';
import { codeOf, codeSlots } from './ownCode.ts';
import { profileCard } from './walletCards.ts';

/**
 * Used for the page and for the tracking of its buttons, so that clicks are reported under the
 * same page name.
 */
const name = { pn: 'Profile', pgid: 'profile' };
/**
 * Returns an object to be spread into the options of an action. It must stay above logOut, which
 * calls it while the module loads.
 */
const tapped = (ck: string) => ({ tracking: click(name, ck, 'BUTTON_LIST_WIDGET') });

export const profile: PageSource = {
  answer: (visit) => {
    const { user, origin } = visit;
    // Only the first request is named in the row. With an empty list this is undefined, and the
    // row says that nobody is asking.
    const [request] = user.records.moneyRequests;
    // The name is renamed to title because the page name above is still needed in this function.
    // Where the title is the mobile number itself, the line below it is left out, so that the
    // number doesn't appear twice.
    const { name: title, mobileNumber } = partyOf(user);
    const row = (text: string, description: string, icon: string, run: Action) =>
      card(text, description, run, { icon: iconPicture(origin, icon) });
    return page(
      name,
      [
        titleSlot(title, title === mobileNumber ? undefined : mobileNumber),
        ...(user.isUPISessionActive ? codeSlots(codeOf(user)) : []),
        ...(user.isUPISessionActive ? [cardSlot('wallet', [profileCard(visit)])] : []),
        cardSlot('rows', [
          user.isUPISessionActive
            ? row(
                'Bank accounts',
                'Balance and UPI PIN',
                'upi_accounts/base_bank.png',
                navigate(ACCOUNTS_PAGE),
              )
            : row(
                'Activate UPI',
                'Pay from your bank account',
                'upi_accounts/base_bank.png',
                activateUPI,
              ),
          row(
            'Requests',
            request ? titleOfRequest(request) : 'Nobody is asking you for money',
            'profile/upi_options/pending_requests.png',
            navigate(REQUESTS_PAGE, { screenType: 'BottomSheet' }),
          ),
          row(
            'Help',
            'Questions and answers, and a chat',
            'profile/upi_options/my_queries.png',
            openHelp(user),
          ),
        ]),
        buttonSlot('app-pin', [
          button(
            'Change the app PIN',
            action('KVUPI__CLIENT_SET_MPIN', {
              ...tapped('ChangeAppPin'),
              params: { clientUri: '/change-app-pin', next: '/profile' },
            }),
            { buttonViewType: 'OUTLINE' },
          ),
        ]),
        buttonSlot('session', [
          button(
            'Log out',
            moneyInWallet(user)
              ? navigate(LOGOUT_PAGE, { screenType: 'BottomSheet', ...tapped('Logout') })
              : logOut,
            { buttonViewType: 'OUTLINE' },
          ),
        ]),
      ],
      { ...alwaysFetched, pageTitle: 'Profile' },
    );
  },
};

/**
 * Runs from the button on the profile if the wallet is closed, missing or empty, and otherwise
 * from the sheet. In both cases it is tracked as a tap on the profile page.
 */
const logOut = action('KVLOGIN__LOGOUT', tapped('Logout'));

/** The balance of the user's wallet, in paise. */
const moneyInWallet = ({ records: { wallet } }: User) =>
  wallet?.isOpen ? wallet.money.balance : 0;

export const LOGOUT_PAGE = '/profile/log_out';

/** Asks before logging out, because the phone then loses access to the money in the wallet. */
export const logoutSheet: PageSource = {
  // The balance is in paise, so it is divided by 100 before it is formatted: 25050 paise become
  // 250.5 rupees. The sheet is never cached, because it quotes the balance of the moment.
  answer: ({ user }) =>
    page(
      { pn: 'LogOut', pgid: 'log_out' },
      [
        titleSlot(
          'Log out?',
          `${WALLET_NAME} still holds ${rupees.format(moneyInWallet(user) / 100)}. The money stays yours: reactivate ${WALLET_NAME} when you log in again.`,
        ),
        buttonSlot('yes', [button('Log out', logOut)]),
        buttonSlot('no', [
          button('Stay logged in', action('CLIENT_CLOSE_PAGE'), { buttonViewType: 'OUTLINE' }),
        ]),
      ],
      { ...neverCached, layoutParams: { padding: '8px 0px 16px' } },
    ),
};
