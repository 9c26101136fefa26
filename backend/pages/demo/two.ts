import type { DialogData } from '@/network/wire/DialogData';
import { navigate } from '../../builders/action.ts';
import { button, buttonSlot } from '../../builders/button.ts';
import { page } from '../../builders/page.ts';
import { picture } from '../../builders/picture.ts';
import { slot } from '../../builders/slot.ts';
import { widget } from '../../builders/widget.ts';
import type { PageSource } from '../PageSource.ts';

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
