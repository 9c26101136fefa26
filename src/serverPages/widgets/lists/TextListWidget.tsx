/*
 * Draws each text as a row with a small dot before it, and below the rows a button if the server
 * sent one with a value. The button has its own component, which holds the action handler and
 * passes each tap through `useSingleTap`.
 */
import { StyleSheet, View } from 'react-native';
import { TesselButton } from '@/designsystem/button/TesselButton';
import { TextView } from '@/designsystem/text/TextView';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { FontWeight, TypographyVariant } from '@/designsystem/tokens/typography';
import type { TextListWidgetData } from '@/network/wire/list';
import type { ButtonValue, RenderableComponent } from '@/network/wire/value';
import type { WidgetProps } from '@/network/wire/widget';
import { listOf } from '@/platform/json';
import { useActionHandler } from '@/serverPages/actions/useActionHandler';
import { useSingleTap } from '@/serverPages/actions/useTapAction';

/** A list of texts with bullet points. */
export function TextListWidget({ widgetData }: WidgetProps<TextListWidgetData>) {
  const { textListComponent, button } = widgetData;
  return (
    <View style={styles.list}>
      <View role="list" style={styles.list}>
        {listOf(textListComponent?.value?.textList).map((text, index) => (
          <View key={index} role="listitem" style={styles.row}>
            <View style={styles.dot} />
            <TextView
              variant={TypographyVariant.Body2}
              weight={FontWeight.Regular}
              style={styles.text}
            >
              {text}
            </TextView>
          </View>
        ))}
      </View>
      {button?.value ? <ListButton {...button} /> : null}
    </View>
  );
}

/**
 * Separate from the widget, so that its hooks run only when there is a button. A hook can't be
 * called conditionally in the widget itself.
 */
function ListButton({ value, action }: RenderableComponent<ButtonValue>) {
  const actionHandler = useActionHandler();
  const tap = useSingleTap(actionHandler);
  return <TesselButton value={value} onClick={() => tap(action)} />;
}

/**
 * The top margin of the dot depends on the line height of the text. Half of 20 is 10, and a dot 3
 * high below a margin of 8 has its middle at 9.5. Change them together.
 */
const styles = StyleSheet.create({
  list: { gap: 16 },
  row: { flexDirection: 'row', marginLeft: 10 },
  dot: {
    width: 3,
    height: 3,
    // This puts the dot in the middle of the first line.
    marginTop: 8,
    marginRight: 10,
    borderRadius: 1,
    backgroundColor: tesselPalette.black,
  },
  text: {
    flexShrink: 1,
    // Without this, a long word would stick out in browsers.
    minWidth: 0,
    fontSize: 16,
    lineHeight: 20,
    fontFamily: 'AnekLatin-Regular',
    color: tesselPalette.color_gray_500,
  },
});
