import { useNavigation, type ParamListBase } from '@react-navigation/native';
import type { StackNavigationOptions, StackNavigationProp } from '@react-navigation/stack';
import { useLayoutEffect, useRef } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { animateFadeIn, animateFromRight } from '@/designsystem/animation/screenTransitions';
import { NavBackIcon } from '@/designsystem/icons/Icon';
import { ErrorBoundary } from '@/designsystem/layout/ErrorBoundary';
import { pressBackArrow } from '@/designsystem/layout/pressBackArrow';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { useTheme, type TesselTheme } from '@/designsystem/tokens/theme';
import { goBack } from '@/navigation/navigationService';
import { pathOf } from '@/navigation/routeDescriptor';
import { AnimationType, ScreenType } from '@/navigation/Routes';
import type { PageResponse } from '@/network/wire/page';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import { usePlatformSafeArea } from '@/platform/system/insets';
import { isIOS } from '@/platform/system/platform';
import { actuatedNormalizeVertical } from '@/platform/system/windowSize';
import { readPageFromMemory } from '../cache/pageCache';
import { PageWorkContext, type BeginWork } from '../fetch/pageWork';
import { FIRST_PAGE_KEY } from '../fetch/usePageFetch';
import { hasScanner } from '../list/pageListLayout';
import { WidgetContainer } from '../list/WidgetContainer';
import { findWidgetView } from '../widgetViews';

/**
 * Sets the header of the screen for its page. If an error screen replaces the page, the page's
 * title and bar are removed once. After that, the error screen sets the header.
 */
export function usePageHeader(
  params: PageRouteParams,
  { page, pageKey, beginWork }: { page?: PageResponse; pageKey: number; beginWork?: BeginWork },
  showsError: boolean,
): void {
  const navigation = useNavigation<StackNavigationProp<ParamListBase>>();
  const { theme, topInset } = useHeaderSetting();
  const isUnchanged = useRef(true);
  const lastPage = useRef<PageResponse>(undefined);

  // A layout effect runs before the first frame. Otherwise the frame would show the header that the
  // route starts with.
  useLayoutEffect(() => {
    // Each call of `setOptions` renders the whole navigator again, so this avoids the first one if
    // the header is right already. A tab starts without a header, and any other route with the
    // header of `pageAtHand`. A tab that never gets a header needs no call at all.
    const isInPlace =
      isUnchanged.current &&
      (params.isBottomBar ? !pageHeader(params, page).isShown : page === pageAtHand(params));
    isUnchanged.current = isInPlace && params.isBottomBar === true && !showsError;
    const isSetByError = showsError && !lastPage.current;
    lastPage.current = showsError ? undefined : page;
    if (!isSetByError && !isInPlace) {
      const setting = { theme, topInset, beginWork };
      navigation.setOptions(headerOptions(params, lastPage.current, setting, pageKey));
    }
  }, [navigation, params, page, pageKey, showsError, theme, topInset, beginWork]);
}

/** The values that a header needs in addition to its page and the parameters of the screen. */
export interface HeaderSetting {
  theme: TesselTheme;
  /** The room for the status bar, or 0 if the root container already leaves it. */
  topInset: number;
  /** The height below the status bar. */
  height?: number;
  /** Lets the widgets in the header report their work to the page that they belong to. */
  beginWork?: BeginWork;
}

export function useHeaderSetting(): HeaderSetting {
  return { theme: useTheme().theme, topInset: usePlatformSafeArea().insets.top };
}

/** The options for the navigator that draw the header of a page. */
export function headerOptions(
  params: PageRouteParams,
  page: PageResponse | undefined,
  { theme: { typography, colors, dimension }, topInset, height = 72, beginWork }: HeaderSetting,
  pageKey = FIRST_PAGE_KEY,
): StackNavigationOptions {
  const header = pageHeader(params, page);
  const { navigationBar, pageHash } = page?.pageData ?? {};
  const headerStyle = {
    height: actuatedNormalizeVertical(height) + topInset,
    elevation: header.elevation,
    backgroundColor: header.backgroundColor,
  };
  const ownHeaders = {
    STANDARD: undefined,
    EMPTY: () => null,
    WIDGET: () => (
      <View style={headerStyle}>
        {/* The header is drawn outside of the screen, so the page's boundary can't catch its errors. */}
        <ErrorBoundary key={pageKey} resetKey={pageHash}>
          <PageWorkContext value={beginWork}>
            {navigationBar && <WidgetContainer widget={navigationBar} dataId={pageHash} />}
          </PageWorkContext>
        </ErrorBoundary>
      </View>
    ),
  };
  return {
    headerShown: header.isShown,
    header: ownHeaders[header.bar],
    headerTitle: header.title,
    headerTitleAlign: 'left',
    headerTitleStyle: {
      ...typography.body1.medium,
      color: colors.gray[700],
      fontSize: dimension.normalizeHorizontal(18),
      paddingTop: HEADER_DROP,
    },
    headerLeft: header.hasBackButton ? backButtonIfNeeded : () => null,
    headerShadowVisible: false,
    headerStyle,
    cardStyleInterpolator: header.isFading ? animateFadeIn : animateFromRight,
    gestureEnabled: isIOS && header.canSwipeBack,
  };
}

