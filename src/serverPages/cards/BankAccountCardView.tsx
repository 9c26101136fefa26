import { Pressable, StyleSheet, View } from 'react-native';
import { TesselImageComponent } from '@/designsystem/image/ImageComponent';
import { useStyles } from '@/designsystem/styles/useStyles';
import { tesselColors } from '@/designsystem/tokens/colors';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import { FontWeight, TypographyVariant } from '@/designsystem/tokens/typography';
import type { CardBodyRow } from '@/network/wire/card';
import type { RichTextValue } from '@/network/wire/value';
import { listOf } from '@/platform/json';
import { windowWidth } from '@/platform/system/windowSize';
import { ActionLoader, useActionLoader } from './ActionLoader';
import { NextButton } from './CardButtons';
import { CardLine, CardText } from './CardText';
import type { propsByViewType } from './cardViews';
import { PlainTag } from './PlainParts';
import { CardIcon, titlePlaceholder } from './PrimitiveCardView';

type Props = ReturnType<typeof propsByViewType.BANK_ACCOUNT_CARD>;

/** A bank account. While the action of its link runs, a loader replaces the link and the rows. */
export function BankAccountCardView({ description, title, icon, next, ...card }: Props) {
  const { formatViewStylesForUI } = useStyles();
  const { value, action } = description ?? {};
  const { isLoading, run } = useActionLoader(action);
  return (
    <View style={[styles.card, formatViewStylesForUI(card.style, false)]}>
      <View>
        <View style={[styles.row, styles.atTop]}>
          {icon ? (
            <CardIcon
              icon={icon}
              iconSize={card.iconSize}
              iconBackgroundColor={card.iconBackgroundColor}
              style={{ width: icon.width, height: icon.height }}
            />
          ) : null}
          {next?.value ? <NextButton {...next} hasWhiteLoader /> : null}
        </View>
        {card.superTitle ? (
          <CardText
            value={card.superTitle}
            variant={TypographyVariant.Heading5}
            weight={FontWeight.Bold}
          />
        ) : null}
      </View>
      <View style={styles.row}>
        <View style={styles.texts}>
          <CardLine
            line={title}
            weight={FontWeight.Medium}
            shimmerProps={titlePlaceholder}
            normalize={false}
          />
          {isLoading ? (
            <ActionLoader isWhite />
          ) : (
            <>
              {value ? (
                <Pressable
                  role={action ? 'button' : undefined}
                  disabled={!action}
                  hitSlop={5}
                  onPress={run}
                >
                  <CardText
                    value={value}
                    variant={TypographyVariant.Body1}
                    icon={value.icon}
                    normalize={false}
                  />
                </Pressable>
              ) : null}
              <AccountRows rows={card.body} look={value} />
            </>
          )}
        </View>
        <PlainTag
          value={card.tagValue}
          textColor={card.tagValue?.textColor || tesselColors.secondary_shades[500]}
          backgroundColor={card.tagValue?.backgroundColor || tesselColors.secondary_shades[50]}
        />
      </View>
    </View>
  );
}

/** The rows have the style and the icon of the link above them. */
function AccountRows({ rows, look }: { rows?: readonly CardBodyRow[]; look?: RichTextValue }) {
  return listOf(rows).map(({ image, title }, index) => (
    <View key={index} style={styles.bodyRow}>
      {image ? <TesselImageComponent value={image} /> : null}
      {title ? (
        <View style={styles.texts}>
          <CardText
            value={{ ...title, style: look?.style }}
            variant={TypographyVariant.Body2}
            icon={look?.icon}
            normalize={false}
          />
        </View>
      ) : null}
    </View>
  ));
}

const { normalizeHorizontal, normalizeVertical } = tesselDimension;

const styles = StyleSheet.create({
  card: {
    width: windowWidth * 0.7,
    padding: 16,
    borderRadius: 12,
    justifyContent: 'space-between',
  },
  row: { flexDirection: 'row', justifyContent: 'space-between' },
  atTop: { alignItems: 'flex-start' },
  texts: { flex: 1 },
  bodyRow: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    gap: normalizeHorizontal(4),
    marginRight: normalizeHorizontal(4),
    marginBottom: normalizeVertical(2),
  },
});
