import { useIsFocused } from '@react-navigation/native';
import {
  createElement,
  useEffect,
  useEffectEvent,
  useRef,
  useState,
  type PropsWithChildren,
} from 'react';
import { Animated, Pressable, StyleSheet, View, type ScrollViewInstance } from 'react-native';
import { Icon } from '@/designsystem/icons/Icon';
import { useScrollEnd } from '@/designsystem/layout/useScrollEnd';
import { useTabBarStyle } from '@/designsystem/layout/useTabBarStyle';
import { whenDragged } from '@/designsystem/layout/whenDragged';
import { tesselPalette } from '@/designsystem/tokens/colors';
import type { CameraHolderWidgetData } from '@/network/wire/widget';
import { listOf } from '@/platform/json';
import { fetchQRScannerBg } from '@/platform/remoteConfig/getters';
import { useSetting } from '@/platform/remoteConfig/useSetting';
import { usePlatformSafeArea } from '@/platform/system/insets';
import { isIOS } from '@/platform/system/platform';
import { SystemBarManager } from '@/platform/system/SystemBarManager';
import {
  actuatedNormalize,
  actuatedNormalizeVertical,
  windowHeight,
  windowWidth,
} from '@/platform/system/windowSize';
import { ErrorCardSheet } from '@/serverPages/actions/errorScreens/ErrorCardSheet';
import { settingsCard } from '@/serverPages/actions/errorScreens/settingsCard';
import { createPageScroll } from '@/serverPages/pages/animated/scrolling';
import { WrappedMultiWidgetPage } from '@/serverPages/pages/list/MultiWidgetPage';
import { WidgetContainer } from '@/serverPages/pages/list/WidgetContainer';
import type { PageLayoutProps } from '@/serverPages/pages/pageLayouts';
import { BrandPill } from '../BrandPill';
import { QRScannerCamera } from '../QRScannerCamera';
import { invalidCodeCard } from '../scanErrorCards';
import { reportMount } from '../scannerEvents';
import { TOP_TOLERANCE } from '../shouldAutoOpenCamera';
import { DynamicQRScanner, DynamicQRScannerThemeMapper } from './artwork/themes';
import {
  BAR_GAP,
  BAR_HEIGHT,
  SCANNER_END,
  STRIP_HEIGHT,
  WINDOW_HEIGHT,
  WINDOW_MARGIN,
  WINDOW_TOP,
} from './scanPageSizes';
import { artworkMotion, barMotion, pillOpacity, stripOpacity, windowOpacity } from './scrollMotion';
import {
  initialScroll,
  automaticScroll,
  scrolledTo,
  snapsToEnd,
  type TabBarScroll,
} from './tabBarScroll';
import { useCameraHolder } from './useCameraHolder';
import { useTabBarMotion } from './useTabBarMotion';

