import { StyleSheet } from 'react-native';

const registered = new Map<string, object>();

/**
 * A style that came with a record, as one of the toolkit's classes: a browser applies those much
 * faster than single properties. Records repeat few styles many times, so the classes stay few.
 */
export function registerStyle<Style extends object>(style: Style): Style {
  const key = JSON.stringify(style);
  const known = registered.get(key) ?? StyleSheet.create({ style }).style;
  registered.set(key, known);
  return known as Style;
}
