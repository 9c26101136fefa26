import { action, navigate } from '../builders/action.ts';
import { button, buttonSlot } from '../builders/button.ts';
import { card, cardSlot } from '../builders/card.ts';
import { page } from '../builders/page.ts';
import { titleSlot } from '../builders/text.ts';
import { click } from '../builders/tracking.ts';
import type { PageSource } from './PageSource.ts';

const name = { pn: 'Profile', pgid: 'profile' };
const tapped = (ck: string) => ({ tracking: click(name, ck, 'BUTTON_LIST_WIDGET') });

export const profile: PageSource = {
  answer: ({ user }) =>
    page(
      name,
      [
        titleSlot(`${user.firstName} ${user.lastName}`, user.mobileNumber),
        cardSlot('requests', [
          card(
            'Requests',
            'Nobody asks you for money',
            navigate('/txn/pending_requests', { screenType: 'BottomSheet' }),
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
          button('Log out', action('KVLOGIN__LOGOUT', tapped('Logout')), {
            buttonViewType: 'OUTLINE',
          }),
        ]),
      ],
      { pageTitle: 'Profile' },
    ),
};