/** A page whose body scrolls over the scanner at its top. */
export function CameraHolderPage({ page, updatedAt }: PageLayoutProps) {
  const [scannerSlot] = listOf(page.slots);
  const { successAction, subWidget } = (scannerSlot?.widget?.data ?? {}) as CameraHolderWidgetData;
  const {
    scrollView,
    pageScroll,
    isScrolled,
    getScrollOffset,
    scrollTo,
    onScroll,
    whenScrollEnds,
  } = usePageScrolling();
  const { scrollY, triggerScrollListeners, addScrollListener } = pageScroll;
  const holder = useCameraHolder({
    successAction,
    getScrollOffset,
    scrollToTop: () => scrollTo(0),
  });
  const { isCameraOpen, hasPicture, cameraProps, sheet, tapToScan, closeCamera } = holder;
  const { insets } = usePlatformSafeArea();
  const windowYOffset = insets.top && actuatedNormalizeVertical(insets.top);
  const { tabBarHeight } = useTabBarStyle();
  const followScroll = useEffectEvent((offset: number) => onScroll(offset, isCameraOpen));
  useEffect(
    () => addScrollListener(({ nativeEvent }) => followScroll(nativeEvent.contentOffset.y)).remove,
    [addScrollListener],
  );
  useEffect(reportMount, []);
  useDarkStatusBar();

  return (
    <View style={styles.page}>
      <View
        style={[styles.camera, { top: WINDOW_TOP + windowYOffset }, !isCameraOpen && styles.hidden]}
      >
        <QRScannerCamera isHalfCamera {...cameraProps} />
      </View>
      <ScannerArtwork scrollY={scrollY} windowYOffset={windowYOffset} hasPicture={hasPicture} />
      <Animated.ScrollView
        ref={scrollView}
        onScroll={triggerScrollListeners}
        {...whenDragged(closeCamera)}
        {...whenScrollEnds}
        scrollEventThrottle={16}
        bounces={false}
        overScrollMode="never"
        showsVerticalScrollIndicator={false}
        keyboardShouldPersistTaps={isIOS ? 'handled' : 'always'}
      >
        <NavigationStrip scrollY={scrollY}>
          {page.pageData?.navigationBar && (
            <WidgetContainer widget={page.pageData.navigationBar} dataId={page.pageData.pageHash} />
          )}
        </NavigationStrip>
        <Pressable
          role="button"
          aria-label="Scan"
          style={{ height: SCANNER_END - WINDOW_TOP + STRIP_HEIGHT + insets.top }}
          onPress={tapToScan}
        />
        <SubWidgetStrip scrollY={scrollY} top={SCANNER_END + insets.top} isShown={!isScrolled}>
          {subWidget && <WidgetContainer widget={subWidget} dataId={scannerSlot?.dataId} />}
        </SubWidgetStrip>
        <View style={[styles.body, { minHeight: windowHeight + tabBarHeight }]}>
          <WrappedMultiWidgetPage pageData={page} updatedAt={updatedAt} scrollEnabled={false} />
        </View>
      </Animated.ScrollView>
      {!isCameraOpen && (
        <Pill scrollY={scrollY} top={insets.top} isShown={isScrolled} onPress={tapToScan} />
      )}
      <ErrorCardSheet
        isVisible={sheet.isVisible}
        onClose={sheet.close}
        card={
          sheet.kind === 'CAMERA'
            ? settingsCard(sheet.close)
            : invalidCodeCard(sheet.close, 'Retry')
        }
      />
    </View>
  );
}

/** Scrolling moves the views and the bottom tabs, but doesn't render the page again. */
function usePageScrolling() {
  const scrollView = useRef<ScrollViewInstance>(null);
  const [pageScroll] = useState(createPageScroll);
  const scroll = useRef(initialScroll);
  const [isScrolled, setScrolled] = useState(false);
  const moveTabBar = useTabBarMotion();

  function follow(next: TabBarScroll) {
    if (next.areTabsHidden !== scroll.current.areTabsHidden) {
      moveTabBar(next.areTabsHidden);
    }
    scroll.current = next;
  }
  function scrollTo(y: number) {
    follow(automaticScroll(scroll.current));
    setScrolled(y > TOP_TOLERANCE);
    scrollView.current?.scrollTo({ y, animated: true });
  }
  const whenScrollEnds = useScrollEnd(scrollView, (offset) => {
    if (snapsToEnd(offset, SCANNER_END)) {
      scrollTo(SCANNER_END);
    } else {
      setScrolled(offset > TOP_TOLERANCE);
    }
  });
  const onScroll = (offset: number, isCameraOpen: boolean) =>
    follow(scrolledTo(offset, scroll.current, isCameraOpen));
  const getScrollOffset = () => scroll.current.offset;
  return {
    scrollView,
    pageScroll,
    /** Whether the page has stopped, or is about to stop, further down than its top. */
    isScrolled,
    getScrollOffset,
    scrollTo,
    onScroll,
    whenScrollEnds,
  };
}

/**
 * The list of widgets sets light status bar icons for a page with a camera. This page is light
 * around its camera, so the icons have to be dark.
 */
function useDarkStatusBar(): void {
  const isInFront = useIsFocused();
  useEffect(() => {
    if (isInFront) {
      SystemBarManager.setStatusBarTheme();
    }
  }, [isInFront]);
}

