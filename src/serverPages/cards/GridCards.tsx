/*
 * Draws a small tile and two larger cards for grids. The larger cards share `Heading` and
 * `EndButton` but arrange them differently, and each draws its tag in its own way. Their texts go
 * through `PassiveText`, so buttons inside those texts do nothing. The tile uses `CardText`
 * instead, which does run them.
 */
import { StyleSheet, View } from 'react-native';
import { Circle, Svg, type SvgProps } from 'react-native-svg';
import { TesselImageComponent } from '@/designsystem/image/ImageComponent';
import { useStyles } from '@/designsystem/styles/useStyles';
import { TesselTextView } from '@/designsystem/text/TextView';
import { tesselColors } from '@/designsystem/tokens/colors';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import { FontWeight, TypographyVariant } from '@/designsystem/tokens/typography';
import type { PrimitiveCard } from '@/network/wire/card';
import type { RichTextValue, TagValue } from '@/network/wire/value';
import { listOf } from '@/platform/json';
import { NextButton } from './CardButtons';
import { CardText } from './CardText';
import type { propsByCardType, propsByViewType } from './cardViews';
import { PassiveLine, PassiveText, PlainTag } from './PlainParts';
import { CardIcon } from './PrimitiveCardView';

/**
 * The props are whatever the matching function in `cardViews` returns, so a change there shows up
 * here as a type error. The import is type-only and loads nothing at run time.
 */
type GridMiniCardProps = ReturnType<typeof propsByViewType.GRID_MINI_CARD>;
type WholeCardProps = ReturnType<typeof propsByCardType.VERTICAL_GRID_CARD_V2>;

/** A white tile with a line of text and a picture at its end. */
export function GridMiniCard({ title, icon, style }: GridMiniCardProps) {
  const { formatViewStylesForUI } = useStyles();
  // The title is required. An icon without one draws no tile.
  return title?.value ? (
    <View style={[styles.tile, formatViewStylesForUI(style)]}>
      <View style={styles.elastic}>
        <CardText value={title.value} variant={TypographyVariant.Body1} />
      </View>
      {icon ? <CardIcon icon={icon} style={styles.tileIcon} /> : null}
    </View>
  ) : null;
}

/** A heading, texts beside a button below it, and a tag on the card's upper edge. */
export function VerticalCardV2({ title, description, next, ...card }: WholeCardProps) {
  const { formatViewStylesForUI } = useStyles();
  return (
    <View style={[styles.spread, formatViewStylesForUI(card.style)]}>
      <PlainTag value={card.tagValue} numberOfLines={1} {...badge} />
      <Heading {...card} />
      <View style={styles.ends}>
        <View style={styles.shrinking}>
          <PassiveLine value={title?.value} />
          <PassiveLine value={description?.value} weight={FontWeight.Regular} />
        </View>
        <EndButton next={next} />
      </View>
    </View>
  );
}

/**
 * `PlainTag` spreads these fields over those of the server's tag, so they win. `actionButton` must
 * be listed as undefined: without the key, the server's button would remain. The absolute position
 * takes the tag out of the layout, 12 above the card's top edge, so it doesn't push the heading
 * down. Its `maxWidth` comes after the one `CardTag` sets for rows and replaces it.
 */
const badge: TagValue = {
  containerStyle: { position: 'absolute', top: -12, left: 10, maxWidth: '90%' },
  style: { paddingTop: 2, paddingBottom: 2 },
  actionButton: undefined,
};

/** A heading beside a button. Below them are pairs of texts beside a tag. */
export function HorizontalActionCard({ body, next, tagValue, ...card }: WholeCardProps) {
  const { formatViewStylesForUI } = useStyles();
  // Each of the two lines pushes its parts to opposite edges. The tag is part of the second line
  // here, so it takes up space, unlike the badge of `VerticalCardV2`.
  return (
    <View style={[styles.spread, formatViewStylesForUI(card.style)]}>
      <View style={[styles.ends, styles.inMiddle]}>
        <Heading {...card} />
        <EndButton next={next} />
      </View>
      <View style={[styles.ends, styles.inMiddle]}>
        <View style={[styles.row, styles.shrinking]}>
          {listOf(body).map(({ title, subTitle }, index) => (
            <View key={index} style={styles.pair}>
              <BoldText value={title} variant={TypographyVariant.Heading5} />
              <BoldText value={subTitle} variant={TypographyVariant.Body2} />
            </View>
          ))}
        </View>
        <DottedTag value={tagValue} />
      </View>
    </View>
  );
}

