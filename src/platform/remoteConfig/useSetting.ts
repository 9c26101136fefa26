import { shallowEqual, useSelector } from 'react-redux';

type Plain = string | number | boolean;

/**
 * A setting that a view is drawn with, or a record of some. The first pages are there before the
 * settings have been fetched; a getter that is called while drawing would keep the value of that
 * moment.
 */
export function useSetting<Value extends Plain | { [Key in keyof Value]: Plain }>(
  get: () => Value,
): Value {
  return useSelector(() => get(), shallowEqual);
}
