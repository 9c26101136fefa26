import { StyleSheet } from 'react-native';

import { OptionContent } from './OptionContent';
import type { OptionProps } from './OptionProps';
import { OptionRow } from './OptionRow';
import { CheckboxGreen } from '../icons/CheckboxGreen';
import { tesselPalette } from '../tokens/tesselPalette';
import { TypographyVariant } from '../tokens/TypographyVariant';

/** One line of the list that a field without a frame opens; the chosen one carries a tick. */
export function FlatDropDownOption({
  id,
  option,
  optionLabel,
  selected,
  disabled = false,
  onToggle,
}: OptionProps) {
  const isDisabled = disabled || option.disabled === true;
  return (
    <OptionRow
      id={id}
      selected={selected}
      isDisabled={isDisabled}
      onToggle={onToggle}
      style={styles.line}
    >
      <OptionContent
        option={option}
        optionLabel={optionLabel}
        selected={selected}
        isDisabled={isDisabled}
        variant={TypographyVariant.Heading6}
      />
      {selected ? <CheckboxGreen width={24} height={24} /> : null}
    </OptionRow>
  );
}

const styles = StyleSheet.create({
  line: {
    minHeight: 56,
    borderBottomWidth: 1,
    borderBottomColor: tesselPalette.color_gray_200,
  },
});
