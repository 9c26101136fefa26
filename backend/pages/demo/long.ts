/*
 * Fills one page with sixty slots by running three small builders for each of twenty weeks, so
 * text, card and button take turns all the way down.
 */
import type { Slot } from '@/network/wire/page';
import type { PageSource } from '../../answers/sources.ts';
import { navigate } from '../../builders/action.ts';
import { page } from '../../builders/page.ts';
import { button, buttonSlot, card, cardSlot, textSlot } from '../../builders/widgets.ts';

/**
 * The number goes into the slot's id, which keeps the sixty ids distinct. Week 3 gives `text-3`,
 * `card-3` with ₹330 and `button-3`.
 */
const kinds: ((number: number) => Slot)[] = [
  (number) => textSlot(`text-${number}`, `Week ${number}`),
  (number) =>
    cardSlot(`card-${number}`, [card(`₹${number * 110} to Meera`, 'UPI', navigate('/demo/two'))]),
  (number) =>
    buttonSlot(`button-${number}`, [
      button(`All payments of week ${number}`, navigate('/demo/one'), { buttonViewType: 'LINK' }),
    ]),
];

/** Sixty widgets. */
export const long: PageSource = {
  open: true,
  // The index starts at 0, hence the `+ 1` for weeks 1 to 20. Each week yields an array of three
  // slots, and `flat` joins these into the single list that `page` takes.
  answer: () =>
    page(
      { pn: 'DemoLong', pgid: 'demo_long' },
      Array.from({ length: 20 }, (_, week) => kinds.map((draw) => draw(week + 1))).flat(),
      { pageTitle: 'Payments by week' },
    ),
};
