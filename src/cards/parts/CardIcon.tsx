import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { ImageComponentResolve } from '@/designsystem/image/ImageComponentResolve';
import { text } from '@/designsystem/styles/styleReaders';
import { useStyles } from '@/designsystem/styles/useStyles';
import { tesselColors } from '@/designsystem/tokens/tesselColors';
import { tesselDimension } from '@/designsystem/tokens/tesselDimension';
import type { PrimitiveCard } from '@/network/wire/CardValue';
import { avatarBox } from '../avatar/avatarLook';

interface Props extends Pick<PrimitiveCard, 'iconBackgroundColor' | 'iconSize'> {
  icon: NonNullable<PrimitiveCard['icon']>;
  style?: StyleProp<ViewStyle>;
}

const placeholder = tesselDimension.normalizeHorizontal(50);

/** The icon of a card. With a size and a colour it stands in a box like an avatar's. */
export function CardIcon({ icon, iconSize, iconBackgroundColor, style }: Props) {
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
        shimmerWidth={placeholder}
        shimmerHeight={placeholder}
      />
    </View>
  );
}

const styles = StyleSheet.create({ centred: { alignItems: 'center', justifyContent: 'center' } });
