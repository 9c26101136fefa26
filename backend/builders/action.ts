import type { Action } from '@/network/wire/action';

/** An action of any type; by default without parameters, and not reported. */
export function action(type: string, options: Omit<Action, 'type'> = {}): Action {
  return { type, loginType: 'LOGIN_NOT_REQUIRED', tracking: {}, params: {}, ...options };
}

/** Opens a page. */
export function navigate(url: string, options: Omit<Action, 'type' | 'url'> = {}): Action {
  return action('NAVIGATION', { url, ...options });
}

/** Closes all pages and shows home. */
export const goHome = navigate('/homepage', { params: { mode: 'clear' } });
