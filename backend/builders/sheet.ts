import type { PageResponse } from '@/network/wire/page';
import { action } from './action.ts';
import { page } from './page.ts';
import { button, buttonSlot, textSlot, titleSlot } from './widgets.ts';

/** A page for the sheet of a nudge, with a button that closes it if the user may leave. */
export function sheetOf(title: string, text: string, leaveTitle?: string): PageResponse {
  const leave = button(leaveTitle ?? '', action('CLIENT_CLOSE_PAGE'), {
    buttonViewType: 'OUTLINE',
  });
  return page(
    { pn: 'Nudge', pgid: 'nudge' },
    [
      titleSlot(title),
      textSlot('text', text),
      ...(leaveTitle ? [buttonSlot('leave', [leave])] : []),
    ],
    { layoutParams: { padding: '8px 0px 16px' } },
  );
}