interface ScrollProps {
  scrollY: Animated.Value;
}

interface FadingProps extends ScrollProps {
  top: number;
  /**
   * If false, the view takes no taps. Moving it away by an animation wouldn't do: iOS looks for a
   * view where it was last rendered.
   */
  isShown: boolean;
}

/** The window in front of the camera, and the drawing of a code that shrinks into the pill. */
function ScannerArtwork({
  scrollY,
  windowYOffset,
  hasPicture,
}: ScrollProps & { windowYOffset: number; hasPicture: boolean }) {
  const theme = useSetting(fetchQRScannerBg);
  const codeTop = WINDOW_TOP - BAR_GAP + windowYOffset;
  return (
    <View style={styles.artwork}>
      <Animated.View style={{ opacity: windowOpacity(scrollY) }}>
        {createElement(DynamicQRScannerThemeMapper(theme), {
          width: windowWidth,
          height: windowWidth / (theme === 'HALF_QR_WINDOW' ? 0.45 : 6 / 13),
          isOverlay: !hasPicture,
          windowYOffset,
        })}
      </Animated.View>
      <Animated.View style={[styles.code, { top: codeTop }, artworkMotion(scrollY)]}>
        {!hasPicture &&
          createElement(DynamicQRScanner(theme), {
            width: CODE_SIDE,
            height: CODE_SIDE,
            style: styles.codeDrawing,
          })}
        {hasPicture && theme !== 'VALENTINE' && (
          <Icon name="ScannerBorder" width={CODE_SIDE} style={styles.codeDrawing} />
        )}
      </Animated.View>
    </View>
  );
}

function NavigationStrip({ scrollY, children }: PropsWithChildren<ScrollProps>) {
  return <Animated.View style={[styles.bar, barMotion(scrollY)]}>{children}</Animated.View>;
}

function SubWidgetStrip({ scrollY, top, isShown, children }: PropsWithChildren<FadingProps>) {
  const motion = { opacity: stripOpacity(scrollY) };
  return (
    <Animated.View style={[styles.strip, { top }, motion, !isShown && styles.untouchable]}>
      {children}
    </Animated.View>
  );
}

function Pill({ scrollY, top, isShown, onPress }: FadingProps & { onPress: () => void }) {
  const motion = { top: PILL_TOP + top, opacity: pillOpacity(scrollY) };
  return (
    <Animated.View style={[styles.pill, motion, !isShown && styles.untouchable]}>
      <BrandPill onPress={onPress} />
    </Animated.View>
  );
}

const CODE_SIDE = actuatedNormalize(241);
const PILL_TOP = 7;

const styles = StyleSheet.create({
  page: { flex: 1, overflow: 'hidden', backgroundColor: tesselPalette.color_gray_50 },
  camera: {
    position: 'absolute',
    left: WINDOW_MARGIN,
    right: WINDOW_MARGIN,
    height: WINDOW_HEIGHT,
    overflow: 'hidden',
  },
  hidden: { opacity: 0 },
  artwork: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
  code: { position: 'absolute', alignSelf: 'center', height: actuatedNormalize(174) },
  codeDrawing: {
    marginTop: actuatedNormalize(isIOS ? 10 : 12),
    flexShrink: 0,
    // Leaves room for decorations at the top of the window. Scrolling shrinks it to the pill's
    // icon.
    transform: [{ scale: 0.85 }],
  },
  bar: {
    zIndex: 1,
    height: BAR_HEIGHT,
    marginTop: isIOS ? actuatedNormalizeVertical(16) : 0,
    marginBottom: BAR_GAP,
  },
  strip: {
    position: 'absolute',
    width: '100%',
    height: STRIP_HEIGHT,
    alignItems: 'center',
    justifyContent: 'center',
  },
  body: {
    borderTopLeftRadius: 20,
    borderTopRightRadius: 20,
    overflow: 'hidden',
    backgroundColor: tesselPalette.white,
  },
  pill: { position: 'absolute', alignSelf: 'center' },
  untouchable: { pointerEvents: 'none' },
});