/** How the header above a page looks and behaves. */
interface PageHeader {
  isShown: boolean;
  /**
   * "STANDARD" is the navigator's own bar, and "WIDGET" the navigation bar of the page. With
   * "EMPTY", the page draws its bar itself.
   */
  bar: 'STANDARD' | 'WIDGET' | 'EMPTY';
  title: string;
  hasBackButton: boolean;
  canSwipeBack: boolean;
  elevation: number;
  backgroundColor: string;
  isFading: boolean;
}

const withoutHeader = {
  screenTypes: ['BottomSheet', 'Recharge'] as (string | undefined)[],
  pageTypes: ['SPLIT_BOTTOM_SHEET_VIEW', 'ANIMATED_MULTI_WIDGET_PAGE'] as (string | undefined)[],
};

export function pageHeader(params: PageRouteParams, page?: PageResponse): PageHeader {
  const { pageTitle, layoutParams } = page?.pageData ?? {};
  const backDisabled = params.requestParams?.backDisabled;
  return {
    isShown: !(
      params.url === '/homepage' ||
      params.hideNativeNavbar ||
      withoutHeader.screenTypes.includes(params.screenType) ||
      withoutHeader.pageTypes.includes(layoutParams?.pageType)
    ),
    bar: chooseBar(page),
    title: pageTitle ?? '',
    hasBackButton: backDisabled !== 'true',
    canSwipeBack: Number(backDisabled) !== 1,
    elevation: layoutParams?.elevation ?? 0,
    backgroundColor: layoutParams?.backgroundColor ?? tesselPalette.color_gray_50,
    isFading:
      params.screenType === ScreenType.BottomSheet ||
      params.navigationAnimation === AnimationType.ANIMATE_FADE_IN,
  };
}

function chooseBar(page?: PageResponse): PageHeader['bar'] {
  const { type, viewType, data } = page?.pageData?.navigationBar ?? {};
  // If no view can draw the page's bar, the standard one at least has a back button.
  if (!data || !findWidgetView(type, viewType)) {
    return 'STANDARD';
  }
  const isDrawnByPage =
    hasScanner(page) || Boolean((data as { expandedWidget?: unknown }).expandedWidget);
  return isDrawnByPage ? 'EMPTY' : 'WIDGET';
}

const firstCopies = new WeakMap<PageRouteParams, { page?: PageResponse }>();

/**
 * The page that a screen with these parameters most likely opens with. This is the copy that was in
 * memory at the first call. Later calls for the same parameters return the same copy, even if the
 * cache has changed.
 */
export function pageAtHand(params: PageRouteParams): PageResponse | undefined {
  const known = firstCopies.get(params) ?? { page: readPageFromMemory(pathOf(params.url))?.data };
  firstCopies.set(params, known);
  return known.page;
}

/** How far the title and the back arrow are below the middle of the header. */
const HEADER_DROP = isIOS ? 6 : 5;

/** The back arrow at the left of a header. */
export function HeaderBackButton({ onPress = goBack }: { onPress?: () => void }) {
  return (
    <Pressable
      role="button"
      aria-label="Back"
      style={styles.button}
      hitSlop={8}
      onPress={() => pressBackArrow(onPress)}
    >
      <NavBackIcon width={24} height={24} />
    </Pressable>
  );
}

/** The navigator's `headerLeft`. Without a page to go back to, there is no arrow. */
export const backButtonIfNeeded = ({ canGoBack }: { canGoBack?: boolean }) =>
  canGoBack && <HeaderBackButton />;

const styles = StyleSheet.create({
  button: {
    paddingHorizontal: 16,
    paddingTop: HEADER_DROP,
    // This moves the title closer to the arrow. A negative margin of the title itself would make
    // the title narrower than its text.
    marginEnd: isIOS ? -20 : 0,
  },
});
