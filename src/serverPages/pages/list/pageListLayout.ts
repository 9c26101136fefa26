import type { KeyboardAvoidingViewProps, ViewStyle } from 'react-native';
import type { EdgeInsets } from 'react-native-safe-area-context';
import type { TabBarStyle } from '@/designsystem/layout/useTabBarStyle';
import { flex } from '@/designsystem/styles/styleReaders';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import { ScreenType } from '@/navigation/Routes';
import type { LayoutParams, PageLayoutParams, PageResponse, Slot } from '@/network/wire/page';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import { listOf } from '@/platform/json';
import { actuatedNormalizeVertical } from '@/platform/system/windowSize';
import { WidgetTypeV4 } from '../widgetViews';

/** Whether the camera fills the whole page, including its header. */
export function hasScanner(page?: PageResponse): boolean {
  return listOf(page?.slots).some(isScanner);
}

/** The slots that the list of a page draws. The camera is drawn by the layout of the page. */
export function listedSlots(page: PageResponse): Slot[] {
  return listOf(page.slots).filter((slot) => !isScanner(slot));
}

const isScanner = ({ widget }: Slot) => widget?.type === WidgetTypeV4.QRCODE_SCANNER_WIDGET;

type Surroundings = Pick<TabBarStyle, 'coveredHeight' | 'tabBarPaddingBottom'> & {
  insets: EdgeInsets;
  isBottomBar?: boolean;
  ignoreBottombarSpace?: boolean;
};

/**
 * The style of a page's content. It is at least as high as the screen, and its padding keeps the
 * last slots clear of the bottom tabs and the bottom inset.
 */
export function pageContentStyle(
  layoutParams: PageLayoutParams | undefined,
  { coveredHeight, tabBarPaddingBottom, insets, isBottomBar, ignoreBottombarSpace }: Surroundings,
): ViewStyle {
  // In a browser, the page's own `flex` would shrink a long page to the height of the screen.
  const { flex: _, ...layout } = getStyleFromLayoutDetails(layoutParams) ?? {};
  const style: ViewStyle = { flexGrow: 1, ...layout };
  if (ignoreBottombarSpace) {
    return style;
  }
  const paddingBottom = isBottomBar
    ? coveredHeight + tabBarPaddingBottom - insets.bottom
    : Number(layout.paddingBottom ?? 0) + insets.bottom;
  return { ...style, paddingBottom };
}

/** These pages keep their fields clear of the keyboard themselves. */
const pagesWithOwnKeyboardRoom = new Set<string | undefined>([
  '/homepage',
  '/upi_lite/onboarding',
  '/upi_lite/addmoney',
]);
const growingPages = new Set<string | undefined>(['/txn/paymode/status', 'nudge']);

/** How a page makes room for the keyboard, or `undefined` if it makes none. */
export function keyboardRoom(
  { url, screenType }: Partial<PageRouteParams>,
  insets: EdgeInsets,
): Pick<KeyboardAvoidingViewProps, 'style' | 'behavior' | 'keyboardVerticalOffset'> | undefined {
  if (pagesWithOwnKeyboardRoom.has(url)) {
    return undefined;
  }
  const isGrowing = screenType === ScreenType.BottomSheet || growingPages.has(url);
  return {
    // In a sheet that is lower than the page, the list has to shrink so that it scrolls.
    style: isGrowing ? { flexGrow: 1, flexShrink: 1 } : { flex: 1 },
    behavior: url === '/login' ? 'padding' : 'height',
    keyboardVerticalOffset: actuatedNormalizeVertical(keyboardOffset(url, insets)),
  };
}

function keyboardOffset(url: string | undefined, { top, bottom }: EdgeInsets): number {
  const bothInsets = top + bottom;
  if (bothInsets <= 76) {
    return 76;
  }
  return bothInsets - 12 + (url?.includes('/cbc/lead/basic-details') ? 24 : 0);
}

const { normalizeHorizontal, normalizeVertical } = tesselDimension;

/** Turns the layout parameters of a page, a slot or a list of cards into a view style. */
export function getStyleFromLayoutDetails(
  details: LayoutParams | undefined,
): ViewStyle | undefined {
  if (!details) {
    return undefined;
  }
  const padding = sidesIn(details.padding);
  const margin = sidesIn(details.margin);
  return {
    backgroundColor: details.backgroundColor,
    paddingTop: normalizeVertical(padding.top),
    paddingBottom: normalizeVertical(padding.bottom),
    paddingLeft: normalizeHorizontal(padding.left),
    paddingRight: normalizeHorizontal(padding.right),
    marginTop: normalizeVertical(margin.top),
    marginBottom: normalizeVertical(margin.bottom),
    marginLeft: normalizeHorizontal(margin.left),
    marginRight: normalizeHorizontal(margin.right),
    borderRadius: normalizeHorizontal(radiusIn(details.borderRadius)),
    borderTopRightRadius: details.borderTopRightRadius || 0,
    borderTopLeftRadius: details.borderTopLeftRadius || 0,
    borderBottomLeftRadius: details.borderBottomLeftRadius || 0,
    borderBottomRightRadius: details.borderBottomRightRadius || 0,
    flex: flex(details.flex),
  };
}

interface Sides {
  top: number;
  right: number;
  bottom: number;
  left: number;
}

/**
 * Reads one to four whole numbers of pixels in the order of CSS. Unlike in CSS, the left side is 0
 * if there are three numbers.
 */
function sidesIn(shorthand: string | undefined): Sides {
  const isReadable = /^\d+px( +\d+px){0,3}$/.test(shorthand ?? '');
  const values = isReadable ? (shorthand ?? '').split(/ +/).map((size) => parseInt(size, 10)) : [];
  const [top = 0, right = top, bottom = top, left = values.length === 3 ? 0 : right] = values;
  return { top, right, bottom, left };
}

/** Reads a number before any unit of two letters. All other values count as 0. */
function radiusIn(text: unknown): number {
  const digits = typeof text === 'string' ? text.slice(0, -2) : '';
  return /^\d+$/.test(digits) ? Number(digits) : 0;
}
