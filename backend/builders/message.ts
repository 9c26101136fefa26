import type { Slot } from '@/network/wire/page';
import type { LoadingDetailItem } from '@/network/wire/polling';
import type { ImageValue } from '@/network/wire/value';
import type { DialogData } from '@/network/wire/widget';
import { slot, widget } from './page.ts';
import { buttonSlot, picture, type Button } from './widgets.ts';

/** A message in the middle of the page: what has happened, or why there is nothing to show. */
export function messageSlot(icon: ImageValue, title: string, description: string): Slot {
  const data: DialogData = { icon, title: { text: title }, description: { text: description } };
  return slot('message', widget('DIALOG_WIDGET', data), { padding: '32px 24px' });
}

/** The title and text that a page shows while it waits for the server. */
export const waitingTexts = (title: string, text: string): LoadingDetailItem => ({
  title: { text: title, style: { fontSize: 20, lineHeight: 28, fontWeight: 'bold' } },
  subTitle: {
    text,
    style: { fontSize: 14, lineHeight: 20, fontWeight: 'normal', color: '#475467' },
  },
});

/** The icon of a message about something that succeeded. */
export const tick = (origin: string): ImageValue =>
  picture(origin, 'transaction/check_verified.png');

/** A button in the bar at the bottom of the screen, as wide as the bar. */
export const bottomButton = ({ value, action }: Button): Slot =>
  buttonSlot('way-on', [{ value: { ...value, style: { width: '100%' } }, action }], {
    inBottomBar: true,
  });
