import { StyleSheet } from 'react-native';
import { CheckboxGreen } from '../icons/CheckboxGreen';
import { tesselPalette } from '../tokens/tesselPalette';
import { TypographyVariant } from '../tokens/TypographyVariant';
import { OptionContent } from './OptionContent';
import type { OptionProps } from './OptionProps';
import { OptionRow } from './OptionRow';

/** One line of the list that a field without a frame opens; the chosen one carries a tick. */
export function FlatDropDownOption(props: OptionProps) {
  return (
    <OptionRow {...props} style={styles.line}>
      <OptionContent {...props} variant={TypographyVariant.Heading6} />
      {props.selected ? <CheckboxGreen width={24} height={24} /> : null}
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
