import type { PageSource } from '../answers/sources.ts';
import { navigate } from '../builders/action.ts';
import { page } from '../builders/page.ts';
import { button, buttonSlot, titleSlot } from '../builders/widgets.ts';

/** Slow enough to see what stands in for it. */
export const amount: PageSource = {
  open: true,
  delay: 3000,
  answer: ({ query }) =>
    page({ pn: 'Amount', pgid: 'amount' }, [
      titleSlot('How much?', `To ${query.get('pa') ?? 'a new payee'}`),
      buttonSlot('pay', [button('Pay ₹350', navigate('/demo/receipt?id=B3'))]),
    ]),
};
