/*
 * Draws each step as a row with an icon on the left and a card on the right, and an optional
 * widget below the steps. The line between the icons isn't one element: each step draws its own
 * piece behind its icon, and the pieces meet at the edges of the rows. The rows must therefore
 * follow each other without a gap.
 */
import { StyleSheet, View, type ViewStyle } from 'react-native';
import { TesselImageComponent } from '@/designsystem/image/ImageComponent';
import { number } from '@/designsystem/styles/styleReaders';
import { useStyles } from '@/designsystem/styles/useStyles';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import type { StepperWidgetV2Data } from '@/network/wire/progress';
import type { ImageValue } from '@/network/wire/value';
import type { WidgetProps } from '@/network/wire/widget';
import { listOf } from '@/platform/json';
import { isIOS } from '@/platform/system/platform';
import { ValueMapper } from '@/serverPages/cards/ValueMapper';
import { WidgetContainer } from '@/serverPages/pages/list/WidgetContainer';

/** Steps with an icon and a card each. A line connects the icons. */
export function StepperWidgetV2({ widgetData, dataId }: WidgetProps<StepperWidgetV2Data>) {
  const { formatViewStylesForUI } = useStyles();
  const { style, subWidget } = widgetData;
  // The index of the last step is taken from this same list, so that the line ends at the last
  // icon that is drawn.
  const steps = listOf(widgetData.steps);
  return (
    <View style={formatViewStylesForUI(style)}>
      {steps.map(({ iconImage, card }, index) => (
        <View key={index} style={styles.step}>
          <View>
            {iconImage ? (
              <TesselImageComponent value={iconImage} resizeMode="contain" style={styles.icon} />
            ) : null}
            <View style={lineOfStep(iconImage, index === 0, index === steps.length - 1)} />
          </View>
          {card?.value ? (
            <View style={styles.card}>{ValueMapper(card.value, dataId, card.action)}</View>
          ) : null}
        </View>
      ))}
      {subWidget ? (
        <View style={styles.below}>
          <WidgetContainer widget={subWidget} dataId={dataId} />
        </View>
      ) : null}
    </View>
  );
}

/** The space above each icon. */
const TOP = 16;

/** A step's part of the line, which goes from the centre of the first icon to that of the last. */
export function lineOfStep(
  icon: ImageValue | undefined,
  isFirst: boolean,
  isLast: boolean,
): ViewStyle {
  // A width that is missing or 0 puts the line at a fixed 11 from the left.
  const width = number(icon?.width);
  // The icon's top margin counts too: an icon with a height of 24 has its centre at 16 + 12 = 28.
  // Without a height, the centre is the icon's top edge.
  const centre = TOP + (number(icon?.height) ?? 0) / 2;
  // A step in the middle has a line from top to bottom, so it grows with the card. For an icon
  // that is 24 wide, the line is at 11.5 on iOS and at 12 elsewhere.
  return {
    position: 'absolute',
    zIndex: -1,
    left: width ? width / 2 - (isIOS ? 0.5 : 0) : 11,
    top: isFirst ? centre : 0,
    bottom: 0,
    height: isLast ? centre : 'auto',
    borderLeftWidth: 1,
    borderColor: tesselPalette.color_gray_300,
    borderStyle: isIOS ? 'solid' : 'dashed',
  };
}

/**
 * A row stretches its children by default. This makes the icon's column as tall as the card, and
 * the line depends on it to reach the next step.
 */
const styles = StyleSheet.create({
  step: { flexDirection: 'row' },
  icon: { marginTop: TOP, overflow: 'hidden' },
  card: { flex: 1, marginLeft: tesselDimension.normalizeHorizontal(6) },
  below: { flex: 1, alignItems: 'center', justifyContent: 'center' },
});
