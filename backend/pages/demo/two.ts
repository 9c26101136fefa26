/*
 * Answers with a fixed page: a dialog that reports a paid bill, and below it a full-width button
 * that leads to the receipt. Only the address of the picture depends on the request, through
 * `origin`; the texts and the id of the receipt are constants.
 */
import type { DialogData } from '@/network/wire/widget';
import type { PageSource } from '../../answers/sources.ts';
import { navigate } from '../../builders/action.ts';
import { page, slot, widget } from '../../builders/page.ts';
import { button, buttonSlot, picture } from '../../builders/widgets.ts';

/**
 * Built once when the module loads and shared by every answer, so it must not be changed in place.
 */
const toReceipt = navigate('/demo/receipt?id=A7');

/** A message, and a button in the bar at the foot of the screen. */
export const two: PageSource = {
  open: true,
  answer: ({ origin }) => {
    const paid: DialogData = {
      icon: picture(origin, 'transaction/check_verified.png'),
      title: { text: 'Bill paid' },
      description: {
        text: '₹1,240 to City Power on 21 December. Your next bill comes in January.',
      },
    };
    return page(
      { pn: 'DemoTwo', pgid: 'demo_two' },
      [
        slot('paid', widget('DIALOG_WIDGET', paid), { padding: '48px 24px' }),
        buttonSlot(
          'receipt',
          [button('Show the receipt', toReceipt, { style: { width: '100%' } })],
          {
            inBottomBar: true,
          },
        ),
      ],
      { pageTitle: 'Last bill' },
    );
  },
};
