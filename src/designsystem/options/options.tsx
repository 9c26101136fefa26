import { StyleSheet, View } from 'react-native';
import type { TagValue } from '@/network/wire/value';
import { TesselButton } from '../button/TesselButton';
import { CheckboxGreen } from '../icons/Icon';
import { TesselImageComponent } from '../image/ImageComponent';
import { ImageComponentResolve } from '../image/ImageComponentResolve';
import { useStyles } from '../styles/useStyles';
import { TextView } from '../text/TextView';
import { tesselPalette } from '../tokens/colors';
import { FontWeight, TypographyVariant } from '../tokens/typography';
import {
  isOptionDisabled,
  OptionArea,
  OptionMark,
  OptionTexts,
  type OptionProps,
} from './optionParts';

interface RadioButtonCardProps extends OptionProps {
  /** The card takes presses over the full width, not only where it has content. */
  fullWidthPress?: boolean;
  /** The card stands in a row with others. */
  isRowAligned?: boolean;
}

/** One of several choices that are all shown. */
export function RadioButtonCard({
  fullWidthPress = false,
  isRowAligned = false,
  ...props
}: RadioButtonCardProps) {
  const { option } = props;
  return (
    // The tag's button would be out of reach for screen readers inside the row, itself a button.
    <View style={[styles.card, isRowAligned && styles.cardInRow]}>
      <OptionArea {...props} style={[styles.row, styles.cardRow, fullWidthPress && styles.filling]}>
        {option.disabledIcon && isOptionDisabled(props) ? (
          <TesselImageComponent value={option.disabledIcon} />
        ) : (
          <OptionMark {...props} />
        )}
        <OptionContent {...props} variant={TypographyVariant.Body2} />
      </OptionArea>
      {option.tagValue ? <OptionTag value={option.tagValue} /> : null}
    </View>
  );
}

/** One line of the list that a field without a frame opens; the chosen one carries a tick. */
export function FlatDropDownOption(props: OptionProps) {
  return (
    <OptionArea {...props} style={[styles.row, styles.line]}>
      <OptionContent {...props} variant={TypographyVariant.Heading6} />
      {props.selected ? <CheckboxGreen width={24} height={24} /> : null}
    </OptionArea>
  );
}

interface OptionContentProps extends OptionProps {
  variant: TypographyVariant;
}

/** An option's picture and texts. */
function OptionContent(props: OptionContentProps) {
  const { image } = props.option;
  return (
    <>
      {image ? (
        <View>
          <ImageComponentResolve value={image} />
        </View>
      ) : null}
      <View style={styles.texts}>
        <OptionTexts {...props} subtitleVariant={TypographyVariant.Caption} />
      </View>
    </>
  );
}

/** Says why an option is special or can't be chosen; its button tells more. */
function OptionTag({ value }: { value: TagValue }) {
  const { formatTextStylesForUI, formatViewStylesForUI } = useStyles();
  const { text, textColor, backgroundColor, textStyle, containerStyle } = value;
  return (
    <View style={[styles.tag, formatViewStylesForUI(containerStyle)]}>
      {text ? (
        <TextView
          variant={TypographyVariant.Caption}
          weight={FontWeight.Medium}
          style={[
            styles.tagText,
            textColor ? { color: textColor } : undefined,
            backgroundColor ? { backgroundColor } : undefined,
            formatTextStylesForUI(textStyle),
          ]}
        >
          {text}
        </TextView>
      ) : null}
      {value.tooltipText ? (
        <TesselButton value={value.actionButton?.value} tooltipText={value.tooltipText} />
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  cardInRow: { flexShrink: 1, marginRight: 16 },
  cardRow: { flexShrink: 1 },
  filling: { flexGrow: 1 },
  line: {
    minHeight: 56,
    borderBottomWidth: 1,
    borderBottomColor: tesselPalette.color_gray_200,
  },
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 48, paddingVertical: 8 },
  texts: { flexShrink: 1, flexGrow: 1 },
  tag: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  tagText: {
    paddingHorizontal: 8,
    paddingVertical: 4,
    borderRadius: 4,
    overflow: 'hidden',
    color: tesselPalette.color_gray_500,
    backgroundColor: tesselPalette.color_gray_50,
  },
});
