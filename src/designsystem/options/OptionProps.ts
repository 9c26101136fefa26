import type { DropdownOption } from '@/network/wire/DropdownOption';

/** What the cells of a field's options take. */
export interface OptionProps {
  id?: string;
  option: DropdownOption;
  /** The option's title, where the caller has another one. */
  optionLabel?: string;
  selected?: boolean;
  /** The whole field is disabled; an option can also be by itself. */
  disabled?: boolean;
  onToggle?: (id: string) => void;
}
