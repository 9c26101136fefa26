import { ActivityIndicator, StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { tesselPalette } from '../tokens/colors';

interface Props {
  loop: boolean;
  style: StyleProp<ViewStyle>;
}

/** Keeps an animation's place while it can't be played. What loops tells that something goes on. */
export function StillAnimation({ loop, style }: Props) {
  return (
    <View style={[styles.box, style]}>
      {loop ? <ActivityIndicator color={tesselPalette.color_secondary_500} /> : null}
    </View>
  );
}

const styles = StyleSheet.create({ box: { alignItems: 'center', justifyContent: 'center' } });
