import type { Action } from '@/network/wire/action';
import type { NavigationBarData, NavigationBarItem, Widget } from '@/network/wire/widget';
import { action } from './action.ts';
import { widget } from './page.ts';
import { iconPicture, richText } from './widgets.ts';

/** Heads a page in place of the standard header. */
export function navigationBar(
  title: string,
  { subtitle, ...data }: Omit<NavigationBarData, 'title'> & { subtitle?: string } = {},
): Widget<NavigationBarData> {
  // As the standard header writes it, unless a second line needs the room.
  const text = subtitle ? { title, subtitle } : { richTitle: richText(title, { style }) };
  return widget('NAVIGATION_BAR_WIDGET', {
    title: { value: { showImageAndTitle: true, ...text } },
    ...data,
  });
}

const style = { fontSize: 18, lineHeight: 24, fontWeight: 'medium', color: '#344054' } as const;

/** An arrow that leaves the page. */
export const backButton = (origin: string): NavigationBarData['closeButton'] => ({
  value: { image: iconPicture(origin, 'app/chevron_left_new_1.png') },
  action: action('CLIENT_CLOSE_PAGE'),
});

/** An icon on the right, with its name for people who don't see it. */
export const barIcon = (
  origin: string,
  path: string,
  alternateText: string,
  run: Action,
): NavigationBarItem => ({
  value: { icon: { ...iconPicture(origin, path), alternateText } },
  action: run,
});
