import { ActivityIndicator, StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { tesselPalette } from '../tokens/colors';

interface Props {
  loop: boolean;
  style: StyleProp<ViewStyle>;
}

/**
 * Takes up the space of an animation that can't be played. A looping animation shows that something
 * is in progress, so its placeholder has a spinner.
 */
export function AnimationPlaceholder({ loop, style }: Props) {
  return (
    <View style={[styles.box, style]}>
      {loop ? <ActivityIndicator color={tesselPalette.color_secondary_500} /> : null}
    </View>
  );
}

const styles = StyleSheet.create({ box: { alignItems: 'center', justifyContent: 'center' } });
