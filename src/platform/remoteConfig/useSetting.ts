import { useSelector } from 'react-redux';
import { isSameData } from '@/platform/json';

/**
 * Reads a setting for a view, and draws the view again when the setting changes. The first pages
 * are drawn before the remote settings arrive, so a view that only calls the getter can show an old
 * value.
 */
export function useSetting<Value>(get: () => Value): Value {
  return useSelector(() => get(), isSameData);
}
