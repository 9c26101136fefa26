import { StyleSheet, View, type StyleProp, type TextStyle, type ViewStyle } from 'react-native';
import { avatarStyles, avatarTextStyles, getColorByHashing } from '@/designsystem/avatar/avatar';
import { ImageComponent } from '@/designsystem/image/ImageComponent';
import { BadgeBox } from '@/designsystem/image/ImageComponentResolve';
import { drawableStyle } from '@/designsystem/styles/toViewStyle';
import { useStyles } from '@/designsystem/styles/useStyles';
import { TextView } from '@/designsystem/text/TextView';
import { tesselColors } from '@/designsystem/tokens/colors';
import { FontWeight, TypographyVariant } from '@/designsystem/tokens/typography';
import type { AvatarValue, ImageValue } from '@/network/wire/value';
import { ownEntry, textOf } from '@/platform/json';

interface AvatarViewProps {
  /** The avatar shows its initial, and the whole name decides the colours. */
  name?: string;
  typographyVariant?: TypographyVariant;
  /** Ignored. The initial is always semibold. */
  fontWeight?: FontWeight;
  containerStyle?: StyleProp<ViewStyle>;
  avatarTextStyle?: StyleProp<TextStyle>;
  /** A small picture at the bottom of the avatar. */
  image?: ImageValue;
}

/** Represents a person without a picture. The same name has the same colours everywhere. */
export function AvatarView({
  name: givenName,
  typographyVariant,
  containerStyle,
  avatarTextStyle = avatarLetter(),
  image,
}: AvatarViewProps) {
  const name = textOf(givenName);
  const colors = name ? getColorByHashing(name) : undefined;
  // Destructuring takes a whole character, while `name[0]` could be half of an emoji.
  const [letter = ''] = name;
  return (
    <View
      style={[
        styles.box,
        colors && { backgroundColor: colors[500], borderColor: colors[200] },
        containerStyle,
      ]}
    >
      <TextView
        variant={typographyVariant}
        weight={FontWeight.Semi}
        style={[
          styles.letter,
          { color: colors?.[50] ?? tesselColors.white },
          avatarTextStyle,
          { paddingBottom: image?.height ?? 0 },
        ]}
      >
        {letter.toUpperCase()}
      </TextView>
      {image ? <BottomPicture image={image} /> : null}
    </View>
  );
}

function BottomPicture({ image: { style, ...picture } }: { image: ImageValue }) {
  const { formatImageStylesForUI } = useStyles();
  return (
    <View style={[styles.bottom, formatImageStylesForUI(style)]}>
      <ImageComponent value={picture} />
    </View>
  );
}

interface AvatarProps {
  value?: AvatarValue;
  iconSize?: string;
}

/** Draws the avatar that a server record describes, with or without a badge. */
export function AvatarComponentResolver({ value, iconSize }: AvatarProps) {
  return value?.type === 'ContainerAvatarValue' ? (
    <ContainerAvatarComponent value={value} iconSize={iconSize} />
  ) : (
    <LetterAvatar value={value} iconSize={iconSize} />
  );
}

/** An avatar that may have a badge, which is a small picture at its edge. */
export function ContainerAvatarComponent({ value, iconSize }: AvatarProps) {
  if (!value?.charToShow) {
    return null;
  }
  const { childImage, childImagePosition, containerStyle } = value;
  return (
    <View style={styles.container}>
      <LetterAvatar value={value} iconSize={iconSize} style={drawableStyle(containerStyle)} />
      {childImage ? (
        <BadgeBox image={childImage} position={childImagePosition} style={childImage.style}>
          <ImageComponent value={{ ...childImage, style: undefined }} />
        </BadgeBox>
      ) : null}
    </View>
  );
}

function LetterAvatar({ value, iconSize, style }: AvatarProps & { style?: ViewStyle }) {
  return value?.charToShow ? (
    <AvatarView
      name={value.charToShow}
      typographyVariant={TypographyVariant.Body1}
      avatarTextStyle={avatarLetter(iconSize)}
      containerStyle={[iconSize ? avatarBox('SQUARE', iconSize) : undefined, style]}
    />
  ) : null;
}

/** The box of an avatar or icon. For missing or unknown values, it is a CIRCLE of medium size. */
export function avatarBox(shape?: string | null, size?: string | null) {
  const boxes = ownEntry(avatarStyles, shape ?? '') ?? avatarStyles.CIRCLE;
  return ownEntry(boxes, size ?? '') ?? boxes.MEDIUM;
}

export function avatarLetter(size?: string | null) {
  return ownEntry(avatarTextStyles, size ?? '') ?? avatarTextStyles.MEDIUM;
}

const { width, height } = avatarBox('SQUARE');

const styles = StyleSheet.create({
  box: {
    width,
    height,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 8,
    borderWidth: 2,
    borderStyle: 'solid',
  },
  letter: { letterSpacing: 1 },
  bottom: { position: 'absolute', bottom: 2, backgroundColor: tesselColors.white },
  // The container has to be as narrow as the avatar, since the badge is placed at its edges.
  container: { alignSelf: 'flex-start' },
});
