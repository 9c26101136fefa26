import type { GalleryEntry } from '@/gallery/GalleryEntry';
import { ActionTypes } from '@/network/wire/actionTypes';
import type { RichCard } from '@/network/wire/card';
import type { ImageValue, RichTextValue } from '@/network/wire/value';
import { staticImage } from '@/platform/assets/staticImage';
import { ValueMapper } from './ValueMapper';

const text = (content: string, look?: RichTextValue) => ({ value: { text: content, ...look } });
const dark = (content: string) => text(content, { textColor: '#1D2939' });

function picture(file: string, size: number): ImageValue {
  return { type: 'ImageValue', source: staticImage(file), width: size, height: size };
}

const bank = picture('banks/hdfc.webp', 24);
const copy = { type: ActionTypes.CLIENT_COPY_TO_CLIPBOARD, params: { clipboardText: 'asha@upi' } };
const call = { type: 'KVUPI__CLIENT_GENERATE_NPCI_TOKEN' };
const person = { title: dark('Asha Rao'), description: text('asha@upi') };
const account = {
  icon: bank,
  iconSize: 'MEDIUM',
  iconBackgroundColor: '#F9FAFB',
  title: dark('Savings account'),
  description: text('Ending 1234'),
} as const;
const tag = { text: 'Primary', textColor: '#027A48', backgroundColor: '#ECFDF3' };

const primitives: Record<string, RichCard> = {
  'A plain card': person,
  'With an icon and a tag': { ...account, tagValue: tag },
  'In a column': {
    ...account,
    orientation: 'PORTRAIT',
    tagValue: tag,
    style: { alignItems: 'CENTER' },
  },
  'With a letter': { ...person, avatar: {} },
  'With a letter that can be tapped': {
    ...person,
    iconSize: 'LARGE',
    renderableAvatar: {
      value: {
        type: 'ContainerAvatarValue',
        charToShow: 'Asha Rao',
        childImage: picture('banks/hdfc.webp', 12),
        childImagePosition: 'BOTTOM_RIGHT',
      },
      action: copy,
    },
  },
  'With a description that can be tapped': {
    ...account,
    description: { ...text('Check balance', { textColor: '#4D43FE' }), action: call },
  },
  'With a small line above, rows and a countdown': {
    ...person,
    superTitle: { text: 'Request', style: { fontSize: 14, color: '#667085' } },
    body: [
      { image: picture('banks/hdfc.webp', 16), title: { text: 'From HDFC Bank' } },
      {
        title: { text: 'Ends in', containerStyle: { flex: 0 } },
        timer: { endTime: Date.now() + 3725000, suffix: { text: 'left' } },
      },
    ],
  },
  'Over a picture': {
    ...person,
    style: { padding: 12, borderRadius: 12 },
    backgroundImage: { ...picture('upi_accounts/base_credit_card.png', 24), height: 96 },
  },
};

const rich: Record<string, RichCard> = {
  'With a button': {
    ...account,
    orientation: 'LANDSCAPE',
    style: { alignItems: 'center' },
    next: { value: { buttonViewType: 'OUTLINE', title: 'Pay' }, action: call },
  },
  'With a button that does nothing': {
    ...person,
    orientation: 'LANDSCAPE',
    next: { value: { buttonViewType: 'SOLID', title: 'Pay' } },
  },
  'With two states': {
    ...person,
    avatar: { charToShow: 'Asha' },
    orientation: 'LANDSCAPE',
    statusText: text('₹250', { textColor: '#101828' }),
    subStatusText: text('Pending', { textColor: '#B54708' }),
  },
  'With small buttons beside a long title, without an orientation': {
    ...person,
    title: dark('Electricity bill of the second floor, December'),
    actionButtons: ['Decline', 'Pay'].map((title) => ({
      value: { buttonViewType: 'LINK' as const, title },
      action: call,
    })),
  },
};

const white = { style: { color: '#FFFFFF' } };
const bankAccount: RichCard = {
  icon: picture('banks/sbi.webp', 32),
  next: { value: { buttonViewType: 'LINK', title: 'Manage', buttonSize: 'SMALL' }, action: call },
  superTitle: { text: 'Savings account', ...white },
  title: text('State Bank of India XX1001', white),
  description: { ...text('Check balance', white), action: call },
  body: [{ title: { text: 'IFSC KVRA0001001' } }],
  tagValue: { text: 'Primary' },
  style: { backgroundColor: '#1D2939' },
};

const entry = (name: string, record: RichCard | ImageValue): GalleryEntry => ({
  name,
  record,
  draw: () => ValueMapper(record),
});

export const gallery: GalleryEntry[] = [
  ...Object.entries(primitives).map(([name, card]) =>
    entry(name, { type: 'PrimitiveCard', ...card }),
  ),
  ...Object.entries(rich).map(([name, card]) =>
    entry(`Rich card: ${name}`, { type: 'RichCard', viewType: 'RICH_CARD', ...card }),
  ),
  entry('Bank account', {
    type: 'BankAccountCard',
    viewType: 'BANK_ACCOUNT_CARD',
    ...bankAccount,
  }),
  entry('A picture among cards', picture('banks/hdfc.webp', 48)),
];
