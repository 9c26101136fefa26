import { StyleSheet, View, type StyleProp, type TextStyle, type ViewStyle } from 'react-native';
import { avatarStyles, avatarTextStyles, getColorByHashing } from '@/designsystem/avatar/avatar';
import { ImageComponent } from '@/designsystem/image/ImageComponent';
import { badgePlacement } from '@/designsystem/image/ImageComponentResolve';
import { drawableStyle } from '@/designsystem/styles/toViewStyle';
import { useStyles } from '@/designsystem/styles/useStyles';
import { TextView } from '@/designsystem/text/TextView';
import { tesselColors } from '@/designsystem/tokens/colors';
import { FontWeight, TypographyVariant } from '@/designsystem/tokens/typography';
import type { AvatarValue, ImageValue } from '@/network/wire/value';
import { ownEntry } from '@/platform/json';

interface AvatarViewProps {
  /** Its first letter is shown, all of it picks the colours. */
  name?: string;
  typographyVariant?: TypographyVariant;
  /** Accepted from callers; the letter is semibold all the same. */
  fontWeight?: FontWeight;
  containerStyle?: StyleProp<ViewStyle>;
  avatarTextStyle?: StyleProp<TextStyle>;
  /** A small picture at the avatar's foot. */
  image?: ImageValue;
}

/** Stands for somebody without a picture: the same name looks the same everywhere. */
export function AvatarView({
  name: givenName,
  typographyVariant,
  containerStyle,
  avatarTextStyle = avatarLetter(),
  image,
}: AvatarViewProps) {
  const name = nameIn(givenName);
  const colors = name ? getColorByHashing(name) : undefined;
  // By whole characters: half of an emoji could not be drawn.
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
      {image ? <FootPicture image={image} /> : null}
    </View>
  );
}

/** Records may bring a number, or what is no name at all. */
function nameIn(value: unknown): string {
  return typeof value === 'string' || typeof value === 'number' ? String(value) : '';
}

function FootPicture({ image: { style, ...picture } }: { image: ImageValue }) {
  const { formatImageStylesForUI } = useStyles();
  return (
    <View style={[styles.foot, formatImageStylesForUI(style)]}>
      <ImageComponent value={picture} />
    </View>
  );
}

interface AvatarProps {
  value?: AvatarValue;
  iconSize?: string;
}

/** The letter avatar of a record. One of the container kind may have a small picture at its edge. */
export function AvatarComponentResolver({ value, iconSize }: AvatarProps) {
  if (!value?.charToShow) {
    return null;
  }
  const hasContainer = value.type === 'ContainerAvatarValue';
  const avatar = (
    <AvatarView
      name={value.charToShow}
      typographyVariant={TypographyVariant.Body1}
      avatarTextStyle={avatarLetter(iconSize)}
      containerStyle={[
        iconSize ? avatarBox('SQUARE', iconSize) : undefined,
        hasContainer && drawableStyle(value.containerStyle),
      ]}
    />
  );
  return hasContainer ? (
    <View style={styles.container}>
      {avatar}
      {value.childImage ? (
        <Badge image={value.childImage} position={value.childImagePosition} />
      ) : null}
    </View>
  ) : (
    avatar
  );
}

function Badge({ image, position }: { image: ImageValue; position?: string }) {
  const { formatViewStylesForUI } = useStyles();
  const { style, ...picture } = image;
  return (
    <View style={[styles.badge, badgePlacement(position, image), formatViewStylesForUI(style)]}>
      <ImageComponent value={picture} />
    </View>
  );
}

/** The box of an avatar or icon. Records may leave out its shape and size, or name unknown ones. */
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
  foot: { position: 'absolute', bottom: 2, backgroundColor: tesselColors.white },
  // As narrow as the avatar: its edges place the badge.
  container: { alignSelf: 'flex-start' },
  badge: {
    position: 'absolute',
    width: 16,
    height: 16,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 6,
    backgroundColor: tesselColors.white,
  },
});
