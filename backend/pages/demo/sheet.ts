/*
 * Asks a question in a short page with two answers: one closes the page, and the other opens
 * receipt B3, whose payee and amount match the question.
 */
import type { PageSource } from '../../answers/sources.ts';
import { action, navigate } from '../../builders/action.ts';
import { page } from '../../builders/page.ts';
import { button, buttonSlot, textSlot, titleSlot } from '../../builders/widgets.ts';

/** A page that is meant to open in a sheet. */
export const sheet: PageSource = {
  open: true,
  // Sets no page title, so the question is the only heading. The white background and the padding
  // replace the usual layout of a page.
  answer: () =>
    page(
      { pn: 'DemoSheet', pgid: 'demo_sheet' },
      [
        titleSlot('Pay ₹350 to Meera?'),
        textSlot('note', 'The money leaves your account at once.'),
        buttonSlot('answers', [
          button('Not now', action('CLIENT_CLOSE_PAGE'), { buttonViewType: 'OUTLINE' }),
          button('See the receipt', navigate('/demo/receipt?id=B3')),
        ]),
      ],
      { layoutParams: { backgroundColor: '#FFFFFF', padding: '8px 0px 16px' } },
    ),
};
