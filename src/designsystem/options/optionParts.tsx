import type { PropsWithChildren } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import type { Action } from '@/network/wire/action';
import type { DropdownOption } from '@/network/wire/form';
import { useStyles } from '../styles/useStyles';
import { RichTextView } from '../text/RichTextView';
import { TextView } from '../text/TextView';
import { useTheme } from '../tokens/theme';
import { FontWeight, type TypographyVariant } from '../tokens/typography';
import { ChoiceArea } from './ChoiceArea';
import { RadioButtonType, RadioMark, TickBox } from './RadioButton';

/** The props of a view that draws one option of a form field. */
export interface OptionProps {
  id?: string;
  option: DropdownOption;
  /** Replaces the title of the option. */
  optionLabel?: string;
  selected?: boolean;
  /** Whether the whole field is disabled. The server can also disable a single option. */
  disabled?: boolean;
  onToggle?: (id: string) => void;
  /** Runs the action of the option's subtitle. */
  onAction?: (action: Action) => void;
  /** With "checkbox", the user can choose several options. */
  role?: 'radio' | 'checkbox';
}

export function isOptionDisabled({
  option,
  disabled = false,
}: Pick<OptionProps, 'option' | 'disabled'>): boolean {
  return disabled || option.disabled === true;
}

/** The props for a `ChoiceArea` that chooses an option. */
export function choiceProps(props: OptionProps) {
  const { id, selected, onToggle, role = 'radio' } = props;
  return {
    role,
    isChecked: selected,
    disabled: isOptionDisabled(props),
    onPress: () => id !== undefined && onToggle?.(id),
  };
}

interface OptionAreaProps extends PropsWithChildren, OptionProps {
  style?: StyleProp<ViewStyle>;
}

export function OptionArea({ style, children, ...props }: OptionAreaProps) {
  return (
    <ChoiceArea {...choiceProps(props)} style={({ pressed }) => [style, pressed && styles.pressed]}>
      {children}
    </ChoiceArea>
  );
}

/** Shows whether an option is chosen: in a circle, or in a box if several can be chosen. */
export function OptionMark({ role, selected }: Pick<OptionProps, 'role' | 'selected'>) {
  return role === 'checkbox' ? (
    <View style={styles.tick}>
      <TickBox checked={selected} />
    </View>
  ) : (
    <RadioMark selected={selected} width={24} height={24} radioButtonType={RadioButtonType.RICH} />
  );
}

interface OptionTextsProps extends OptionProps {
  variant: TypographyVariant;
  subtitleVariant: TypographyVariant;
}

/** An option's title above its subtitle. */
export function OptionTexts({ subtitleVariant, ...props }: OptionTextsProps) {
  const { subtitle } = props.option;
  return (
    <>
      <OptionTitle {...props} />
      {subtitle?.value ? (
        <RichTextView richTextValue={subtitle.value} variant={subtitleVariant} />
      ) : null}
    </>
  );
}

export function OptionTitle({ variant, ...props }: OptionProps & { variant: TypographyVariant }) {
  const { option, optionLabel, selected } = props;
  const { colors } = useTheme().theme;
  const { formatTextStylesForUI } = useStyles();
  return (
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
  );
}

const styles = StyleSheet.create({
  pressed: { opacity: 0.7 },
  tick: { width: 24, alignItems: 'center' },
});
