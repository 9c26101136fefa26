import type { Action } from '@/network/wire/action';
import type { NavigationBarData, NavigationBarItem, Widget } from '@/network/wire/widget';
import { action } from './action.ts';
import { widget } from './page.ts';
import { iconPicture, richText } from './widgets.ts';

/** A navigation bar that replaces the standard header of a page. */
export function navigationBar(
  title: string,
  { subtitle, ...data }: Omit<NavigationBarData, 'title'> & { subtitle?: string } = {},
): Widget<NavigationBarData> {
  // The title looks as in the standard header, unless a subtitle needs some of the room.
  const text = subtitle ? { title, subtitle } : { richTitle: richText(title, { style }) };
  return widget('NAVIGATION_BAR_WIDGET', {
    title: { value: { showImageAndTitle: true, ...text } },
    ...data,
  });
}

const style = { fontSize: 18, lineHeight: 24, fontWeight: 'medium', color: '#344054' } as const;

/** An arrow that closes the page. */
export const backButton = (origin: string): NavigationBarData['closeButton'] => ({
  value: { image: iconPicture(origin, 'app/chevron_left_new_1.png') },
  action: action('CLIENT_CLOSE_PAGE'),
});

/** An icon on the right side of the bar. `alternateText` names it for screen readers. */
export const barIcon = (
  origin: string,
  path: string,
  alternateText: string,
  run: Action,
): NavigationBarItem => ({
  value: { icon: { ...iconPicture(origin, path), alternateText } },
  action: run,
});
