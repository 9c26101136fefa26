import type { PropsWithChildren } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import type { DropdownOption } from '@/network/wire/form';
import type { TagValue } from '@/network/wire/value';
import { TesselButton } from '../button/TesselButton';
import { CheckboxGreen } from '../icons/Icon';
import { TesselImageComponent } from '../image/ImageComponent';
import { ImageComponentResolve } from '../image/ImageComponentResolve';
import { useStyles } from '../styles/useStyles';
import { RichTextView } from '../text/RichTextView';
import { TextView } from '../text/TextView';
import { tesselPalette } from '../tokens/colors';
import { useTheme } from '../tokens/theme';
import { FontWeight, TypographyVariant } from '../tokens/typography';
import { ChoiceArea } from './ChoiceArea';
import { RadioButtonType, RadioMark, TickBox } from './RadioButton';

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
  /** A "checkbox" may be one of several chosen options. */
  role?: 'radio' | 'checkbox';
}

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
      <OptionRow {...props} style={[styles.cardRow, fullWidthPress && styles.filling]}>
        {option.disabledIcon && isOptionDisabled(props) ? (
          <TesselImageComponent value={option.disabledIcon} />
        ) : (
          <OptionMark {...props} />
        )}
        <OptionContent {...props} variant={TypographyVariant.Body2} />
      </OptionRow>
      {option.tagValue ? <OptionTag value={option.tagValue} /> : null}
    </View>
  );
}

function OptionMark({ role, selected }: OptionProps) {
  return role === 'checkbox' ? (
    <View style={styles.tick}>
      <TickBox checked={selected} />
    </View>
  ) : (
    <RadioMark selected={selected} radioButtonType={RadioButtonType.RICH} />
  );
}

/** One line of the list that a field without a frame opens; the chosen one carries a tick. */
export function FlatDropDownOption(props: OptionProps) {
  return (
    <OptionRow {...props} style={styles.line}>
      <OptionContent {...props} variant={TypographyVariant.Heading6} />
      {props.selected ? <CheckboxGreen width={24} height={24} /> : null}
    </OptionRow>
  );
}

interface OptionRowProps extends PropsWithChildren, OptionProps {
  style?: StyleProp<ViewStyle>;
}

/** The row that chooses an option when pressed. */
function OptionRow({ style, children, ...props }: OptionRowProps) {
  const { id, selected, onToggle, role = 'radio' } = props;
  return (
    <ChoiceArea
      role={role}
      isChecked={selected}
      disabled={isOptionDisabled(props)}
      onPress={() => id !== undefined && onToggle?.(id)}
      style={({ pressed }) => [styles.row, style, pressed && styles.pressed]}
    >
      {children}
    </ChoiceArea>
  );
}

interface OptionContentProps extends OptionProps {
  variant: TypographyVariant;
}

/** An option's picture, and its title above its subtitle. */
function OptionContent({ variant, ...props }: OptionContentProps) {
  const { option, optionLabel, selected } = props;
  const { colors } = useTheme().theme;
  const { formatTextStylesForUI } = useStyles();
  return (
    <>
      {option.image ? (
        <View>
          <ImageComponentResolve value={option.image} />
        </View>
      ) : null}
      <View style={styles.texts}>
        <TextView
          variant={variant}
          weight={selected ? FontWeight.Semi : FontWeight.Medium}
          style={[
            { color: colors.gray[800] },
            formatTextStylesForUI(option.titleStyle),
            isOptionDisabled(props) && { color: colors.gray[500] },
          ]}
        >
          {optionLabel ?? option.title}
        </TextView>
        {option.subtitle?.value ? (
          <RichTextView richTextValue={option.subtitle.value} variant={TypographyVariant.Caption} />
        ) : null}
      </View>
    </>
  );
}

/** An option takes no presses in a disabled field, or when the server disables it by itself. */
export function isOptionDisabled({
  option,
  disabled = false,
}: Pick<OptionProps, 'option' | 'disabled'>): boolean {
  return disabled || option.disabled === true;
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
  pressed: { opacity: 0.7 },
  texts: { flexShrink: 1, flexGrow: 1 },
  tick: { width: 24, alignItems: 'center' },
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
