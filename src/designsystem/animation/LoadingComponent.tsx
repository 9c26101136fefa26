import { NavigationContext } from '@react-navigation/native';
import { use, useEffect } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { LOTTIE_ASSETS } from '@/platform/assets/lottieAssets';
import { tesselPalette } from '../tokens/colors';
import { LottieView } from './LottieView';

interface Props {
  /** If true, the loader doesn't recolour the header and the background of its screen. */
  noNavBarChange?: boolean;
  /** Replaces the default style, which fills the parent and centres the animation. */
  style?: StyleProp<ViewStyle>;
}

const screenOptions = {
  // `headerStyle` would colour the header too, but it would replace the screen's own `headerStyle`,
  // which may set the header's height.
  headerBackground: () => <View style={styles.header} />,
  cardStyle: { backgroundColor: tesselPalette.transparent },
};

/** The app's loading animation. */
export function LoadingComponent({ noNavBarChange = false, style = styles.filling }: Props) {
  // Undefined if the loader is drawn outside a navigator.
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

/** Looping animations for buttons with a dark label and buttons with a light one. */
export const BUTTON_LOADERS = {
  DARK_BUTTON_LOADER: LOTTIE_ASSETS.ACTION_LOADER_LOTTIE,
  LIGHT_BUTTON_LOADER: LOTTIE_ASSETS.ACTION_LOADER_WHITE_LOTTIE,
};
