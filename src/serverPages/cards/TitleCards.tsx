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

/** A heading with a line of text below it. A long heading gets a smaller font. */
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
        // The card is as high as its picture, or higher if its texts are long.
        picture ? { height: 'auto', minHeight: number(backgroundImage.height) } : undefined,
      ]}
    >
      <CardText
        value={shrinkLongTitle(title.value)}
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

/** Titles of up to this many UTF-16 units keep their font size. */
const SHORT_TITLE = 7;
/** Titles are not shrunk below this font size. */
const SMALLEST_FONT = 10;

export function shrinkLongTitle(value: RichTextValue): RichTextValue {
  const fontSize = number(value.style?.fontSize);
  if (!fontSize || fontSize <= SMALLEST_FONT || textOf(value.text).length <= SHORT_TITLE) {
    return value;
  }
  const smaller = Math.max(fontSize - 10, SMALLEST_FONT);
  return { ...value, style: { ...value.style, fontSize: smaller } };
}

/** Announces something new, with a button that opens it. */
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

/** A person who has won something, in a list of winners. */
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

/** Up to three texts with a tag beside the top one, and a button at the end of the card. */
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

/** The sizes in the icon's style are not scaled to the window. */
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
  // If there is no room for the tag beside the text, it moves below the text.
  wrapping: { flexWrap: 'wrap' },
  inMiddle: { alignItems: 'center' },
  spread: { justifyContent: 'space-between' },
  clipping: { overflow: 'hidden' },
  filling: { flex: 1 },
  // A long button must leave room for the texts.
  end: { maxWidth: '50%' },
  texts: { marginLeft: tesselDimension.normalizeHorizontal(12) },
});
