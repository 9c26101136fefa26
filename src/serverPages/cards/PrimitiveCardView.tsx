import type { PropsWithChildren } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { ImageComponentResolve } from '@/designsystem/image/ImageComponentResolve';
import { Picture } from '@/designsystem/image/Picture';
import { registerStyle } from '@/designsystem/styles/registerStyle';
import { lowerCaseText, number, text } from '@/designsystem/styles/styleReaders';
import { useStyles } from '@/designsystem/styles/useStyles';
import { tesselColors } from '@/designsystem/tokens/colors';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import { FontWeight, TypographyVariant } from '@/designsystem/tokens/typography';
import { OrientationType, type PrimitiveCard } from '@/network/wire/card';
import type { ShimmerProps } from '@/network/wire/style';
import type { ImageValue } from '@/network/wire/value';
import { textOf } from '@/platform/json';
import { ActionArea } from './ActionArea';
import { avatarBox, AvatarComponentResolver, avatarLetter, AvatarView } from './AvatarView';
import { CardBody } from './CardBody';
import { CardTag } from './CardTag';
import { CardDescription, CardLine, SuperTitle } from './CardText';

interface PrimitiveCardProps extends Omit<PrimitiveCard, 'type' | 'cardType' | 'viewType'> {
  /** Set by an enclosing card. It takes precedence over `alignItems` in `style`. */
  alignItems?: string;
  /** The data id of the slot or list that holds the card. A new id ends the loader in the card. */
  dataId?: string;
}

/** The base of most cards. It draws the pictures, texts, rows and tag that the card has. */
export function PrimitiveCardView(card: PrimitiveCardProps) {
  const { title, description, orientation, dataId } = card;
  const isRow = !orientation || orientation === OrientationType.LANDSCAPE;
  const align = alignOf(card);
  const column = description?.value?.noOfLines ? styles.stretched : { alignItems: align };
  return (
    <CardBox picture={card.backgroundImage?.source} style={useBoxStyle(card, isRow, column)}>
      <View style={isRow ? [styles.row, { alignItems: align }] : column}>
        <Pictures card={card} isRow={isRow} />
        <View style={isRow ? styles.filling : column}>
          <SuperTitle value={card.superTitle} />
          <CardLine
            line={title}
            weight={FontWeight.Medium}
            shimmerProps={titlePlaceholder}
            areaStyle={styles.title}
          />
          <CardDescription description={description} dataId={dataId} />
          <CardBody rows={card.body} />
        </View>
      </View>
      <CardTag value={card.tagValue} isRow={isRow} alignItems={align} />
    </CardBox>
  );
}

/** The icon, the initial and the tappable initial of a card. Most cards have only one of them. */
function Pictures({ card, isRow }: { card: PrimitiveCardProps; isRow: boolean }) {
  const { icon, iconSize } = card;
  const apart = isRow && styles.apart;
  return (
    <>
      {icon ? (
        <CardIcon
          icon={icon}
          iconSize={iconSize}
          iconBackgroundColor={card.iconBackgroundColor}
          style={apart}
        />
      ) : null}
      <CardLetter card={card} image={card.avatar?.image} style={apart} />
      <TappableLetter card={card} style={apart} />
    </>
  );
}

interface CardLetterProps {
  card: Pick<PrimitiveCard, 'avatar' | 'title' | 'icon' | 'iconSize'>;
  image?: ImageValue;
  style?: StyleProp<ViewStyle>;
}

/** An avatar with the initial of its name. If it has no name, the card's title is used. */
export function CardLetter({ card, image, style }: CardLetterProps) {
  const { avatar, icon, iconSize } = card;
  const name = avatar && (avatar.charToShow || card.title?.value?.text);
  return name ? (
    <AvatarView
      name={name}
      typographyVariant={TypographyVariant.Body1}
      avatarTextStyle={avatarLetter(iconSize)}
      containerStyle={[avatarBox(icon?.containerViewType, iconSize), style]}
      image={image}
    />
  ) : null;
}

