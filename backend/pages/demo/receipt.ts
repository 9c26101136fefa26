/*
 * Answers one path with different receipts, chosen by the `id` in the query. The id also goes into
 * the page's `pgid` and title, so the receipts do not pass for one another.
 */
import type { PageSource } from '../../answers/sources.ts';
import { navigate } from '../../builders/action.ts';
import { page } from '../../builders/page.ts';
import { button, buttonSlot, card, cardSlot, titleSlot } from '../../builders/widgets.ts';

/**
 * `isRefused` is either true or left out, and a receipt without it counts as paid.
 */
const receipts: Readonly<Record<string, { payee: string; amount: string; isRefused?: true }>> = {
  A7: { payee: 'City Power', amount: '₹1,240' },
  B3: { payee: 'Meera Iyer', amount: '₹350' },
  C9: { payee: 'City Music', amount: '₹199', isRefused: true },
};

/** Several receipts on one path: the query tells them apart. */
export const receipt: PageSource = {
  open: true,
  // An id that is not in the table, such as X1, still gets a page: "Paid to Unknown payee" with
  // ₹0.
  answer: ({ query }) => {
    // Only a missing `id` falls back to A7.
    const id = query.get('id') ?? 'A7';
    const { payee, amount, isRefused } = receipts[id] ?? { payee: 'Unknown payee', amount: '₹0' };
    // A7 and B3 link to each other. C9 links to A7, but neither of them links back to it.
    const other = id === 'A7' ? 'B3' : 'A7';
    return page(
      { pn: 'Receipt', pgid: `receipt_${id}` },
      [
        titleSlot(amount, isRefused ? `Your bank refused to pay ${payee}` : `Paid to ${payee}`),
        cardSlot('facts', [
          card('Reference', `KV-${id}-2112`),
          card('Account', 'State Bank, ending 4521'),
        ]),
        buttonSlot('other', [
          button(
            `Receipt ${other}`,
            navigate(`/demo/receipt?id=${other}`, { params: { mode: 'navigate' } }),
            {
              buttonViewType: 'OUTLINE',
            },
          ),
        ]),
      ],
      { pageTitle: `Receipt ${id}` },
    );
  },
};
