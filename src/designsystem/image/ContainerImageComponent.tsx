/*
 * Draws the base picture and lays the child picture over it in an absolutely positioned box. The
 * child appears if the value has one, unless `showChildImage` is false; a missing flag counts as
 * true.
 */
import { StyleSheet, View } from 'react-native';
import type { ContainerImageValue } from '@/network/wire/ImageValue';
import { useStyles } from '../styles/useStyles';
import { tesselColors } from '../tokens/tesselColors';
import { badgePlacement } from './badgePlacement';
import { TesselImageComponent } from './TesselImageComponent';

/** A picture with a small one at its edge. */
export function ContainerImageComponent({ value }: { value: ContainerImageValue }) {
  const { formatViewStylesForUI } = useStyles();
  const { baseImage, childImage, childImagePosition, childImageContainerStyle } = value;
  return (
    <View>
      <TesselImageComponent value={baseImage} />
      {childImage && (value.showChildImage ?? true) && (
        <View
          style={[
            styles.badge,
            badgePlacement(childImagePosition, childImage),
            formatViewStylesForUI(childImageContainerStyle),
          ]}
        >
          <TesselImageComponent value={childImage} />
        </View>
      )}
    </View>
  );
}

/**
 * These are defaults. The placement and then the server's container style follow them in the style
 * list, so the server can replace the size, the colour and even the position.
 */
const styles = StyleSheet.create({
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