interface TappableLetterProps {
  card: Pick<PrimitiveCard, 'renderableAvatar' | 'iconSize'>;
  style?: StyleProp<ViewStyle>;
}

export function TappableLetter({ card, style }: TappableLetterProps) {
  const { value, action } = card.renderableAvatar ?? {};
  return value?.charToShow ? (
    <ActionArea action={action} label={textOf(value.charToShow)} style={style}>
      <AvatarComponentResolver value={value} iconSize={card.iconSize} />
    </ActionArea>
  ) : null;
}

interface CardIconProps extends Pick<PrimitiveCard, 'iconBackgroundColor' | 'iconSize'> {
  icon: NonNullable<PrimitiveCard['icon']>;
  style?: StyleProp<ViewStyle>;
  /** Override the size and look of the default placeholder. */
  shimmerProps?: ShimmerProps;
}

/** The icon of a card. If it has a size and a background colour, it gets the box of an avatar. */
export function CardIcon({
  icon,
  iconSize,
  iconBackgroundColor,
  style,
  shimmerProps,
}: CardIconProps) {
  const { formatImageStylesForUI } = useStyles();
  return (
    <View
      style={[
        styles.centred,
        style,
        iconSize && iconBackgroundColor ? avatarBox(icon.containerViewType, iconSize) : undefined,
        {
          backgroundColor: iconBackgroundColor,
          borderColor: text(icon.style?.borderColor) ?? tesselColors.transparent,
        },
      ]}
    >
      <ImageComponentResolve
        value={icon}
        style={formatImageStylesForUI(icon.style)}
        shimmerWidth={iconPlaceholder}
        shimmerHeight={iconPlaceholder}
        {...shimmerProps}
      />
    </View>
  );
}

interface CardBoxProps extends PropsWithChildren {
  /** The address of the picture behind the content. */
  picture?: string;
  style: StyleProp<ViewStyle>;
}

/** The box of a card, which may have a picture behind its content. */
export function CardBox({ picture, style, children }: CardBoxProps) {
  return (
    <View style={style}>
      {picture ? <Picture source={{ uri: picture }} style={StyleSheet.absoluteFill} /> : null}
      {children}
    </View>
  );
}

function alignOf({ alignItems, style }: PrimitiveCardProps): ViewStyle['alignItems'] {
  const align = lowerCaseText(alignItems) ?? lowerCaseText(style?.alignItems) ?? 'flex-start';
  return align as ViewStyle['alignItems'];
}

function useBoxStyle(card: PrimitiveCardProps, isRow: boolean, column: ViewStyle): ViewStyle {
  const { formatViewStylesForUI } = useStyles();
  const { style, backgroundImage } = card;
  const pictureHeight = number(backgroundImage?.height);
  // This has to be one object and not a list of styles. In a browser, an undefined height in a list
  // would not remove the height from an earlier style.
  return registerStyle<ViewStyle>({
    paddingVertical: normalizeVertical(12),
    ...formatViewStylesForUI(style),
    // Unlike the other sizes, the height is not scaled to the window.
    height: number(style?.height) || undefined,
    ...(isRow ? rowBox : { ...columnBox, ...column }),
    overflow: 'hidden',
    ...(backgroundImage?.source && {
      height: pictureHeight && normalizeVertical(pictureHeight),
    }),
  });
}

const { normalizeHorizontal, normalizeVertical } = tesselDimension;

export const titlePlaceholder = { shimmerStyle: { marginLeft: 30 } };
const iconPlaceholder = normalizeHorizontal(50);

const rowBox: ViewStyle = {
  flexDirection: 'row',
  alignItems: 'center',
  justifyContent: 'space-between',
  flex: 1,
};
const columnBox: ViewStyle = { flexDirection: 'column', justifyContent: 'center', width: '100%' };

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flex: 1 },
  filling: { flex: 1 },
  stretched: { alignItems: 'stretch' },
  title: { overflow: 'hidden' },
  apart: { marginRight: normalizeHorizontal(12) },
  centred: { alignItems: 'center', justifyContent: 'center' },
});
