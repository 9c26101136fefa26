import type { PageResponse } from '@/network/wire/page';
import { action } from './action.ts';
import { page } from './page.ts';
import { button, buttonSlot, textSlot, titleSlot, type Button } from './widgets.ts';

/**
 * A page for the sheet of a nudge, with a button for the way on, if there is one. The user may leave it
 * by another button where that has a title.
 */
export function sheetOf(
  title: string,
  text: string,
  leaveTitle?: string,
  wayOn?: Button,
): PageResponse {
  const slots = [titleSlot(title), textSlot('text', text)];
  if (wayOn) {
    slots.push(buttonSlot('way-on', [wayOn]));
  }
  if (leaveTitle) {
    const close = action('CLIENT_CLOSE_PAGE');
    slots.push(buttonSlot('leave', [button(leaveTitle, close, { buttonViewType: 'OUTLINE' })]));
  }
  return page({ pn: 'Nudge', pgid: 'nudge' }, slots, { layoutParams: { padding: '8px 0px 16px' } });
}
