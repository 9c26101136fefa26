import type { OptionProps } from './OptionProps';

/** An option takes no presses in a disabled field, or when the server disables it by itself. */
export function isOptionDisabled({
  option,
  disabled = false,
}: Pick<OptionProps, 'option' | 'disabled'>): boolean {
  return disabled || option.disabled === true;
}
