import { StyleSheet, View } from 'react-native';
import { ImageComponentResolve } from '@/designsystem/image/ImageComponentResolve';
import { number } from '@/designsystem/styles/styleReaders';
import { drawableStyle } from '@/designsystem/styles/toViewStyle';
import { useStyles } from '@/designsystem/styles/useStyles';
import { tesselColors } from '@/designsystem/tokens/colors';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import { FontWeight, TypographyVariant } from '@/designsystem/tokens/typography';
import type { PrimitiveCard } from '@/network/wire/card';
import type { RichTextValue } from '@/network/wire/value';
import { textOf } from '@/platform/json';
import { NextButton } from './CardButtons';
import { CardText } from './CardText';
import type { propsByCardType, propsByViewType } from './cardViews';
import { PassiveLine, PassiveText, PlainTag } from './PlainParts';
import { CardBox } from './PrimitiveCardView';

type ScalableTitleProps = ReturnType<typeof propsByCardType.SCALABLE_TITLE>;
type NoticeProps = ReturnType<typeof propsByCardType.ANNOUNCEMENT>;
type TitleTagProps = ReturnType<typeof propsByViewType.TITLE_TAG_VALUE>;

/** A heading that is set smaller when it is long, with a line below it. */
export function ScalableTitle({ title, description, backgroundImage, style }: ScalableTitleProps) {
  if (!title?.value?.text) {
    return null;
  }
  const picture = backgroundImage?.source;
  return (
    <CardBox
      picture={picture}
      style={[
        styles.roomy,
        drawableStyle(style),
        // Long texts make it higher than its picture asks for.
        picture ? { height: 'auto', minHeight: number(backgroundImage.height) } : undefined,
      ]}
    >
      <CardText
        value={fittedTitle(title.value)}
        variant={TypographyVariant.Body1}
        icon={title.value.icon}
      />
      {description?.value ? (
        <CardText
          value={description.value}
          variant={TypographyVariant.Body1}
          icon={description.value.icon}
        />
      ) : null}
    </CardBox>
  );
}

/** The longest text that keeps its size, in UTF-16 units. */
const SHORT_TITLE = 7;
/** No title becomes smaller than that. */
const SMALLEST_TITLE = 10;

export function fittedTitle(value: RichTextValue): RichTextValue {
  const fontSize = number(value.style?.fontSize);
  if (!fontSize || fontSize <= SMALLEST_TITLE || textOf(value.text).length <= SHORT_TITLE) {
    return value;
  }
  const smaller = Math.max(fontSize - 10, SMALLEST_TITLE);
  return { ...value, style: { ...value.style, fontSize: smaller } };
}

/** Something new, with a button that leads there. */
export function AnnouncementCard({ icon, title, description, next, style }: NoticeProps) {
  const { formatViewStylesForUI } = useStyles();
  return (
    <View style={[styles.row, formatViewStylesForUI(style)]}>
      <Icon value={icon} />
      <View style={styles.filling}>
        <PassiveLine value={title?.value} />
        <PassiveLine value={description?.value} />
      </View>
      {next?.value ? (
        <View style={[styles.end, formatViewStylesForUI(next.value.style)]}>
          <NextButton {...next} />
        </View>
      ) : null}
    </View>
  );
}

/** Somebody who has won something. */
export function WinnerListCard({ icon, superTitle, title, tagValue, style }: NoticeProps) {
  const { formatViewStylesForUI } = useStyles();
  return (
    <View style={[styles.clipping, formatViewStylesForUI(style)]}>
      <Icon value={icon} />
      <View style={styles.filling}>
        {superTitle ? (
          <PassiveText
            value={{ ...superTitle, noOfLines: superTitle.noOfLines ?? 2 }}
            variant={TypographyVariant.Heading5}
            weight={FontWeight.Bold}
          />
        ) : null}
        <View style={styles.filling}>
          <PassiveLine value={title?.value} />
        </View>
      </View>
      <PlainTag
        value={tagValue}
        containerStyle={{ maxWidth: '100%' }}
        style={{ borderRadius: 0, flex: tagValue?.actionButton ? undefined : 1 }}
      />
    </View>
  );
}

/** Texts with a tag beside the uppermost, and a button at their end. */
export function TitleTagCard({ icon, superTitle, tagValue, next, ...card }: TitleTagProps) {
  const { formatViewStylesForUI } = useStyles();
  return (
    <View style={[styles.row, styles.inMiddle, styles.roomy, formatViewStylesForUI(card.style)]}>
      <Icon value={icon} />
      <View style={[styles.filling, styles.texts]}>
        <View style={[styles.row, styles.wrapping, styles.inMiddle, !next && styles.spread]}>
          <PassiveLine value={superTitle} />
          <PlainTag
            value={tagValue}
            textColor={tesselColors.gray[800]}
            backgroundColor={tesselColors.transparent}
            style={tagValue?.style}
            containerStyle={{ maxWidth: '100%', ...tagValue?.containerStyle }}
            textStyle={tagValue?.textStyle}
          />
        </View>
        <PassiveLine value={card.title?.value} />
        <PassiveLine value={card.description?.value} />
      </View>
      {next?.value ? (
        <View style={styles.end}>
          <NextButton {...next} />
        </View>
      ) : null}
    </View>
  );
}

/** Its style counts as sent. */
function Icon({ value }: { value: PrimitiveCard['icon'] }) {
  return value ? (
    <View>
      <ImageComponentResolve value={value} style={drawableStyle(value.style)} />
    </View>
  ) : null;
}

const styles = StyleSheet.create({
  roomy: { paddingVertical: 12 },
  row: { flexDirection: 'row' },
  // A tag that finds no room beside the text goes below it.
  wrapping: { flexWrap: 'wrap' },
  inMiddle: { alignItems: 'center' },
  spread: { justifyContent: 'space-between' },
  clipping: { overflow: 'hidden' },
  filling: { flex: 1 },
  // A long one leaves room for the texts.
  end: { maxWidth: '50%' },
  texts: { marginLeft: tesselDimension.normalizeHorizontal(12) },
});
