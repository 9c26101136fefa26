/*
 * Draws a card whose body rows each split one server text into a key and a value. `KeyValueCard`
 * picks a layout from the orientation and passes each row to `KeyValueRow`, which gets both halves
 * from `keyAndValue`. The countdown, buttons, footer and status come from the other card files.
 */
import { StyleSheet, View } from 'react-native';
import { TesselImageComponent } from '@/designsystem/image/ImageComponent';
import { useStyles } from '@/designsystem/styles/useStyles';
import { TesselTextView } from '@/designsystem/text/TextView';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import { FontWeight, TypographyVariant } from '@/designsystem/tokens/typography';
import { OrientationType, type CardBodyRow } from '@/network/wire/card';
import type { ServerTextStyle } from '@/network/wire/style';
import type { ButtonValue, RenderableComponent, RichTextValue } from '@/network/wire/value';
import { listOf, textOf } from '@/platform/json';
import { TimerCountdown } from './CardBody';
import { ActionButtons } from './CardButtons';
import { CardLine, SuperTitle } from './CardText';
import type { propsByCardType } from './cardViews';
import { CardIcon, CardLetter, titlePlaceholder } from './PrimitiveCardView';
import { CardFooter, ChoiceButtons } from './RichActionCardView';
import { CardStatus } from './RichCardView';

type Props = ReturnType<typeof propsByCardType.KEY_VALUE_V2>;

/** A card that lists its details as keys and values, with buttons and a link below them. */
export function KeyValueCard(card: Props) {
  const { description, statusText, footerCTA } = card;
  // Any other orientation, or none, puts the icon above the content.
  const isRow = card.orientation === OrientationType.LANDSCAPE;
  // The buttons and the footer stand outside the inner row, so in landscape they run below the
  // icon as well as the content.
  return (
    <View>
      <View style={isRow && styles.row}>
        <View style={isRow && styles.lead}>
          {card.icon ? (
            <CardIcon
              icon={card.icon}
              iconSize={card.iconSize}
              iconBackgroundColor={card.iconBackgroundColor}
            />
          ) : null}
          <CardLetter card={card} style={isRow && styles.apart} />
        </View>
        <View style={isRow ? styles.contentBeside : styles.contentBelow}>
          <View style={styles.head}>
            <View style={isRow ? styles.filling : styles.shrinking}>
              <SuperTitle value={card.superTitle} />
              <CardLine
                line={card.title}
                weight={FontWeight.Medium}
                shimmerProps={titlePlaceholder}
              />
            </View>
            {statusText ? (
              <View style={[styles.status, isRow && styles.statusAtTop]}>
                <CardStatus status={statusText} isRow={isRow} />
              </View>
            ) : null}
          </View>
          <View style={isRow && styles.description}>
            {description?.value?.text ? <CardLine line={description} /> : null}
          </View>
          {listOf(card.body).map((row, index) => (
            <KeyValueRow key={index} {...row} />
          ))}
        </View>
      </View>
      <ActionButtons buttons={card.actionButtons} />
      <ChoiceButtons buttons={card.buttons && listOf(card.buttons).map(inBold)} />
      {footerCTA ? <CardFooter {...footerCTA} style={isRow && styles.footer} /> : null}
    </View>
  );
}

/**
 * Makes a copy, so the card's data stays unchanged. The weight comes after the spread and replaces
 * one from the server. A button without a value stays without one.
 */
function inBold({ value, action }: RenderableComponent<ButtonValue>) {
  return { value: value && { ...value, buttonTextWeight: 'bold' }, action };
}

/**
 * One `title` supplies both texts, and its `noOfLines` limits only the value. Without a title both
 * texts are empty, but the picture and the timer still appear.
 */
function KeyValueRow({ image, title, timer }: CardBodyRow) {
  const { formatTextStylesForUI } = useStyles();
  const { key, value } = keyAndValue(title);
  return (
    <View style={styles.bodyRow}>
      <View style={styles.key}>
        {image ? <TesselImageComponent value={image} /> : null}
        <TesselTextView variant={TypographyVariant.Body2} style={formatTextStylesForUI(key.style)}>
          {key.text}
        </TesselTextView>
      </View>
      <View style={styles.value}>
        <TesselTextView
          variant={TypographyVariant.Body2}
          style={formatTextStylesForUI(value.style)}
          numberOfLines={title?.noOfLines}
        >
          {value.text}
        </TesselTextView>
        {timer ? <TimerCountdown {...timer} /> : null}
      </View>
    </View>
  );
}

interface StyledText {
  text: string;
  style: ServerTextStyle;
}

/** Splits the text of a row. The value begins at the first range that has a style of its own. */
export function keyAndValue(title?: RichTextValue): { key: StyledText; value: StyledText } {
  const text = textOf(title?.text);
  // Only the first range in the list counts, even if a later one starts earlier in the text.
  const [range] = listOf(title?.styles);
  // Without a range the split is at 0: the key is empty and the whole text becomes the value.
  const start = range?.startIndex ?? 0;
  // With the same line height, both texts are level even if their font sizes differ.
  const lineHeight = title?.style?.fontSize;
  // For "Due date: 5 May" with a range from 10, the key is "Due date: " and the value "5 May". A
  // range from 9 gives the same value, because the space before it is trimmed. The key takes the
  // title's style and the value takes only the range's, so the title's colour doesn't carry over.
  // `lineHeight` comes last and replaces one from either style.
  return {
    key: { text: text.slice(0, start), style: { ...title?.style, lineHeight } },
    value: { text: text.slice(start).trim(), style: { ...range, lineHeight } },
  };
}

const { normalizeHorizontal, normalizeVertical } = tesselDimension;

/**
 * `statusAtTop` overrides the centring of `head`, so in landscape the status stays level with the
 * top of a tall title. `value` takes the width that the key leaves free.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', width: '100%', flex: 1 },
  lead: { alignItems: 'center', justifyContent: 'center', alignSelf: 'center' },
  apart: { marginRight: normalizeHorizontal(12) },
  contentBeside: { flex: 1, marginBottom: 10 },
  contentBelow: { marginBottom: 24 },
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  filling: { flex: 1 },
  shrinking: { flexShrink: 1 },
  // A long status must leave room for the title.
  status: { maxWidth: '50%', marginLeft: 12 },
  statusAtTop: { alignSelf: 'flex-start' },
  description: { marginBottom: normalizeVertical(8) },
  bodyRow: { flexDirection: 'row', marginBottom: normalizeVertical(8) },
  // A long key must leave room for the value.
  key: { flexDirection: 'row', alignItems: 'center', maxWidth: '60%' },
  value: { flex: 1, marginLeft: 4 },
  footer: { marginBottom: normalizeVertical(28) },
});
