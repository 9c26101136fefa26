import type { MarkdownWidgetData } from '@/network/wire/list';
import type { PageData, PageResponse, Slot } from '@/network/wire/page';
import type { PageSource } from '../answers/sources.ts';
import { navigate } from '../builders/action.ts';
import { page, slot, widget } from '../builders/page.ts';
import { card, cardSlot, picture } from '../builders/widgets.ts';
import { STATEMENT_PAGE } from './statement.ts';

export const RECHARGES_PAGE = '/dev/recharges';

/** The list of all payments. The app fills it with the payments that it has stored. */
export const history: PageSource = {
  answer: ({ origin }) =>
    ledgerPage({ pn: 'History', pgid: 'history' }, 'Transactions', [
      {
        ...cardSlot('statement', [
          card('Statement', 'Your payments as a PDF', navigate(STATEMENT_PAGE), {
            icon: picture(origin, 'app/download.png', { width: 24, height: 24 }),
          }),
        ]),
        layoutParams: {},
      },
    ]),
};

/** The app lists only recharges here if it opens the page with the screen type "BillsHistory". */
export const recharges: PageSource = {
  answer: () => ledgerPage({ pn: 'Recharges', pgid: 'recharges' }, 'Recharges', []),
};

function ledgerPage(
  name: Parameters<typeof page>[0],
  pageTitle: PageData['pageTitle'],
  slots: Slot[],
): PageResponse {
  const text = 'Tap a payment to see its receipt.';
  const footer = widget<MarkdownWidgetData>('MARKDOWN_WIDGET', { text });
  // With a new version of this slot, the app would start its list again.
  const ledger = {
    ...slot('ledger', widget('CLIENT_TRANSACTION_HISTORY_WIDGET', {}), { padding: '16px 0px' }),
    dataId: 'ledger-1',
  };
  // The app's own history screens have margins at their sides. A plain page needs this padding.
  const layoutParams = { backgroundColor: '#F9FAFB', padding: '0px 24px' };
  return page(name, [...slots, ledger], { pageTitle, footer, layoutParams });
}
