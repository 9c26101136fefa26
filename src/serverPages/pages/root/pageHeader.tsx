import { useNavigation, type ParamListBase } from '@react-navigation/native';
import type { StackNavigationOptions, StackNavigationProp } from '@react-navigation/stack';
import { useLayoutEffect, useRef } from 'react';
import { Pressable, StyleSheet, View, type ViewStyle } from 'react-native';
import { animateFadeIn, animateFromRight } from '@/designsystem/animation/screenTransitions';
import { NavBackIcon } from '@/designsystem/icons/Icon';
import { ErrorBoundary } from '@/designsystem/layout/ErrorBoundary';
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
import { FIRST_PAGE } from '../fetch/usePageFetch';
import { hasScanner } from '../list/pageListLayout';
import { WidgetContainer } from '../list/WidgetContainer';
import { findWidgetView } from '../widgetViews';

/** Keeps the screen's header that of its page. An error screen sets its own: ours is emptied first. */
export function usePageHeader(
  params: PageRouteParams,
  { page, pageKey, beginWork }: { page?: PageResponse; pageKey: number; beginWork?: BeginWork },
  showsError: boolean,
): void {
  const navigation = useNavigation<StackNavigationProp<ParamListBase>>();
  const { theme, topInset } = useHeaderSetting();
  const isOpening = useRef(true);
  const lastPage = useRef<PageResponse>(undefined);

  // Before the first frame, which would show the header that the route starts with.
  useLayoutEffect(() => {
    // Each call draws the whole navigator again. A tab starts without a header, any other route with
    // that of the page at hand.
    const isInPlace =
      isOpening.current &&
      (params.isBottomBar ? !pageHeader(params, page).isShown : page === pageAtHand(params));
    isOpening.current = false;
    const isSetByError = showsError && !lastPage.current;
    lastPage.current = showsError ? undefined : page;
    if (!isSetByError && !isInPlace) {
      const setting = { theme, topInset, beginWork };
      navigation.setOptions(headerOptions(params, lastPage.current, setting, pageKey));
    }
  }, [navigation, params, page, pageKey, showsError, theme, topInset, beginWork]);
}

/** What every header is drawn with. */
export interface HeaderSetting {
  theme: TesselTheme;
  /** Room for the status bar that the root container has not left already. */
  topInset: number;
  /** Below the status bar. */
  height?: number;
  /** Of the page that the header belongs to. */
  beginWork?: BeginWork;
}

export function useHeaderSetting(): HeaderSetting {
  return { theme: useTheme().theme, topInset: usePlatformSafeArea().insets.top };
}

/** The navigator's options that give a page its header. */
export function headerOptions(
  params: PageRouteParams,
  page: PageResponse | undefined,
  { theme: { typography, colors, dimension }, topInset, height = 72, beginWork }: HeaderSetting,
  pageKey = FIRST_PAGE,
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
        {/* It stands outside the screen, whose boundary would not catch it. */}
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

/** The header that stands above a page. */
interface PageHeader {
  isShown: boolean;
  /** The navigator's own, the page's navigation bar, or an empty one: the page draws its bar. */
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
  // A bar that nothing can draw would leave the page without its way back.
  if (!data || !findWidgetView(type, viewType)) {
    return 'STANDARD';
  }
  const isDrawnByPage =
    hasScanner(page) || Boolean((data as { expandedWidget?: unknown }).expandedWidget);
  return isDrawnByPage ? 'EMPTY' : 'WIDGET';
}

const pages = new WeakMap<PageRouteParams, { page?: PageResponse }>();

/**
 * The copy that was in memory when these parameters were first looked at: the page that a screen
 * most likely opens with. Later answers stay the same, whatever the cache holds by then.
 */
export function pageAtHand(params: PageRouteParams): PageResponse | undefined {
  const known = pages.get(params) ?? { page: readPageFromMemory(pathOf(params.url))?.data };
  pages.set(params, known);
  return known.page;
}

/** Title and arrow stand a little below the middle of a header. */
const HEADER_DROP = isIOS ? 6 : 5;

interface BackButtonProps {
  onPress?: () => void;
  style?: ViewStyle;
}

/** The arrow at the left of a header. */
export function HeaderBackButton({ onPress = goBack, style }: BackButtonProps) {
  return (
    <Pressable
      role="button"
      aria-label="Back"
      style={[styles.button, style]}
      hitSlop={8}
      onPress={onPress}
    >
      <NavBackIcon width={24} height={24} />
    </Pressable>
  );
}

/** For the navigator: an arrow while there is something to go back to, else room for the title. */
export const backButtonIfNeeded = ({ canGoBack }: { canGoBack?: boolean }) =>
  canGoBack && <HeaderBackButton />;

const styles = StyleSheet.create({
  button: {
    paddingHorizontal: 16,
    paddingTop: HEADER_DROP,
    // Draws the title nearer, which a margin of its own would make narrower than its text.
    marginEnd: isIOS ? -20 : 0,
  },
});
