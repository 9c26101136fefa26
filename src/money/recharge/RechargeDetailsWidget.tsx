/*
 * Shows the plan's details above a description that starts out shortened. Pressing the button at
 * the end of the short text sets the only state, which swaps it for the full text followed by the
 * benefits. The benefits come from the server as generic cards, so ValueMapper draws them after
 * their icons are given round corners.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useStyles } from '@/designsystem/styles/useStyles';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import { tesselTypoGraphy } from '@/designsystem/tokens/typography';
import type { PrimitiveCard } from '@/network/wire/card';
import type { RechargeDetailsWidgetData } from '@/network/wire/recharge';
import type { ImageValue } from '@/network/wire/value';
import type { WidgetProps } from '@/network/wire/widget';
import { listOf, textOf } from '@/platform/json';
import { ValueMapper } from '@/serverPages/cards/ValueMapper';
import { PlanDetailsRow } from './PlanCard';

/** How much of the description is shown until the user asks for all of it. */
const FIRST_CHARACTERS = 90;

/** Shows a plan that the user has bought, on an ordinary page. */
export function RechargeDetailsWidget({ widgetData }: WidgetProps<RechargeDetailsWidgetData>) {
  const { rechargeHeader, description, benefits } = widgetData;
  // Nothing sets this back to false, so the description stays open for as long as the widget is
  // mounted.
  const [isExpanded, setExpanded] = useState(false);
  const { formatTextStylesForUI } = useStyles();
  const text = textOf(description?.text);
  const more = textOf(description?.showMoreButton?.title);
  // Later entries win in a style array, so a style sent with the description overrides the local
  // one.
  const textStyle = [styles.text, formatTextStylesForUI(description?.style)];
  return (
    <View>
      <View style={styles.header}>
        <PlanDetailsRow rechargeDetails={rechargeHeader} />
      </View>
      {isExpanded ? (
        <>
          <Text allowFontScaling={false} style={textStyle}>
            {text}
          </Text>
          <View style={styles.benefits}>
            {listOf(benefits?.renderableComponents).map(({ value }, index) =>
              value ? <View key={index}>{ValueMapper(withRoundIcon(value))}</View> : null,
            )}
          </View>
        </>
      ) : (
        <Text allowFontScaling={false} style={textStyle}>
          {text.slice(0, FIRST_CHARACTERS)}
          <Text style={styles.ellipsis}>...</Text>
          {more ? (
            <Text role="button" style={styles.more} onPress={() => setExpanded(true)}>
              {more}
            </Text>
          ) : null}
        </Text>
      )}
    </View>
  );
}

/**
 * Returns a copy with changed icon corners, and copies each level on the way down, because the
 * value belongs to the widget data and must not change during a render. Values without an icon are
 * returned as they are.
 */
function withRoundIcon(value: PrimitiveCard | ImageValue): PrimitiveCard | ImageValue {
  // The typeof check comes first because the in operator throws on a plain string or number. The
  // radius comes after the spread style, so 8 replaces a radius sent by the server.
  return typeof value === 'object' && 'icon' in value && value.icon
    ? { ...value, icon: { ...value.icon, style: { ...value.icon.style, borderRadius: 8 } } }
    : value;
}

const { normalizeHorizontal, normalizeVertical } = tesselDimension;
/**
 * Only the family and weight are taken, so that the button inherits its font size from the
 * description in which it is nested.
 */
const { fontFamily, fontWeight } = tesselTypoGraphy.body1.bold;

const styles = StyleSheet.create({
  header: { marginRight: normalizeHorizontal(20), marginBottom: normalizeVertical(12) },
  text: { ...tesselTypoGraphy.body2.regular, color: tesselPalette.color_gray_600 },
  // Each card also has a padding above its text, so this margin is only a part of the space.
  benefits: { marginTop: 12 },
  ellipsis: { color: '#333' },
  more: { fontFamily, fontWeight, color: tesselPalette.color_secondary_500 },
});
