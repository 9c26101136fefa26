import type { PageResponse } from '@/network/wire/page';
import { action } from './action.ts';
import { neverCached, page } from './page.ts';
import { button, buttonSlot, textSlot, titleSlot, type Button } from './widgets.ts';

/**
 * A page for a sheet that says or asks one thing. Both buttons are optional: `leaveTitle` is the
 * title of one that closes the sheet, and `mainButton` is above it.
 */
export function sheetPage(
  title: string,
  text: string,
  leaveTitle?: string,
  mainButton?: Button,
): PageResponse {
  const slots = [titleSlot(title), textSlot('text', text)];
  if (mainButton) {
    slots.push(buttonSlot('way-on', [mainButton]));
  }
  if (leaveTitle) {
    const close = action('CLIENT_CLOSE_PAGE');
    slots.push(buttonSlot('leave', [button(leaveTitle, close, { buttonViewType: 'OUTLINE' })]));
  }
  return page({ pn: 'Nudge', pgid: 'nudge' }, slots, {
    ...neverCached,
    layoutParams: { padding: '8px 0px 16px' },
  });
}
