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

/** The camera fills its page, header included: the layout of the page draws it, never the list. */
export function hasScanner(page?: PageResponse): boolean {
  return listOf(page?.slots).some(isScanner);
}

export function listedSlots(page: PageResponse): Slot[] {
  return listOf(page.slots).filter((slot) => !isScanner(slot));
}

const isScanner = ({ widget }: Slot) => widget?.type === WidgetTypeV4.QRCODE_SCANNER_WIDGET;

type Surroundings = Pick<TabBarStyle, 'coveredHeight' | 'tabBarPaddingBottom'> & {
  insets: EdgeInsets;
  isBottomBar?: boolean;
  ignoreBottombarSpace?: boolean;
};

/** Of the list's content: as high as the screen at least, and clear of what lies over its end. */
export function pageContentStyle(
  layoutParams: PageLayoutParams | undefined,
  { coveredHeight, tabBarPaddingBottom, insets, isBottomBar, ignoreBottombarSpace }: Surroundings,
): ViewStyle {
  // The page's own `flex` would let a long page shrink to the screen in a browser.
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

/** These pages move their own fields clear of the keyboard. */
const pagesWithOwnKeyboardRoom = new Set<string | undefined>([
  '/homepage',
  '/upi_lite/onboarding',
  '/upi_lite/addmoney',
]);
const growingPages = new Set<string | undefined>(['/txn/paymode/status', 'nudge']);

/** How a page makes room for the keyboard; nothing for a page that does not. */
export function keyboardRoom(
  { url, screenType }: Partial<PageRouteParams>,
  insets: EdgeInsets,
): Pick<KeyboardAvoidingViewProps, 'style' | 'behavior' | 'keyboardVerticalOffset'> | undefined {
  if (pagesWithOwnKeyboardRoom.has(url)) {
    return undefined;
  }
  const isGrowing = screenType === ScreenType.BottomSheet || growingPages.has(url);
  return {
    // Shrinks with a sheet that is not high enough for it, so that the list scrolls.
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

/** How a page, a slot or a list of cards lies in its surroundings, as a view style. */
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

/** One to four whole pixel numbers in the order of CSS; of three, none is for the left side. */
function sidesIn(shorthand: string | undefined): Sides {
  const isReadable = /^\d+px( +\d+px){0,3}$/.test(shorthand ?? '');
  const values = isReadable ? (shorthand ?? '').split(/ +/).map((size) => parseInt(size, 10)) : [];
  const [top = 0, right = top, bottom = top, left = values.length === 3 ? 0 : right] = values;
  return { top, right, bottom, left };
}

/** The number before a unit of two letters, whichever it is; 0 for any other value. */
function radiusIn(text: unknown): number {
  const digits = typeof text === 'string' ? text.slice(0, -2) : '';
  return /^\d+$/.test(digits) ? Number(digits) : 0;
}
