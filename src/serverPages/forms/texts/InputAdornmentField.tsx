import { StyleSheet, View } from 'react-native';
import { TextView } from '@/designsystem/text/TextView';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { tesselTypoGraphy, TypographyVariant } from '@/designsystem/tokens/typography';
import { Position } from '@/network/wire/form';
import { isAndroid } from '@/platform/system/platform';
import { BareInput } from './BareInput';
import type { CommonProps } from './commonProps';
import { InputFrame } from './InputFrame';
import { withinLimit } from './InputUtils';
import { useFormattedText, type FormattedInputProps, type TextFormat } from './useFormattedText';

interface Props extends FormattedInputProps {
  commonProps: CommonProps;
  isErrored?: boolean;
  /** The side of the fixed text. It is on the left unless this is RIGHT. */
  position?: Position;
  /** The fixed text. It is never part of the value. */
  text: string;
}

const trimmed: TextFormat = { read: (typed) => typed.trim(), show: (value) => value };

/** An input with a fixed text beside it, such as "@upi". */
export function InputAdornmentField({
  commonProps,
  isErrored,
  position,
  text: adornment,
  ...props
}: Props) {
  const { label, placeholder, maxLength } = commonProps;
  const { text, change } = useFormattedText(trimmed, props, commonProps.value);
  return (
    <InputFrame
      label={label}
      labelVariant={TypographyVariant.Body1}
      subText={commonProps.subText}
      isErrored={isErrored}
      boxStyle={[styles.box, position === Position.RIGHT && styles.inputFirst]}
    >
      <TextView style={styles.adornment}>{adornment}</TextView>
      <View style={styles.divider} />
      <BareInput
        isErrored={isErrored}
        id={commonProps.name}
        aria-label={label || placeholder || undefined}
        style={styles.input}
        value={text}
        readOnly={commonProps.readOnly}
        onChangeText={(typed) => {
          if (withinLimit(typed.trim(), text, maxLength) !== undefined) {
            change(typed);
          }
        }}
        autoFocus
        autoCapitalize="none"
        placeholder={placeholder}
        placeholderTextColor={tesselPalette.color_gray_300}
        keyboardType={isAndroid ? 'visible-password' : 'default'}
      />
    </InputFrame>
  );
}

const { fontFamily, fontWeight } = tesselTypoGraphy.body1.regular;

const styles = StyleSheet.create({
  box: { backgroundColor: tesselPalette.color_gray_50 },
  inputFirst: { flexDirection: 'row-reverse' },
  adornment: {
    marginHorizontal: 14,
    fontSize: 20,
    lineHeight: 28,
    color: tesselPalette.color_gray_500,
  },
  divider: { width: 0.7, alignSelf: 'stretch', backgroundColor: tesselPalette.color_gray_300 },
  input: {
    flex: 1,
    minWidth: 0,
    alignSelf: 'stretch',
    paddingHorizontal: 14,
    fontFamily,
    fontWeight,
    fontSize: 20,
    color: tesselPalette.black,
    backgroundColor: tesselPalette.white,
  },
});
