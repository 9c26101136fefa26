import { StyleSheet } from 'react-native';

const registered = new Map<string, object>();
/**
 * Registered styles are never removed. Pages stay far below this limit, unless they change a size
 * in an animation.
 */
const MAX_STYLES = 1000;

/**
 * Turns the style from a server's record into CSS classes, which browsers apply faster than single
 * properties. The records use a few styles again and again.
 */
export function registerStyle<Style extends object>(style: Style): Style {
  const key = JSON.stringify(style);
  if (!registered.has(key) && registered.size < MAX_STYLES) {
    registered.set(key, StyleSheet.create({ style }).style);
  }
  return (registered.get(key) as Style | undefined) ?? style;
}
