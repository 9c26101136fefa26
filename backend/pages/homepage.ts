import { action, navigate } from '../builders/action.ts';
import { page } from '../builders/page.ts';
import { richText } from '../builders/richText.ts';
import { slot } from '../builders/slot.ts';
import { click } from '../builders/tracking.ts';
import { widget } from '../builders/widget.ts';
import type { PageSource } from './PageSource.ts';
import type { PrimitiveCard } from '@/network/wire/CardValue';
import type { RenderableComponent } from '@/network/wire/RenderableComponent';

const name = { pn: 'UPIHome', pgid: 'upi_home' };

export const homepage: PageSource = {
  answer: ({ user }) =>
    page(name, [
      slot(
        'greeting',
        widget('PAGE_TITLE', {
          pageTitle: {
            value: { type: 'HeaderValue', titleValue: { text: `Hello, ${user.firstName}` } },
          },
        }),
      ),
      slot(
        'cards',
        widget('CARD_SUMMARY_LIST', {
          orientation: 'PORTRAIT',
          renderableComponents: [
            user.isUPISessionActive
              ? card('Transaction history', '/txn/history_v3', 'TransactionHistory')
              : card('Activate UPI', '/upi/onboard/sim_select', 'ActivateUPI'),
          ],
        }),
      ),
      slot(
        'session',
        widget('BUTTON_LIST_WIDGET', {
          buttonList: [
            {
              value: { buttonViewType: 'OUTLINE', title: 'Log out' },
              action: action('KVLOGIN__LOGOUT', {
                tracking: click(name, 'Logout', 'BUTTON_LIST_WIDGET'),
              }),
            },
          ],
        }),
      ),
    ]),
};

function card(title: string, url: string, ck: string): RenderableComponent<PrimitiveCard> {
  return {
    value: { type: 'PrimitiveCard', title: { value: richText(title) } },
    action: navigate(url, { tracking: click(name, ck, 'CARD_SUMMARY_LIST') }),
  };
}
