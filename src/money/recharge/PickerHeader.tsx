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

/** Below the status bar, for which the root container leaves room on Android. */
const STATUS_BAR = isIOS ? actuatedNormalizeVertical(12) : 0;

/** The heights of the bar, and of the header that gives way to what stands below it. */
export function usePickerSizes(pageData: PageData) {
  const { insets } = usePlatformSafeArea();
  const bar = actuatedNormalizeVertical(isIOS ? 26 : 64) + insets.top;
  const both = actuatedNormalizeVertical(number(pageData.layoutParams?.headerHeight) ?? 170);
  // On low screens what stands below would cover part of the last row, …
  const header = Math.max(rowsOf(pageData).length * ROW, both - bar);
  // … and below it there must be some of the list: only that can be scrolled.
  return { bar, header: Math.min(header, windowHeight / 2) };
}

/** In points. */
const ROW = 50;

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
  /** A search has the page. */
  isFolded: boolean;
}

/** The bar of the page, and below it the header that gives way to the children. */
export function PickerHeader({ pageData, sizes, motion, isFolded, children }: Props) {
  const { navigationBar, pageHash = '' } = pageData;
  const { collapsedWidget } = barOf(pageData);
  const isScrolledAway = useScrolledAway(motion);
  const isGone = isFolded || isScrolledAway;

  return (
    <View style={styles.page}>
      <View style={{ height: sizes.bar + STATUS_BAR, paddingTop: STATUS_BAR }}>
        {navigationBar && <WidgetContainer widget={navigationBar} dataId={pageHash} />}
        <MovingView
          {...whileSeen(isGone)}
          opacity={motion.barOpacity}
          style={[styles.narrow, !isGone && styles.unseen]}
        >
          <HeaderWidget widget={collapsedWidget} />
        </MovingView>
      </View>
      <View style={styles.below}>
        <MovingView
          {...whileSeen(!isGone)}
          opacity={motion.headerOpacity}
          shift={motion.shift}
          style={[styles.header, { height: sizes.header }, isGone && styles.unseen]}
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

/** It comes without a version: what it says is one. */
const HeaderWidget = ({ widget }: { widget?: Widget }) =>
  widget ? <WidgetContainer widget={widget} dataId={JSON.stringify(widget)} /> : null;

/** Header and narrow bar say the same: one of them at a time can be touched, reached and heard. */
const whileSeen = (isSeen: boolean) => ({ inert: !isSeen, 'aria-hidden': !isSeen });

/** Whether the list is scrolled so far that the narrow bar comes in. */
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
  narrow: {
    position: 'absolute',
    top: isIOS ? STATUS_BAR + normalizeVertical(40) : normalizeVertical(STATUS_BAR + 10),
    left: windowWidth / 2 - 70,
  },
  unseen: { pointerEvents: 'none' },
  below: { flex: 1, overflow: 'hidden' },
  header: { position: 'absolute', top: 0, left: 0, right: 0 },
  row: { height: ROW, paddingHorizontal: normalizeHorizontal(24) },
  // As high as the room below the bar, which it fills once it has risen.
  content: {
    position: 'absolute',
    left: 0,
    right: 0,
    height: '100%',
    paddingHorizontal: normalizeHorizontal(24),
  },
});
