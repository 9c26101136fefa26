import { useEffect, useEffectEvent, useRef } from 'react';
import { Pressable, StyleSheet } from 'react-native';
import { RichTextView } from '@/designsystem/text/RichTextView';
import { TextView } from '@/designsystem/text/TextView';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { tesselTypoGraphy, TypographyVariant } from '@/designsystem/tokens/typography';
import type { Action } from '@/network/wire/action';
import { Position, type TextBoxFieldValue } from '@/network/wire/form';
import { listOf } from '@/platform/json';
import { useFormInitData } from '../FormsContext';
import { BareInput } from './BareInput';
import { getKeyBoardType, type CommonProps } from './commonProps';
import { InputFrame } from './InputFrame';
import { withinLimit, withoutBlanks } from './InputUtils';
import { useFormattedText, type FormattedInputProps, type TextFormat } from './useFormattedText';

interface Props
  extends
    FormattedInputProps,
    Pick<TextBoxFieldValue, 'mask' | 'maskLength' | 'maskPosition' | 'specialCharIndices'> {
  commonProps: CommonProps;
  /** The length of the whole number, including the part that the mask stands for. */
  maxLength: number;
  isErrored?: boolean;
  onClick?: (action: Action) => void;
}

/**
 * An input for one part of a number, such as the last digits of a card. A mask beside it stands for
 * the other part.
 */
export function MaskInputField({
  commonProps,
  maxLength,
  isErrored,
  onClick,
  mask,
  maskLength = 0,
  maskPosition,
  specialCharIndices,
  ...props
}: Props) {
  const { label, placeholder, next, subText } = commonProps;
  const spaces = listOf(specialCharIndices);
  const limit = maxLength - maskLength;
  const { text, change } = useFormattedText(maskFormat(limit, spaces), props, commonProps.value);
  useTextFromHost(commonProps.name, change);

  const maskText = mask ? <TextView style={styles.text}>{mask}</TextView> : null;
  const action = next?.action;
  return (
    <InputFrame
      label={label}
      labelVariant={TypographyVariant.Body2}
      subText={subText}
      isErrored={isErrored}
      boxStyle={styles.box}
    >
      {maskPosition === Position.START ? maskText : null}
      <BareInput
        isErrored={isErrored}
        id={commonProps.name}
        aria-label={label || placeholder || undefined}
        style={[styles.text, styles.input]}
        value={text}
        readOnly={commonProps.readOnly}
        onChangeText={(typed) => change(typed)}
        autoFocus
        placeholder={placeholder}
        placeholderTextColor={tesselPalette.color_gray_300}
        keyboardType={getKeyBoardType(commonProps.inputType)}
      />
      {maskPosition === Position.START ? null : maskText}
      {next?.value && onClick ? (
        <Pressable
          role="button"
          style={styles.next}
          hitSlop={12}
          onPress={() => action && onClick(action)}
        >
          <RichTextView richTextValue={next.value} variant={TypographyVariant.Subtitle1} />
        </Pressable>
      ) : null}
    </InputFrame>
  );
}

/** Enters the value that the form's host gives for the field, each time that the host gives one. */
function useTextFromHost(name = '', change: (text: string, isTyped: boolean) => void): void {
  const initFormData = useFormInitData();
  const isShown = useRef(false);
  const take = useEffectEvent(() => {
    const given = initFormData[name];
    if (typeof given === 'string' && given) {
      change(given, isShown.current);
    }
    isShown.current = true;
  });
  useEffect(() => take(), [initFormData]);
}

/** Shows the value in groups, for example "12345678" as "1234 5678". */
export function maskFormat(limit: number, spaces: readonly number[]): TextFormat {
  return {
    show: (value) => getFormatStringWithSpaces(value, spaces, false),
    read: (typed, former) => withinLimit(withoutBlanks(typed), former, limit),
  };
}

/** Puts a space after the characters at `positions`, counted from 1, but none at the end. */
export function getFormatStringWithSpaces(
  text: string,
  positions: readonly number[],
  hasLeadingSpace = true,
): string {
  const grouped = text.replace(/./g, (character, index: number) =>
    positions.includes(index + 1) ? `${character} ` : character,
  );
  return `${hasLeadingSpace ? ' ' : ''}${grouped.trimEnd()}`;
}

const styles = StyleSheet.create({
  box: { gap: 8, paddingHorizontal: 14 },
  text: {
    fontFamily: tesselTypoGraphy.body1.regular.fontFamily,
    fontWeight: tesselTypoGraphy.body1.regular.fontWeight,
    fontSize: 24,
    lineHeight: 32,
    color: tesselPalette.color_gray_800,
  },
  input: { flex: 1, minWidth: 0 },
  // Together with the gap of the box, the distance is 25.
  next: { marginStart: 17 },
});
