import { useEffect, useState, type PropsWithChildren } from 'react';
import { StyleSheet, View } from 'react-native';
import { MovingView } from '@/designsystem/animation/MovingView';
import { number } from '@/designsystem/styles/styleReaders';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import type { PageData } from '@/network/wire/page';
import type { RechargeNavigationBarData } from '@/network/wire/recharge';
import type { Widget } from '@/network/wire/widget';
import { listOf } from '@/platform/json';
import { usePlatformSafeArea } from '@/platform/system/insets';
import { isIOS } from '@/platform/system/platform';
import { actuatedNormalizeVertical, windowHeight, windowWidth } from '@/platform/system/windowSize';
import { WidgetContainer } from '@/serverPages/pages/list/WidgetContainer';
import type { HeaderMotion } from './headerMotion';

/** Space above the bar. On Android, the root container already leaves room for the status bar. */
const TOP_PADDING = isIOS ? actuatedNormalizeVertical(12) : 0;

/** The heights of the navigation bar, and of the header below it that moves away. */
export function usePickerSizes(pageData: PageData) {
  const { insets } = usePlatformSafeArea();
  const bar = actuatedNormalizeVertical(isIOS ? 26 : 64) + insets.top;
  const both = actuatedNormalizeVertical(number(pageData.layoutParams?.headerHeight) ?? 170);
  // The header has room for all its rows, or else the search would cover the last one on low
  // screens.
  const header = Math.max(rowsOf(pageData).length * ROW_HEIGHT, both - bar);
  // A part of the list has to stay in view, because only the list can be scrolled.
  return { bar, header: Math.min(header, windowHeight / 2) };
}

/** In points. Each row of the header has this height. */
const ROW_HEIGHT = 50;

const barOf = ({ navigationBar }: PageData) =>
  (navigationBar?.data ?? {}) as RechargeNavigationBarData;

function rowsOf(pageData: PageData): Widget[] {
  const { expandedWidget } = barOf(pageData);
  return listOf([expandedWidget, expandedWidget?.data?.subWidget]);
}

interface Props extends PropsWithChildren {
  pageData: PageData;
  sizes: ReturnType<typeof usePickerSizes>;
  motion: HeaderMotion;
  /** The header is folded away, because the user is searching. */
  isFolded: boolean;
}

/** The navigation bar, the header, and the children, which move up into the header's place. */
export function PickerHeader({ pageData, sizes, motion, isFolded, children }: Props) {
  const { navigationBar, pageHash = '' } = pageData;
  const { collapsedWidget } = barOf(pageData);
  const isScrolledAway = useScrolledAway(motion);
  const isGone = isFolded || isScrolledAway;

  return (
    <View style={styles.page}>
      <View style={{ height: sizes.bar + TOP_PADDING, paddingTop: TOP_PADDING }}>
        {navigationBar && <WidgetContainer widget={navigationBar} dataId={pageHash} />}
        <MovingView
          {...accessibleIf(isGone)}
          opacity={motion.barOpacity}
          style={[styles.shortHeader, !isGone && styles.untouchable]}
        >
          <HeaderWidget widget={collapsedWidget} />
        </MovingView>
      </View>
      <View style={styles.below}>
        <MovingView
          {...accessibleIf(!isGone)}
          opacity={motion.headerOpacity}
          shift={motion.shift}
          style={[styles.header, { height: sizes.header }, isGone && styles.untouchable]}
        >
          {rowsOf(pageData).map((widget, index) => (
            <View key={index} style={styles.row}>
              <HeaderWidget widget={widget} />
            </View>
          ))}
        </MovingView>
        <MovingView shift={motion.shift} style={[styles.content, { top: sizes.header }]}>
          {children}
        </MovingView>
      </View>
    </View>
  );
}

/** The server sends no version of these widgets, so their content serves as one. */
const HeaderWidget = ({ widget }: { widget?: Widget }) =>
  widget ? <WidgetContainer widget={widget} dataId={JSON.stringify(widget)} /> : null;

/**
 * The full and the short header say the same, so only the visible one can be used or read aloud.
 */
const accessibleIf = (isSeen: boolean) => ({ inert: !isSeen, 'aria-hidden': !isSeen });

/** Whether the list is scrolled so far that the bar shows the short header. */
function useScrolledAway({ scrollY }: HeaderMotion): boolean {
  const [isAway, setAway] = useState(false);
  useEffect(() => {
    const listener = scrollY.addListener(({ value }) => setAway(value > 100));
    return () => scrollY.removeListener(listener);
  }, [scrollY]);
  return isAway;
}

const { normalizeHorizontal, normalizeVertical } = tesselDimension;

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: tesselPalette.color_gray_50 },
  shortHeader: {
    position: 'absolute',
    top: isIOS ? TOP_PADDING + normalizeVertical(40) : normalizeVertical(TOP_PADDING + 10),
    left: windowWidth / 2 - 70,
  },
  untouchable: { pointerEvents: 'none' },
  below: { flex: 1, overflow: 'hidden' },
  header: { position: 'absolute', top: 0, left: 0, right: 0 },
  row: { height: ROW_HEIGHT, paddingHorizontal: normalizeHorizontal(24) },
  // As high as the space below the bar, which the content fills once the header has gone.
  content: {
    position: 'absolute',
    left: 0,
    right: 0,
    height: '100%',
    paddingHorizontal: normalizeHorizontal(24),
  },
});
