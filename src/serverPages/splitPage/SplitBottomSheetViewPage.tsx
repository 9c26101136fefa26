/*
 * Draws a page as a bar, a first slot and a sheet over a background picture, with news laid in
 * front of it when the page brings some. The measured height of the first slot, the top inset and
 * the phone's answer about its buttons go to `snapPoints`, which decides where the sheet rests.
 * The lower height is therefore provisional until both the measurement and the answer are in. If
 * the sheet's code can't load, a plain view of the lower height hosts the same list.
 */
import { useRoute, type RouteProp } from '@react-navigation/native';
import { useEffect, useRef, useState } from 'react';
import { FlatList, Image, StyleSheet, View, type HostInstance } from 'react-native';
import { dropClicksAfterDrags } from '@/designsystem/pager/pagerInBrowser';
import { registerStyle } from '@/designsystem/styles/registerStyle';
import { tesselPalette } from '@/designsystem/tokens/colors';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import { requireAsset } from '@/platform/assets/requireAsset';
import { unawaited } from '@/platform/async';
import { hasHardwareButtons } from '@/platform/device/DeviceInfoManager';
import { listOf } from '@/platform/json';
import { usePlatformSafeArea } from '@/platform/system/insets';
import { isIOS } from '@/platform/system/platform';
import { PageBoundary, WrappedMultiWidgetPage } from '@/serverPages/pages/list/MultiWidgetPage';
import { getStyleFromLayoutDetails } from '@/serverPages/pages/list/pageListLayout';
import { WidgetContainer } from '@/serverPages/pages/list/WidgetContainer';
import { PageBehindOverlay } from '@/serverPages/pages/overlay/PageBehindOverlay';
import type { PageLayoutProps } from '@/serverPages/pages/pageLayouts';
import type * as SheetCode from './Sheet';
import { splitPageBarHeight, snapPoints } from './snapPoints';

type Props = Pick<PageLayoutProps, 'page' | 'updatedAt'>;

/** Shows a page's first slot, and the other slots in a sheet that can be pulled up over it. */
export function SplitBottomSheetViewPage(props: Props) {
  const { params = {} } = useRoute<RouteProp<{ page?: Partial<PageRouteParams> }>>();
  // `undefined` for a page without nudges, which then appears without anything in front of it.
  const overlay = props.page.pageData?.pageNudges?.OVERLAY;
  return (
    <PageBoundary page={props.page} params={params}>
      <PageBehindOverlay
        overlay={overlay}
        applyPageMargin
        skipYTranslate
        lottieEndCallbackWithoutAnimation
        stay={2000}
        footerWidgetData={overlay?.widget?.footer?.value}
      >
        <SplitPage {...props} />
      </PageBehindOverlay>
    </PageBoundary>
  );
}

/**
 * Layout feeds back into this component: measuring the first slot sets `firstSlotHeight`, and the
 * next render computes new snap points from it. A measured 0 must not replace a known 300, because
 * `snapPoints` reads 0 as unknown and would fall back to its provisional height.
 */
function SplitPage({ page, updatedAt }: Props) {
  const view = useRef<HostInstance>(null);
  // The ref is filled by the time the effect runs. What the call returns becomes the effect's
  // cleanup.
  useEffect(() => dropClicksAfterDrags(view.current), []);
  const { insets } = usePlatformSafeArea();
  // 0 stands for not measured yet. In a window 812 high, the lowered sheet then takes 34 %, about
  // 276, or 16 % on iOS, about 130. Without a widget in the first slot it stays that way.
  const [firstSlotHeight, setFirstSlotHeight] = useState(0);
  const { bottomHardwareButtonsPresent } = useHasBottomBar();
  const { navigationBar, pageHash = '', layoutParams } = page.pageData ?? {};
  // The first slot is taken off the list because the sheet draws everything that remains. Of card,
  // first and second, the sheet gets only the last two.
  const [firstSlot, ...slots] = listOf(page.slots);
  const firstSlotStyle = getStyleFromLayoutDetails(firstSlot?.layoutParams);

  return (
    <View ref={view} style={styles.page}>
      <Image source={requireAsset('BLUE_BG')} style={styles.background} />
      <View style={[styles.bar, { height: splitPageBarHeight(insets.top) }]}>
        {navigationBar && <WidgetContainer widget={navigationBar} dataId={pageHash} />}
      </View>
      <View style={[firstSlotStyle && registerStyle(firstSlotStyle), styles.firstSlot]}>
        {firstSlot?.widget && (
          <WidgetContainer
            widget={firstSlot.widget}
            dataId={firstSlot.dataId}
            layoutParams={firstSlot.layoutParams}
            lastUpdatedAt={updatedAt}
            // In a browser, a hidden page has no sizes, so the last known height stays.
            onLayoutWidgetItem={({ nativeEvent: { layout } }) =>
              setFirstSlotHeight((height) => layout.height || height)
            }
          />
        )}
      </View>
      <Sheet
        snapPoints={snapPoints({
          firstSlotHeight,
          bottomHardwareButtonsPresent,
          topInset: insets.top,
        })}
        startsHigh={Boolean(layoutParams?.collapsible)}
        backgroundColor={layoutParams?.backgroundColor ?? tesselPalette.white}
      >
        {(List) => (
          <WrappedMultiWidgetPage
            pageData={{ ...page, slots }}
            updatedAt={updatedAt}
            isGRBottomSheetPage
            List={List}
          />
        )}
      </Sheet>
    </View>
  );
}

/**
 * Chosen once, while the module loads. A choice made during a render could give React a different
 * component type and remount the list.
 */
const Sheet = loadSheet() ?? FixedSheet;

/**
 * Returns `undefined` in a build without the native half of the sheet's library. The library then
 * throws while it loads. With an `import`, that error would end the app.
 */
function loadSheet(): typeof SheetCode.Sheet | undefined {
  try {
    // The `import type` above is erased, so it doesn't load the sheet's library. This call does,
    // inside the `try`.
    return (require('./Sheet') as typeof SheetCode).Sheet;
  } catch {
    return undefined;
  }
}

/**
 * Stays at the lower height and ignores `startsHigh`, since nothing can raise it. It passes the
 * plain `FlatList` because the sheet's own list needs a sheet around it.
 */
function FixedSheet({ snapPoints: [height], backgroundColor, children }: SheetCode.SheetProps) {
  return <View style={{ height, backgroundColor }}>{children(FlatList)}</View>;
}

/** Whether the phone has buttons of its own below the screen. `undefined` until it has answered. */
export function useHasBottomBar(): { bottomHardwareButtonsPresent?: boolean } {
  // `undefined` and `false` lead to different heights: the first keeps the provisional one, the
  // second counts as a phone without buttons.
  const [bottomHardwareButtonsPresent, setPresent] = useState<boolean>();
  useEffect(() => unawaited(async () => setPresent(await hasHardwareButtons())), []);
  return { bottomHardwareButtonsPresent };
}

/**
 * `firstSlot` comes last in its style array, so its `flex` wins over one from the page's layout
 * details. It stretches the box around the widget, which is why the height is taken from the
 * widget inside.
 */
const styles = StyleSheet.create({
  page: { flex: 1 },
  background: { ...StyleSheet.absoluteFill, width: '100%', height: '100%' },
  // Except on iOS, the app's outermost container keeps clear of the status bar.
  bar: { marginTop: isIOS ? 12 : 0 },
  firstSlot: { flex: 1 },
});
