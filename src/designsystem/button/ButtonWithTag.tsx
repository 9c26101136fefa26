/*
 * Draws a default button with a tag across its top edge. The tag is first laid out level with the
 * top of the column, and its measured height then sets how far it is lifted.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { TesselRichTextView } from '../text/TesselRichTextView';
import { TypographyVariant } from '../tokens/TypographyVariant';
import type { ButtonProps } from './ButtonProps';
import { DefaultButton } from './DefaultButton';

/** Its tag straddles the button's upper edge. */
export function ButtonWithTag({ value, isDisabled, isLoading, onClick }: ButtonProps) {
  // Zero until the first layout. A tag 20 high gives 20 / 2 + 2 = 12, which leaves 8 of it over
  // the button.
  const [rise, setRise] = useState(0);
  return (
    <View style={styles.column}>
      <View
        style={[styles.tag, { transform: [{ translateY: -rise }] }]}
        onLayout={({ nativeEvent }) => setRise(nativeEvent.layout.height / 2 + 2)}
      >
        <TesselRichTextView richTextValue={value.tag} variant={TypographyVariant.Body2} />
      </View>
      <DefaultButton
        value={value}
        isDisabled={isDisabled}
        isLoading={isLoading}
        onClick={onClick}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  column: { flexDirection: 'column', alignItems: 'center' },
  tag: { position: 'absolute', top: 0, zIndex: 1 },
});
