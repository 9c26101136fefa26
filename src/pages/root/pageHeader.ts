/*
 * Works out what header a page gets from the route's parameters and the page itself. The page may
 * be absent: every field then falls back to the parameters or a default, so a header can be set at
 * once and worked out again when the page arrives. The result is plain data; turning it into
 * navigator options is left to the caller.
 */
import { tesselPalette } from '@/designsystem/tokens/tesselPalette';
import { AnimationType } from '@/navigation/AnimationType';
import { ScreenType } from '@/navigation/ScreenType';
import type { PageResponse } from '@/network/wire/PageResponse';
import type { PageRouteParams } from '@/network/wire/PageRouteParams';
import { findWidgetView } from '../widgetViews';
import { hasScanner } from './chooseLayout';

/** The header that stands above a page. */
export interface PageHeader {
  isShown: boolean;
  /** The navigator's own, the page's navigation bar, or an empty one: the page draws its bar. */
  bar: 'STANDARD' | 'WIDGET' | 'EMPTY';
  title: string;
  /**
   * False only for the text 'true' in `backDisabled`; the boolean true is not equal to it and
   * keeps the button.
   */
  hasBackButton: boolean;
  /**
   * Compared as a number: true, 1 and '1' stop the swipe, while the text 'true' becomes NaN and
   * leaves it on.
   */
  canSwipeBack: boolean;
  elevation: number;
  backgroundColor: string;
  isFading: boolean;
}

/**
 * Typed to admit undefined, so that a missing screen or page type can be looked up and simply is
 * not found.
 */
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
  // Without a page or a bar the empty object leaves all three undefined, which ends in STANDARD.
  const { type, viewType, data } = page?.pageData?.navigationBar ?? {};
  // A bar that nothing can draw would leave the page without its way back.
  if (!data || !findWidgetView(type, viewType)) {
    return 'STANDARD';
  }
  const isDrawnByPage =
    hasScanner(page) || Boolean((data as { expandedWidget?: unknown }).expandedWidget);
  return isDrawnByPage ? 'EMPTY' : 'WIDGET';
}
