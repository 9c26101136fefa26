/*
 * Shows two rows of tabs on one page, the first with default settings and the second with the
 * `SCROLL` view and a preset selection. Unlike a tab view that points to other pages, these tabs
 * hold their slots themselves, wrapped by `tab`.
 */
import type { Slot, SlotTab } from '@/network/wire/page';
import type { PageSource } from '../../answers/sources.ts';
import { page } from '../../builders/page.ts';
import { card, cardSlot, textSlot, titleSlot } from '../../builders/widgets.ts';

/** Both looks of a row of tabs. */
export const tabs: PageSource = {
  open: true,
  // The offers are made from their titles alone: "Food" serves as the tab's title and the slot's
  // id, and gives the text "10% back on food until Sunday."
  answer: () =>
    page(
      { pn: 'DemoTabs', pgid: 'demo_tabs' },
      [
        {
          slotType: 'TABS_SLOT',
          elementId: 'requests',
          layoutParams: { padding: '8px 20px' },
          tabs: [
            tab('Received', cardSlot('received', [card('Kabir Sen', 'asks for ₹800 for dinner')])),
            tab(
              'Sent',
              cardSlot('sent', [
                card('Meera Iyer', 'owes you ₹350'),
                card('Ravi Das', 'owes you ₹90'),
              ]),
            ),
          ],
        },
        titleSlot('Offers'),
        {
          slotType: 'TABS_SLOT',
          elementId: 'offers',
          layoutParams: { padding: '8px 20px' },
          viewType: 'SCROLL',
          selected: 1,
          tabs: ['Travel', 'Food', 'Cinema', 'Health', 'Home'].map((title) =>
            tab(title, textSlot(title, `10% back on ${title.toLowerCase()} until Sunday.`)),
          ),
        },
      ],
      { pageTitle: 'Requests' },
    ),
};

/** The slot that holds the tabs already has side margins, so the slots inside have none. */
function tab(tabTitle: string, slot: Slot): SlotTab {
  // `layoutParams` must come after the spread to win over the slot's own. It replaces them as a
  // whole, so any other setting in there is lost as well.
  return { tabValue: { tabTitle }, slots: [{ ...slot, layoutParams: { padding: '8px 0px' } }] };
}
