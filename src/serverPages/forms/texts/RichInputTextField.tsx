import { useEffect, useRef, type ComponentRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { TextView } from '@/designsystem/text/TextView';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { tesselTypoGraphy } from '@/designsystem/tokens/typography';
import { isIOS } from '@/platform/system/platform';
import { BareInput } from './BareInput';
import { useFormattedText, type FormattedInputProps, type TextFormat } from './useFormattedText';

interface Props extends Pick<FormattedInputProps, 'onChange'> {
  name?: string;
  /** For screen readers only. The label isn't shown. */
  label?: string;
  readOnly?: boolean;
  isErrored?: boolean;
}

/** An input for an Indian phone number of ten digits. */
export function RichInputTextField({ name, label, readOnly, isErrored, onChange }: Props) {
  const { text, change } = useFormattedText(phoneFormat, { fieldName: name, onChange });
  const input = useRef<ComponentRef<typeof BareInput>>(null);

  useEffect(() => {
    // On iOS, the input takes the focus only after the page has slid in.
    const timer = isIOS ? setTimeout(() => input.current?.focus(), 750) : undefined;
    return () => clearTimeout(timer);
  }, []);

  return (
    <View style={styles.row}>
      <TextView style={styles.text}>{'+91 '}</TextView>
      <BareInput
        ref={input}
        isErrored={isErrored}
        id={name}
        aria-label={label || 'Phone number'}
        style={[styles.text, styles.input]}
        cursorColor={tesselPalette.color_secondary_500}
        value={text}
        readOnly={readOnly}
        onChangeText={(typed) => change(typed)}
        autoFocus={!isIOS}
        keyboardType="phone-pad"
        inputMode="tel"
        autoComplete="tel"
      />
    </View>
  );
}

const LENGTH = 10;

export const phoneFormat: TextFormat = {
  show: (value) => value,
  read(typed, former) {
    const digits = typed.replace(/\D/g, '');
    // A pasted number may begin with a 0 or the country code, so the last ten digits count. If the
    // user types an eleventh digit, Android refuses it, while on iOS the first digit drops out.
    const isKeyTooMany = former.length === LENGTH && isOneMore(digits, former);
    return isKeyTooMany && !isIOS ? undefined : digits.slice(-LENGTH);
  },
};

const isOneMore = (digits: string, former: string) =>
  Array.from(digits).some(
    (_, place) => digits.slice(0, place) + digits.slice(place + 1) === former,
  );

const { fontFamily } = tesselTypoGraphy.body2.bold;

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    borderBottomWidth: 2,
    borderBottomColor: tesselPalette.color_gray_200,
  },
  text: {
    fontFamily,
    fontWeight: '600',
    fontSize: 40,
    lineHeight: isIOS ? 40 : 72,
    color: tesselPalette.color_gray_700,
  },
  input: {
    flex: 1,
    minWidth: 0,
    ...(isIOS && { paddingTop: 4, textAlignVertical: 'center' }),
  },
});
