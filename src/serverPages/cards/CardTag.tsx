/*
 * Draws a tag as an outer row that holds a coloured box and, if there is an explanation, a button
 * after it. The box can hold a picture, a plain text and a rich text in that order. Local styles
 * come first in each list and the formatted styles of the value last, so the value can override
 * the layout chosen here.
 */
import { StyleSheet, View, type ViewStyle } from 'react-native';
import { TesselButton } from '@/designsystem/button/TesselButton';
import { TesselImageComponent } from '@/designsystem/image/ImageComponent';
import { useStyles } from '@/designsystem/styles/useStyles';
import { TesselTextView } from '@/designsystem/text/TextView';
import { tesselColors } from '@/designsystem/tokens/colors';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import { FontWeight, TypographyVariant } from '@/designsystem/tokens/typography';
import type { TagValue } from '@/network/wire/value';
import { windowWidth } from '@/platform/system/windowSize';
import { ActiveText } from './CardText';

interface Props {
  value?: TagValue;
  /** The card is laid out in a row. */
  isRow: boolean;
  /**
   * Applies to the outer row and to the box. Both are rows, so it sets the vertical position of
   * their items.
   */
  alignItems: ViewStyle['alignItems'];
  /**
   * Limits the plain text only. The rich text doesn't receive it.
   */
  numberOfLines?: number;
}

/** A short text in a coloured box. It may have a button beside it that shows an explanation. */
export function CardTag({ value, isRow, alignItems, numberOfLines }: Props) {
  const { formatImageStylesForUI, formatTextStylesForUI, formatViewStylesForUI } = useStyles();
  // A button or a tooltip alone doesn't make a tag. The check stands after `useStyles` because
  // hooks must run in the same order on each render, even when nothing is drawn.
  if (!value || !(value.text || value.image || value.richText)) {
    return null;
  }
  // `text` and `richText` are not alternatives: if both are set, both are drawn. The button needs
  // its own value as well as `tooltipText`, and its action isn't passed on.
  const { text, image, richText, tooltipText, actionButton } = value;
  return (
    <View
      style={[
        styles.row,
        isRow && styles.beside,
        { alignItems },
        formatViewStylesForUI(value.containerStyle),
      ]}
    >
      <View
        style={[
          styles.box,
          { alignItems, backgroundColor: value.backgroundColor || tesselColors.gray[50] },
          !isRow && styles.below,
          formatViewStylesForUI(value.style),
        ]}
      >
        {image ? (
          <TesselImageComponent value={image} style={formatImageStylesForUI(image.style)} />
        ) : null}
        {text ? (
          <TesselTextView
            variant={TypographyVariant.Subtitle2}
            numberOfLines={numberOfLines}
            style={[
              styles.text,
              { color: value.textColor || tesselColors.gray[500] },
              formatTextStylesForUI(value.textStyle),
            ]}
          >
            {text}
          </TesselTextView>
        ) : null}
        {richText ? (
          <ActiveText
            richTextValue={richText}
            variant={TypographyVariant.Subtitle1}
            weight={FontWeight.Regular}
          />
        ) : null}
      </View>
      {actionButton?.value && tooltipText ? (
        <View style={styles.button}>
          <TesselButton value={actionButton.value} tooltipText={tooltipText} />
        </View>
      ) : null}
    </View>
  );
}

const { normalizeHorizontal, normalizeVertical } = tesselDimension;

/**
 * `beside` limits the outer row, so the box and the button share that width: at a window width of
 * 390, they get 130 together. If they don't fit on one line, `flexWrap` moves the button below the
 * box.
 */
const styles = StyleSheet.create({
  // `alignContent` makes a single line as high as the row, as it would be without `flexWrap`.
  row: { flexDirection: 'row', flexWrap: 'wrap', alignContent: 'stretch' },
  // A long tag must leave room for the texts.
  beside: { maxWidth: windowWidth / 3 },
  box: {
    flexDirection: 'row',
    flexShrink: 1,
    justifyContent: 'center',
    paddingHorizontal: normalizeHorizontal(8),
    paddingVertical: normalizeVertical(4),
    borderRadius: normalizeHorizontal(4),
  },
  below: { alignSelf: 'center', marginTop: normalizeVertical(4) },
  button: { maxWidth: '100%' },
  text: {
    flexShrink: 1,
    fontSize: normalizeHorizontal(12),
    fontWeight: '500',
    lineHeight: normalizeHorizontal(16),
    textAlign: 'center',
  },
});
