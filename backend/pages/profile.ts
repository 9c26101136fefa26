import type { PageSource } from '../answers/sources.ts';
import { action, navigate } from '../builders/action.ts';
import { alwaysFetched, click, page } from '../builders/page.ts';
import { button, buttonSlot, card, cardSlot, titleSlot } from '../builders/widgets.ts';
import { partyOf } from '../session/users.ts';
import { openHelp } from './help.ts';
import { REQUESTS_PAGE, requestTitle } from './moneyRequests.ts';
import { profileCard } from './walletCards.ts';

const name = { pn: 'Profile', pgid: 'profile' };
const tapped = (ck: string) => ({ tracking: click(name, ck, 'BUTTON_LIST_WIDGET') });

export const profile: PageSource = {
  answer: (visit) => {
    const { user, state } = visit;
    return page(
      name,
      [
        titleSlot(partyOf(user).name, user.mobileNumber),
        ...(user.isUPISessionActive ? [cardSlot('wallet', [profileCard(visit)])] : []),
        cardSlot('requests', [
          card(
            'Requests',
            state.askedForMoney.has(user) ? requestTitle : 'Nobody asks you for money',
            navigate(REQUESTS_PAGE, { screenType: 'BottomSheet' }),
          ),
          card('Help', 'Questions and answers, and a chat', openHelp(user)),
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
          button('Log out', action('KVLOGIN__LOGOUT', tapped('Logout')), {
            buttonViewType: 'OUTLINE',
          }),
        ]),
      ],
      { ...alwaysFetched, pageTitle: 'Profile' },
    );
  },
};
