import { useSelector } from 'react-redux';
import { isSameData } from '@/platform/json';

/**
 * A setting that a view is drawn with. The first pages are there before the settings have been
 * fetched; a getter that is called while drawing would keep the value of that moment.
 */
export function useSetting<Value>(get: () => Value): Value {
  return useSelector(() => get(), isSameData);
}
