/*
 * Stacks an optional icon, title and description in a centred column and leaves the buttons below
 * to `ButtonListWidget`. That widget receives the whole dialog data and picks `buttonList` and
 * `style` from it. The style therefore affects a row of buttons but not the message, and a dialog
 * with one button doesn't use it at all.
 */
import { StyleSheet, View } from 'react-native';
import { TesselImageComponent } from '@/designsystem/image/ImageComponent';
import { TextView } from '@/designsystem/text/TextView';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import { FontWeight, TypographyVariant } from '@/designsystem/tokens/typography';
import type { DialogData, WidgetProps } from '@/network/wire/widget';
import { ButtonListWidget } from './ButtonListWidget';

const { normalizeHorizontal, normalizeVertical } = tesselDimension;
/**
 * One value serves as width and height, which keeps the icon's box square. It is calculated once,
 * when the module loads, so it doesn't follow a later change of the window's size.
 */
const ICON_SIZE = normalizeHorizontal(120);

/** A centred message with buttons below it. */
export function DialogWidget({ widgetData }: WidgetProps<DialogData>) {
  const { icon, title, description } = widgetData;
  return (
    <>
      <View style={styles.column}>
        {icon ? <TesselImageComponent value={icon} width={ICON_SIZE} height={ICON_SIZE} /> : null}
        <View style={styles.message}>
          {title ? (
            <TextView
              variant={TypographyVariant.Heading5}
              weight={FontWeight.Semi}
              style={styles.title}
            >
              {title.text}
            </TextView>
          ) : null}
          {description ? (
            <TextView variant={TypographyVariant.Body1} style={styles.description}>
              {description.text}
            </TextView>
          ) : null}
        </View>
      </View>
      <ButtonListWidget widgetData={widgetData} />
    </>
  );
}

/**
 * Gaps only appear between children, so a dialog without an icon has no empty 32 above its
 * message, and a title without a description has no 8 below it. The title's font size and line
 * height go through the same function, so that they are scaled together.
 */
const styles = StyleSheet.create({
  column: { alignItems: 'center', justifyContent: 'center', gap: normalizeVertical(32) },
  message: { gap: normalizeVertical(8) },
  title: {
    fontSize: normalizeHorizontal(24),
    lineHeight: normalizeHorizontal(32),
    color: tesselPalette.color_gray_800,
    textAlign: 'center',
  },
  description: {
    fontSize: normalizeHorizontal(16),
    color: tesselPalette.color_gray_500,
    textAlign: 'center',
  },
});
