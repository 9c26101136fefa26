/*
 * Draws a label from a server record, and next to it a button with a tooltip. Either part can be
 * absent, and then the other one stands alone.
 */
import { StyleSheet, View } from 'react-native';
import type { TagValue } from '@/network/wire/TagValue';
import { TesselButton } from '../button/TesselButton';
import { useStyles } from '../styles/useStyles';
import { TextView } from '../text/TextView';
import { FontWeight } from '../tokens/FontWeight';
import { tesselPalette } from '../tokens/tesselPalette';
import { TypographyVariant } from '../tokens/TypographyVariant';

/** Says why an option is special or can't be chosen; its button tells more. */
export function OptionTag({ value }: { value: TagValue }) {
  const { formatTextStylesForUI, formatViewStylesForUI } = useStyles();
  // Colours apply in order: the greys of `styles.text`, then the record's `textColor` and
  // `backgroundColor`, then its `textStyle`, which therefore wins over both.
  const { text, textColor, backgroundColor, textStyle, containerStyle } = value;
  // The button depends on `tooltipText` alone, so an `actionButton` without a tooltip isn't drawn.
  return (
    <View style={[styles.row, formatViewStylesForUI(containerStyle)]}>
      {text ? (
        <TextView
          variant={TypographyVariant.Caption}
          weight={FontWeight.Medium}
          style={[
            styles.text,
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

/**
 * `overflow` matters on the text: without it, iOS doesn't clip the background to the rounded
 * corners.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  text: {
    paddingHorizontal: 8,
    paddingVertical: 4,
    borderRadius: 4,
    overflow: 'hidden',
    color: tesselPalette.color_gray_500,
    backgroundColor: tesselPalette.color_gray_50,
  },
});
