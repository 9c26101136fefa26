import type { PageSource } from '../../answers/sources.ts';
import { navigate } from '../../builders/action.ts';
import { page } from '../../builders/page.ts';
import { card, cardSlot, picture } from '../../builders/widgets.ts';

const banks = [
  ['State Bank of India', 'sbi'],
  ['HDFC Bank', 'hdfc'],
  ['ICICI Bank', 'icici-bank'],
  ['Axis Bank', 'axis'],
] as const;

/** Banks to choose from. */
export const search: PageSource = {
  open: true,
  answer: ({ origin }) =>
    page(
      { pn: 'DemoSearch', pgid: 'demo_search' },
      [
        cardSlot(
          'banks',
          banks.map(([name, file]) =>
            card(name, undefined, navigate('/demo/two'), {
              icon: picture(origin, `banks/${file}.webp`, { width: 32, height: 32 }),
            }),
          ),
        ),
      ],
      { pageTitle: 'Select bank' },
    ),
};
