import type { Action } from '@/network/wire/action';

/** Builds an action. By default it has no parameters, and analytics doesn't report it. */
export function action(type: string, options: Omit<Action, 'type'> = {}): Action {
  return { type, loginType: 'LOGIN_NOT_REQUIRED', tracking: {}, params: {}, ...options };
}

/** Builds an action that opens the page at this address. */
export function navigate(url: string, options: Omit<Action, 'type' | 'url'> = {}): Action {
  return action('NAVIGATION', { url, ...options });
}

/** Closes all pages and shows home. */
export const goHome = navigate('/homepage', { params: { mode: 'clear' } });
