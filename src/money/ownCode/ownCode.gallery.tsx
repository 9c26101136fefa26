import type { GalleryEntry } from '@/gallery/GalleryEntry';
import type { OwnCodeDetails } from '@/network/wire/action';
import type { QRDisplayData } from '@/network/wire/widget';
import { OwnCodeCard } from './OwnCodeCard';
import { QRWidget } from './QRWidget';

const code: QRDisplayData = { uri: 'upi://pay?pa=9000000001@kavora&pn=Asha%20Rao' };

function card(name: string, record: OwnCodeDetails): GalleryEntry {
  return { name, record, draw: () => <OwnCodeCard {...record} /> };
}

export const gallery: GalleryEntry[] = [
  { name: 'On its page', record: code, draw: () => <QRWidget widgetData={code} /> },
  card('As a shared picture', {
    qrString: code.uri,
    payeeName: 'Asha Rao',
    payeeUpiId: '9000000001@kavora',
  }),
  card('As a shared picture with an amount', {
    qrString: `${code.uri}&am=250`,
    amount: 250,
    currency: '₹',
    payeeName: 'Asha Rao',
    payeeUpiId: '9000000001@kavora',
  }),
];
