import type { PageResponse } from '@/network/wire/page';
import { action } from './action.ts';
import { page } from './page.ts';
import { button, buttonSlot, textSlot, titleSlot } from './widgets.ts';

/** A page for the sheet of a nudge; the user may leave it by a button where that has a title. */
export function sheetOf(title: string, text: string, leaveTitle?: string): PageResponse {
  const slots = [titleSlot(title), textSlot('text', text)];
  if (leaveTitle) {
    const close = action('CLIENT_CLOSE_PAGE');
    slots.push(buttonSlot('leave', [button(leaveTitle, close, { buttonViewType: 'OUTLINE' })]));
  }
  return page({ pn: 'Nudge', pgid: 'nudge' }, slots, { layoutParams: { padding: '8px 0px 16px' } });
}
