import type { Slot } from '@/network/wire/page';
import type { CameraHolderWidgetData, RichTextTitleData } from '@/network/wire/widget';
import type { PageSource } from '../answers/sources.ts';
import { navigate } from '../builders/action.ts';
import { backButton, navigationBar } from '../builders/navigationBar.ts';
import { page, slot, widget } from '../builders/page.ts';
import { card, cardSlot, header, richText, titleSlot } from '../builders/widgets.ts';

/** Must be the first slot of its page. The app then lets the others scroll over the camera. */
export function scanSlot(): Slot {
  const line: RichTextTitleData = {
    renderableComponents: [{ value: richText('Scan any QR to pay') }],
  };
  const data: CameraHolderWidgetData = {
    // The action has no `screenType`, so the classic amount page opens.
    successAction: navigate('/txn/amt'),
    subWidget: widget('RICH_TEXT_TITLE', line),
  };
  return slot('scanner', widget('QRCODE_SCANNER_WIDGET', data));
}

const payees = ['Meera Iyer', 'Ravi Menon', 'City Power', 'Corner Shop', 'Asha Rao', 'Metro Card'];

/** A scan-and-pay page that opens above other pages. */
export const scan: PageSource = {
  open: true,
  answer: ({ origin }) =>
    page(
      { pn: 'DemoScan', pgid: 'demo_scan' },
      [
        scanSlot(),
        titleSlot('Scan and pay', 'Or choose somebody whom you have paid before.'),
        cardSlot(
          'payees',
          payees.map((payee) => card(payee, 'Paid this month', navigate('/txn/amt'))),
          { header: header('Pay again') },
        ),
        cardSlot('more', [card('Pay a bill', undefined, navigate('/demo/one'))]),
      ],
      { navigationBar: navigationBar('Scan and pay', { closeButton: backButton(origin) }) },
    ),
};
