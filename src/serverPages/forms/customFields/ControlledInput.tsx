import { createElement } from 'react';
import { StyleSheet, View } from 'react-native';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { FontWeight, TypographyVariant } from '@/designsystem/tokens/typography';
import type { FormFieldValue } from '@/network/wire/form';
import { WithErrorText } from '../ErrorText';
import { FieldMapper, type FieldViewProps } from '../FieldMapper';

interface Props extends Pick<FieldViewProps, 'onError' | 'isErrored'> {
  field: FormFieldValue | undefined;
  text?: string;
  errorText?: string;
  onText: (text: string, interacted?: boolean) => void;
}

/** An input inside a custom field. The custom field holds the text and the error, not the form. */
export function ControlledInput({ field, text = '', errorText, onText, ...props }: Props) {
  const FieldView = field && FieldMapper.getField(field);
  if (!FieldView) {
    return null;
  }
  const input = createElement(FieldView, {
    ...props,
    // The server sends each kind of field with the properties that its view reads.
    field: { ...field, value: text } as never,
    onChange: (value = '', interacted) => {
      if (typeof value === 'string') {
        onText(value, interacted);
      }
    },
  });
  return (
    <View>
      <WithErrorText
        text={errorText}
        variant={TypographyVariant.Body1}
        weight={FontWeight.Medium}
        style={styles.error}
      >
        {input}
      </WithErrorText>
    </View>
  );
}

const styles = StyleSheet.create({
  error: { fontSize: 12, color: tesselPalette.color_red_500, marginBottom: 8 },
});
