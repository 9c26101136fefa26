/*
 * Stacks an optional label, a bordered row that holds the caller's children, and an optional line
 * of text below. It keeps no state, so the caller owns the input's value and decides when the
 * frame shows an error.
 */
import type { PropsWithChildren } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { TextView } from '@/designsystem/text/TextView';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { TypographyVariant } from '@/designsystem/tokens/typography';

interface Props extends PropsWithChildren {
  label?: string;
  labelVariant: TypographyVariant;
  subText?: string;
  /**
   * Changes only the border color. Unlike in `InputTextField`, `subText` stays visible during an
   * error.
   */
  isErrored?: boolean;
  /**
   * Applied last, so a `borderColor` given here would also hide the error color.
   */
  boxStyle?: StyleProp<ViewStyle>;
}

/** A label above a box with an input and a fixed text beside it. */
export function InputFrame({ label, labelVariant, subText, isErrored, boxStyle, children }: Props) {
  return (
    <View style={styles.frame}>
      {label ? <TextView variant={labelVariant}>{label}</TextView> : null}
      <View style={[styles.box, isErrored && styles.erroredBox, boxStyle]}>{children}</View>
      {subText ? (
        <TextView variant={TypographyVariant.Caption} style={styles.subText}>
          {subText}
        </TextView>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { gap: 8 },
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 50,
    overflow: 'hidden',
    borderWidth: 1,
    borderRadius: 8,
    borderColor: tesselPalette.color_gray_300,
  },
  erroredBox: { borderColor: tesselPalette.color_error_300 },
  subText: { color: tesselPalette.color_gray_500 },
});
