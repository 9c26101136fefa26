import type { OwnCodeDetails } from '@/network/wire/action';
import type { Slot } from '@/network/wire/page';
import type { QRDisplayData, RichTextTitleData } from '@/network/wire/widget';
import type { PageSource } from '../answers/sources.ts';
import { action } from '../builders/action.ts';
import { bottomButton, messageSlot } from '../builders/message.ts';
import { backButton, barIcon, navigationBar } from '../builders/navigationBar.ts';
import { neverCached, page, slot, widget } from '../builders/page.ts';
import { button, picture, richText } from '../builders/widgets.ts';
import { partyOf, type User } from '../session/users.ts';
import { activateUPI } from './onboarding.ts';

export const OWN_CODE_PAGE = '/upi/my_qr';

/** The user's own QR code, which others scan to pay them. With `?amount=250` it asks for ₹250. */
export const ownCode: PageSource = {
  answer: ({ user, origin, query }) => {
    if (!user.isUPISessionActive) {
      return page(
        { pn: 'MyQR', pgid: 'my_qr' },
        [
          messageSlot(
            picture(origin, 'profile/purple_qr.png'),
            'Get your QR code',
            'Others scan it to pay you',
          ),
          bottomButton(button('Activate UPI', activateUPI)),
        ],
        { pageTitle: 'My QR code', ...neverCached },
      );
    }
    const code = codeOf(user, Number(query.get('amount')) || 0);
    return page({ pn: 'MyQR', pgid: 'my_qr' }, codeSlots(code), {
      navigationBar: navigationBar('My QR code', {
        closeButton: backButton(origin),
        actions: [
          barIcon(
            origin,
            'app/download.png',
            'Download QR code',
            action('CLIENT_DOWNLOAD_QR', { params: { ...code } }),
          ),
          barIcon(
            origin,
            'rewards/share_new.png',
            'Share QR code',
            action('CLIENT_SHARE', {
              params: { dataAction: { shareContext: { shareType: 'QR', ...code } } },
            }),
          ),
        ],
      }),
    });
  },
};

/** The QR code, and below it its UPI ID, which people can copy. */
export function codeSlots({ qrString, payeeUpiId = '' }: OwnCodeDetails): Slot[] {
  const code: QRDisplayData = { uri: qrString };
  const style = { fontSize: 16, lineHeight: 24, color: '#1D2939' };
  const address: RichTextTitleData = {
    renderableComponents: [
      { value: richText(payeeUpiId, { style, showClipboard: true, clipboardText: payeeUpiId }) },
    ],
    containerStyle: { justifyContent: 'center' },
  };
  return [
    slot('code', widget('QR_DISPLAY_WIDGET', code)),
    slot('address', widget('RICH_TEXT_TITLE', address)),
  ];
}

/** The user's QR code. If it holds no amount, the payer types one. */
export function codeOf(user: User, amount = 0): OwnCodeDetails {
  const { name, vpa } = partyOf(user);
  const asked = amount ? `&am=${amount.toFixed(2)}` : '';
  return {
    qrString: `upi://pay?pa=${vpa}&pn=${encodeURIComponent(name)}${asked}`,
    amount,
    currency: '₹',
    payeeName: name,
    payeeUpiId: vpa,
  };
}
