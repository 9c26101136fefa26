import { StyleSheet, View, type StyleProp, type TextStyle, type ViewStyle } from 'react-native';
import { getColorByHashing } from '@/designsystem/avatar/getColorByHashing';
import { ImageComponent } from '@/designsystem/image/ImageComponent';
import { useStyles } from '@/designsystem/styles/useStyles';
import { TextView } from '@/designsystem/text/TextView';
import { FontWeight } from '@/designsystem/tokens/FontWeight';
import { tesselColors } from '@/designsystem/tokens/tesselColors';
import type { TypographyVariant } from '@/designsystem/tokens/TypographyVariant';
import type { ImageValue } from '@/network/wire/ImageValue';
import { avatarBox, avatarLetter } from './avatarLook';

interface Props {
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
}: Props) {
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
});
