import { StyleSheet, View } from 'react-native';
import { badgePlacement } from '@/designsystem/image/badgePlacement';
import { ImageComponent } from '@/designsystem/image/ImageComponent';
import { drawableStyle } from '@/designsystem/styles/drawableStyle';
import { useStyles } from '@/designsystem/styles/useStyles';
import { tesselColors } from '@/designsystem/tokens/tesselColors';
import { TypographyVariant } from '@/designsystem/tokens/TypographyVariant';
import type { ImageValue } from '@/network/wire/ImageValue';
import type { AvatarProps } from './AvatarComponentResolver';
import { avatarBox, avatarLetter } from './avatarLook';
import { AvatarView } from './AvatarView';

/** A letter avatar with a small picture at its edge. */
export function ContainerAvatarComponent({ value, iconSize }: AvatarProps) {
  if (!value?.charToShow) {
    return null;
  }
  return (
    <View style={styles.avatar}>
      <AvatarView
        name={value.charToShow}
        typographyVariant={TypographyVariant.Body1}
        avatarTextStyle={avatarLetter(iconSize)}
        containerStyle={[
          iconSize ? avatarBox('SQUARE', iconSize) : undefined,
          drawableStyle(value.containerStyle),
        ]}
      />
      {value.childImage ? (
        <Badge image={value.childImage} position={value.childImagePosition} />
      ) : null}
    </View>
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

const styles = StyleSheet.create({
  // As narrow as the avatar: its edges place the badge.
  avatar: { alignSelf: 'flex-start' },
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