function Heading({ icon, superTitle }: Pick<PrimitiveCard, 'icon' | 'superTitle'>) {
  return (
    <View style={[styles.row, styles.shrinking]}>
      {icon ? <CardIcon icon={icon} /> : null}
      <BoldText value={superTitle} variant={TypographyVariant.Heading5} />
    </View>
  );
}

/**
 * Views don't shrink by default in React Native. With `shrinking`, a long text gives way to its
 * neighbours in the row instead of pushing them out.
 */
function BoldText({ value, variant }: { value?: RichTextValue; variant: TypographyVariant }) {
  return value ? (
    <PassiveText
      value={value}
      variant={variant}
      weight={FontWeight.Bold}
      style={styles.shrinking}
    />
  ) : null;
}

/**
 * The wrapper's `alignSelf` takes precedence over the alignment of the row around it, so the
 * button sits at the bottom even in a row that centres its items.
 */
function EndButton({ next }: Pick<WholeCardProps, 'next'>) {
  return next?.value ? (
    <View style={styles.atEnd}>
      <NextButton {...next} />
    </View>
  ) : null;
}

/**
 * Takes only the text, picture and colours from the tag. Its container, box and text styles have
 * no effect here, though the picture keeps its own style.
 */
function DottedTag({ value }: { value?: TagValue }) {
  const { formatImageStylesForUI } = useStyles();
  if (!value?.text && !value?.image) {
    return null;
  }
  const { text, image } = value;
  // The dot and the text share this colour. `||` makes an empty string fall back to the default as
  // well, which `??` would not.
  const color = value.textColor || tesselColors.gray[500];
  const backgroundColor = value.backgroundColor || tesselColors.gray[50];
  return (
    <View style={[styles.tag, { backgroundColor }]}>
      {image ? (
        <TesselImageComponent value={image} style={formatImageStylesForUI(image.style)} />
      ) : null}
      <Dot fill={color} style={styles.dot} />
      <TesselTextView
        variant={TypographyVariant.Subtitle2}
        weight={FontWeight.Semi}
        style={[styles.tagText, { color }]}
        numberOfLines={1}
      >
        {text}
      </TesselTextView>
    </View>
  );
}

/**
 * `fill` is taken out of the props so that it colours the circle and not the surrounding `Svg`.
 * The circle spans 1 to 7 across and 1.5 to 7.5 down, half a unit below the middle. The dot is
 * decoration, so screen readers skip it.
 */
function Dot({ fill, ...look }: SvgProps) {
  return (
    <Svg aria-hidden width={8} height={8} fill="none" {...look}>
      <Circle cx={4} cy={4.5} r={3} fill={fill} />
    </Svg>
  );
}

const { normalizeHorizontal, normalizeVertical } = tesselDimension;

const styles = StyleSheet.create({
  tile: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    marginTop: 2,
    paddingVertical: 15,
    paddingHorizontal: 10,
    borderRadius: 8,
    backgroundColor: tesselColors.white,
  },
  tileIcon: { marginLeft: 4 },
  elastic: { flexGrow: 1, flexShrink: 1 },
  spread: { justifyContent: 'space-between' },
  row: { flexDirection: 'row' },
  ends: { flexDirection: 'row', justifyContent: 'space-between' },
  inMiddle: { alignItems: 'center' },
  shrinking: { flexShrink: 1 },
  // A long button must leave room for the texts.
  atEnd: { alignSelf: 'flex-end', maxWidth: '50%' },
  pair: { flexShrink: 1, marginRight: 20 },
  tag: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    flexShrink: 1,
    height: normalizeVertical(24),
    paddingHorizontal: normalizeHorizontal(8),
    borderRadius: normalizeHorizontal(4),
  },
  dot: { flexShrink: 0, marginRight: 4 },
  tagText: {
    flexShrink: 1,
    fontSize: normalizeHorizontal(12),
    lineHeight: normalizeVertical(14),
  },
});
