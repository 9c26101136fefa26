import { StyleSheet } from 'react-native';

const registered = new Map<string, object>();
/** The browser never forgets a class. Pages stay far below it unless a size changes as they move. */
const MOST_STYLES = 1000;

/**
 * A style that came with a record, as classes of the toolkit: a browser applies those faster than
 * single properties. Records repeat few styles many times.
 */
export function registerStyle<Style extends object>(style: Style): Style {
  const key = JSON.stringify(style);
  if (!registered.has(key) && registered.size < MOST_STYLES) {
    registered.set(key, StyleSheet.create({ style }).style);
  }
  return (registered.get(key) as Style | undefined) ?? style;
}
