import type { OwnCodeDetails } from '@/network/wire/action';
import type { QRDisplayData } from '@/network/wire/widget';
import type { PageSource } from '../answers/sources.ts';
import { action } from '../builders/action.ts';
import { backButton, barIcon, navigationBar } from '../builders/navigationBar.ts';
import { page, slot, widget } from '../builders/page.ts';
import { partyOf, type User } from '../session/users.ts';

export const OWN_CODE_PAGE = '/upi/my_qr';

/** The user's own code, for others to scan; `?amount=250` asks them for an amount. */
export const ownCode: PageSource = {
  answer: ({ user, origin, query }) => {
    const code = codeOf(user, Number(query.get('amount')) || 0);
    const data: QRDisplayData = { uri: code.qrString };
    return page({ pn: 'MyQR', pgid: 'my_qr' }, [slot('code', widget('QR_DISPLAY_WIDGET', data))], {
      navigationBar: navigationBar('My QR', {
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

function codeOf(user: User, amount: number): OwnCodeDetails {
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
