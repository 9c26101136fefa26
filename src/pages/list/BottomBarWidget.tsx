/*
 * Draws nothing in its own place: it hands its children, wrapped in a styled bar, to the content
 * control. An effect tied to focus and version decides when that happens.
 */
import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent, type PropsWithChildren } from 'react';
import { StyleSheet, View } from 'react-native';
import { useContentControl } from '@/designsystem/layout/useContentControl';
import { tesselPalette } from '@/designsystem/tokens/tesselPalette';
import type { SlotLayoutParams } from '@/network/wire/LayoutParams';
import { isIOS } from '@/platform/system/platform';
import { usePlatformSafeArea } from '@/platform/system/usePlatformSafeArea';

interface Props extends PropsWithChildren {
  layoutParams: SlotLayoutParams;
  /** The bar is put up anew when it changes. */
  version?: string;
}

/** Draws its children in the bar below the page while the page's screen has the focus. */
export function BottomBarWidget({ layoutParams, version, children }: Props) {
  const { setComponent } = useContentControl();
  const isFocused = useIsFocused();
  // As an effect event it reads the latest children and layout when it runs, but a change in them
  // doesn't run it. A caller whose bar must be replaced has to pass another version, say "2" after
  // "1".
  const putUp = useEffectEvent(() =>
    setComponent(() => <BottomBar layoutParams={layoutParams}>{children}</BottomBar>),
  );
  // What setComponent returns becomes the effect's cleanup, which React runs on loss of focus, on
  // a new version and on unmounting.
  useEffect(() => (isFocused ? putUp() : undefined), [isFocused, version]);
  return null;
}

function BottomBar({ layoutParams, children }: PropsWithChildren<Pick<Props, 'layoutParams'>>) {
  // Read inside the bar, so a changed inset redraws it without a new version.
  const { insets } = usePlatformSafeArea();
  return (
    <View
      style={[
        styles.bar,
        {
          paddingBottom: isIOS ? insets.bottom : 16,
          backgroundColor: layoutParams.backgroundColor ?? tesselPalette.white,
          elevation: layoutParams.elevation ?? 5,
        },
      ]}
    >
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    position: 'absolute',
    bottom: 0,
    width: '100%',
    alignItems: 'center',
    paddingTop: 16,
    paddingHorizontal: 24,
  },
});
