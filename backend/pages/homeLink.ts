import type { Action } from '@/network/wire/action';
import { navigate } from '../builders/action.ts';
import { click } from '../builders/page.ts';

/** The names under which analytics reports the home page. */
export const homeName = { pn: 'UPIHome', pgid: 'upi_home' };

/** Opens a page from a card on the home page. Analytics reports the tap as `ck`. */
export const openFromHome = (
  url: string,
  ck: string,
  options: Omit<Action, 'type' | 'url'> = {},
): Action => navigate(url, { tracking: click(homeName, ck, 'CARD_SUMMARY_LIST'), ...options });
