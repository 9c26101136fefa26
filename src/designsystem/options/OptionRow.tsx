/*
 * Makes a row of any content act as a radio button, and reports the option's id when it is
 * pressed.
 */
import type { PropsWithChildren } from 'react';
import { Pressable, StyleSheet, type StyleProp, type ViewStyle } from 'react-native';
import { isOptionDisabled } from './isOptionDisabled';
import type { OptionProps } from './OptionProps';

interface Props extends PropsWithChildren, OptionProps {
  style?: StyleProp<ViewStyle>;
}

/** The row that chooses an option when pressed. */
export function OptionRow({ style, children, ...props }: Props) {
  // Without an `id` or `onToggle`, a press has no effect. `selected` falls back to false, so
  // `aria-checked` always has a value.
  const { id, selected = false, onToggle } = props;
  return (
    <Pressable
      role="radio"
      aria-checked={selected}
      disabled={isOptionDisabled(props)}
      onPress={() => id !== undefined && onToggle?.(id)}
      style={({ pressed }) => [styles.row, style, pressed && styles.pressed]}
    >
      {children}
    </Pressable>
  );
}

/**
 * The caller's style comes after `row`: `FlatDropDownOption` raises the minimum height from 48 to
 * 56.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 48, paddingVertical: 8 },
  pressed: { opacity: 0.7 },
});
