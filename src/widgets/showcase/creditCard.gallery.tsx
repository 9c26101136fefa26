/*
 * Supplies one sample credit card record and the gallery entry that draws it. The record holds the
 * card picture, a button and a row of three icons.
 */
import type { GalleryEntry } from '@/gallery/GalleryEntry';
import type { Action } from '@/network/wire/action';
import type { CreditCardWidgetData } from '@/network/wire/showcase';
import { staticImage } from '@/platform/assets/staticImage';
import { CreditCardWidget } from './CreditCardWidget';

/**
 * The button and the icons share this action, so a change here reaches them all, whatever their
 * labels say.
 */
const copy: Action = {
  type: 'CLIENT_COPY_TO_CLIPBOARD',
  params: { clipboardText: '4821', clipboardNudgeText: 'Card number copied' },
};

/**
 * Icons made here differ only in their alternate text, which is what tells "Lock" from "Limits".
 */
const icon = (alternateText: string) => ({
  value: {
    type: 'ImageValue',
    source: staticImage('upi_accounts/base_bank.png'),
    width: 40,
    height: 40,
    alternateText,
  },
  action: copy,
});

const record: CreditCardWidgetData = {
  viewType: 'ACTIVE_CARD',
  primaryImage: {
    source: staticImage('upi_accounts/base_bank.png'),
    width: 300,
    height: 180,
    alternateText: 'Your card',
  },
  cardActionButton: {
    value: { title: 'Show the number', buttonViewType: 'SOLID', buttonSize: 'SMALL' },
    action: copy,
  },
  subWidget: {
    data: { gap: 16, renderableComponents: [icon('Lock'), icon('Limits'), icon('Help')] },
  },
};

export const gallery: GalleryEntry[] = [
  { name: 'Credit card', record, draw: () => <CreditCardWidget widgetData={record} /> },
];
