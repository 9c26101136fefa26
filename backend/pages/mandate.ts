import type { PageSource } from '../answers/sources.ts';
import { goHome } from '../builders/action.ts';
import { bottomButton, messageSlot } from '../builders/message.ts';
import { page } from '../builders/page.ts';
import { button, picture } from '../builders/widgets.ts';

/** Opens when another app asks the user to agree to regular payments. */
export const mandate: PageSource = {
  answer: ({ origin }) =>
    page(
      { pn: 'Mandate', pgid: 'mandate' },
      [
        messageSlot(
          picture(origin, 'transaction/status/pending_txn.png'),
          'This is a regular payment',
          'Kavora can’t make regular payments yet',
        ),
        bottomButton(button('Go to home', goHome)),
      ],
      { pageTitle: 'Autopay' },
    ),
};
