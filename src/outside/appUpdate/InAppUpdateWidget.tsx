/*
 * Renders the strip that tells the user about an app update. Its data, config and tap handlers
 * come from `useInAppUpdate`, and `updateBanner` turns the first two into plain display values, so
 * the choice of what to show is made there and not here. When that function returns undefined,
 * nothing is rendered. An update tap and an install tap take different handlers, picked from
 * `updateState`.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Picture } from '@/designsystem/image/Picture';
import { useTabBarStyle } from '@/designsystem/layout/useTabBarStyle';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { tesselTypoGraphy } from '@/designsystem/tokens/typography';
import { useOneAtATime } from '@/serverPages/actions/useTapAction';
import { BANNER_HEIGHT, useInAppUpdate } from './InAppUpdateProvider';
import { updateBanner } from './updateBanner';

/** A banner directly above the bar of the bottom tabs. It covers the lower edge of the page. */
export function InAppUpdateWidget() {
  const { data, config, handleUpdateClicked, handleInstallClicked } = useInAppUpdate();
  const { tabBarHeight } = useTabBarStyle();
  const startAlone = useOneAtATime();
  const banner = updateBanner(data, config);
  // This return has to stay below the three hooks, because React needs the same hooks in the same
  // order on each render.
  if (!banner) {
    return null;
  }
  // An undefined `cta` or `percent` leaves out its element. With 50 of 200 downloaded, `percent`
  // is 25, so the bar is 25% wide and is announced as 25.
  const { icon, title, cta, percent } = banner;
  return (
    <View style={[styles.strip, { marginBottom: tabBarHeight }]}>
      {icon !== '' && <Picture source={{ uri: icon }} style={styles.icon} />}
      <Text allowFontScaling={false} numberOfLines={1} style={styles.title}>
        {title}
      </Text>
      {cta !== undefined && (
        <Pressable
          role="button"
          hitSlop={12}
          onPress={
            data.updateState === 'Available'
              ? () => startAlone(handleUpdateClicked)
              : handleInstallClicked
          }
        >
          <Text allowFontScaling={false} style={styles.cta}>
            {cta}
          </Text>
        </Pressable>
      )}
      {percent !== undefined && (
        <View
          accessible
          role="progressbar"
          aria-label={title}
          aria-valuenow={Math.round(percent)}
          style={[styles.progress, { width: `${percent}%` }]}
        />
      )}
    </View>
  );
}

/**
 * The progress bar is positioned absolutely, so it takes no place in the row. `flex: 1` on the
 * title pushes the button to the right edge.
 */
const styles = StyleSheet.create({
  strip: {
    position: 'absolute',
    bottom: 0,
    left: 0,
    right: 0,
    height: BANNER_HEIGHT,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 16,
    backgroundColor: tesselPalette.color_gray_900,
  },
  icon: { width: 18, height: 18 },
  title: { ...tesselTypoGraphy.body2.regular, flex: 1, color: tesselPalette.color_gray_25 },
  cta: {
    ...tesselTypoGraphy.body2.bold,
    color: tesselPalette.color_gray_25,
    textDecorationLine: 'underline',
  },
  progress: {
    position: 'absolute',
    left: 0,
    bottom: 0,
    height: 3,
    backgroundColor: tesselPalette.color_success_500,
  },
});
