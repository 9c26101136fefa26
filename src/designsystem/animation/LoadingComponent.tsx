import { NavigationContext } from '@react-navigation/native';
import { use, useEffect } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { LOTTIE_ASSETS } from '@/platform/assets/lottieAssets';
import { tesselPalette } from '../tokens/colors';
import { LottieView } from './LottieView';

interface Props {
  /** Leaves the header and the card of the screen as they are. */
  noNavBarChange?: boolean;
  /** Replaces the container's own style. */
  style?: StyleProp<ViewStyle>;
}

const screenOptions = {
  // The header's own style may also give its height, and a new one would replace it whole.
  headerBackground: () => <View style={styles.header} />,
  cardStyle: { backgroundColor: tesselPalette.transparent },
};

/** The app's loader in the middle of its place. */
export function LoadingComponent({ noNavBarChange = false, style = styles.filling }: Props) {
  // None for a view that stands outside a navigator.
  const navigation = use(NavigationContext);

  useEffect(() => {
    if (!noNavBarChange) {
      navigation?.setOptions(screenOptions);
    }
  }, [navigation, noNavBarChange]);

  return (
    <View role="progressbar" aria-label="Loading" style={style}>
      <LottieView source={LOTTIE_ASSETS.LOADER_LOTTIE} loop autoPlay width={108} height={108} />
    </View>
  );
}

const styles = StyleSheet.create({
  filling: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  header: { flex: 1, backgroundColor: tesselPalette.color_gray_50 },
});

/** Looping loaders in the colours that dark and light labels have. */
export const BUTTON_LOADERS = {
  DARK_BUTTON_LOADER: LOTTIE_ASSETS.ACTION_LOADER_LOTTIE,
  LIGHT_BUTTON_LOADER: LOTTIE_ASSETS.ACTION_LOADER_WHITE_LOTTIE,
};
