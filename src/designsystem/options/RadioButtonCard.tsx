import { StyleSheet, View } from 'react-native';
import { TesselImageComponent } from '../image/TesselImageComponent';
import { TypographyVariant } from '../tokens/TypographyVariant';
import { isOptionDisabled } from './isOptionDisabled';
import { OptionContent } from './OptionContent';
import type { OptionProps } from './OptionProps';
import { OptionRow } from './OptionRow';
import { OptionTag } from './OptionTag';
import { RadioMark } from './RadioMark';

interface Props extends OptionProps {
  /** The card takes presses over the full width, not only where it has content. */
  fullWidthPress?: boolean;
  /** The card stands in a row with others. */
  isRowAligned?: boolean;
}

export function RadioButtonCard({ fullWidthPress = false, isRowAligned = false, ...props }: Props) {
  const { option, selected } = props;
  return (
    // The tag's button would be out of reach for screen readers inside the row, itself a button.
    <View style={[styles.card, isRowAligned && styles.inRow]}>
      <OptionRow {...props} style={[styles.row, fullWidthPress && styles.filling]}>
        {option.disabledIcon && isOptionDisabled(props) ? (
          <TesselImageComponent value={option.disabledIcon} />
        ) : (
          <RadioMark selected={selected} />
        )}
        <OptionContent {...props} variant={TypographyVariant.Body2} />
      </OptionRow>
      {option.tagValue ? <OptionTag value={option.tagValue} /> : null}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  inRow: { flexShrink: 1, marginRight: 16 },
  row: { flexShrink: 1 },
  filling: { flexGrow: 1 },
});
