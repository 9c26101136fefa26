import { StyleSheet, View } from 'react-native';
import type { GalleryEntry } from '@/gallery/GalleryEntry';
import type { Action, OwnCodeDetails, ShareContext } from '@/network/wire/action';
import type { NavigationBarData, NavigationBarItem } from '@/network/wire/widget';
import { staticImage } from '@/platform/assets/staticImage';
import { Navigationbar } from './Navigationbar';

function bar(name: string, record: NavigationBarData): GalleryEntry {
  return {
    name,
    record,
    draw: () => (
      <View style={styles.header}>
        <Navigationbar widgetData={record} />
      </View>
    ),
  };
}

const copy: Action = {
  type: 'CLIENT_COPY_TO_CLIPBOARD',
  params: { clipboardText: 'asha@upi', clipboardNudgeText: 'UPI ID copied' },
};

const closeButton: NavigationBarData['closeButton'] = {
  value: { image: { source: staticImage('app/chevron_left_new_1.png'), width: 24, height: 24 } },
  action: copy,
};

const ownCode: OwnCodeDetails = {
  qrString: 'upi://pay?pa=9000000001@kavora&pn=Asha%20Rao',
  amount: 250,
  currency: '₹',
  payeeName: 'Asha Rao',
  payeeUpiId: '9000000001@kavora',
};

const icon = (path: string, action: Action): NavigationBarItem => ({
  value: { icon: { source: staticImage(path), width: 24, height: 24 } },
  action,
});

const share = (shareContext: ShareContext): NavigationBarItem =>
  icon('rewards/share_new.png', { type: 'CLIENT_SHARE', params: { dataAction: { shareContext } } });

export const gallery: GalleryEntry[] = [
  bar('Bar that saves and shares the own code', {
    closeButton,
    title: { value: { showImageAndTitle: true, title: 'My QR' } },
    actions: [
      icon('app/download.png', { type: 'CLIENT_DOWNLOAD_QR', params: { ...ownCode } }),
      share({ shareType: 'QR', ...ownCode }),
    ],
  }),
  bar('Bar with the referral button and a picture of the screen', {
    closeButton,
    image: { value: { source: 'REFERRAL_HOMEPAGE_BUTTON' }, action: copy },
    tagValue: { text: 'Beta', backgroundColor: '#F2F4F7' },
    actions: [share({ shareType: 'SCREENSHOT' })],
  }),
  bar('Bar with every kind of text', {
    title: {
      value: {
        showImageAndTitle: true,
        title: 'Kavora',
        subtitle: 'Payments of the second floor',
        richTitle: { text: 'asha@upi', style: { color: '#4D43FE', fontSize: 14, lineHeight: 20 } },
        icon: { source: staticImage('app/chevron_down.png'), width: 16, height: 16 },
      },
      action: copy,
    },
    actions: [
      icon('profile/purple_qr.png', copy),
      { value: { button: { buttonViewType: 'LINK', title: 'Help' } }, action: copy },
    ],
  }),
];

const styles = StyleSheet.create({ header: { height: 64 } });
