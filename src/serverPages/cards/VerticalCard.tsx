import { StyleSheet, View, type ViewStyle } from 'react-native';
import { useStyles } from '@/designsystem/styles/useStyles';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import { FontWeight } from '@/designsystem/tokens/typography';
import type { PrimitiveCard } from '@/network/wire/card';
import type { RenderableComponent, RichTextValue } from '@/network/wire/value';
import { CardLine, SuperTitle } from './CardText';
import type { propsByCardType } from './cardViews';
import { CardIcon, CardLetter, TappableLetter } from './PrimitiveCardView';

type VerticalCardProps = ReturnType<typeof propsByCardType.VERTICAL_GRID_CARD>;

/** A picture or an initial with texts below it. It shows a payee, for example. */
export function VerticalCard(card: VerticalCardProps) {
  const { formatViewStylesForUI } = useStyles();
  const { icon } = card;
  const boxStyle = formatViewStylesForUI(card.style);
  const place = { alignSelf: boxStyle.alignItems ?? 'center' };
  return (
    <View style={[styles.column, boxStyle, { alignItems: alignmentOf(card, boxStyle) }]}>
      {icon ? (
        <CardIcon
          icon={icon}
          iconSize={card.iconSize}
          iconBackgroundColor={card.iconBackgroundColor}
          style={place}
          shimmerProps={
            typeof icon === 'object' && 'shimmerProps' in icon ? icon.shimmerProps : undefined
          }
        />
      ) : null}
      <CardLetter card={card} style={place} />
      <TappableLetter card={card} style={place} />
      <SuperTitle value={card.superTitle} />
      <ElasticLine line={card.title} weight={FontWeight.Medium} />
      <ElasticLine line={card.description} />
    </View>
  );
}

interface ElasticLineProps {
  line?: RenderableComponent<RichTextValue>;
  weight?: FontWeight;
}

function ElasticLine({ line, weight }: ElasticLineProps) {
  return (
    <CardLine line={line} weight={weight} style={line?.value?.noOfLines === 1 && styles.elastic} />
  );
}

/**
 * A text that is limited to one line is stretched to the width of the card. Without this, a longer
 * text would not end in "…".
 */
export function alignmentOf(
  { superTitle, title, description }: PrimitiveCard,
  { alignItems }: ViewStyle,
): ViewStyle['alignItems'] {
  const lines = superTitle?.noOfLines ?? title?.value?.noOfLines ?? description?.value?.noOfLines;
  return lines === 1 ? 'stretch' : alignItems;
}

const styles = StyleSheet.create({
  column: { flexDirection: 'column', paddingVertical: tesselDimension.normalizeVertical(12) },
  elastic: { flexGrow: 1, flexShrink: 1 },
});
