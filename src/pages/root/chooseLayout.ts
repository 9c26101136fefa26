import { ledgerPageUrl } from '@/history/transactionAddress';
import { ScreenType } from '@/navigation/ScreenType';
import type { PageResponse } from '@/network/wire/PageResponse';
import { listOf } from '@/platform/json/listOf';
import type { PageLayoutName } from '../pageLayouts';

/** How a page is drawn: as a sheet, as an error, not at all, by a layout of its own, or plainly. */
export type LayoutChoice =
  | { kind: 'SHEET'; content: 'PAGE' | 'LOADER' | 'ERROR' | 'NOTHING'; errorType?: string }
  | { kind: 'ERROR'; errorType: string }
  | { kind: 'NOTHING' }
  | { kind: 'OWN'; name: PageLayoutName }
  | { kind: 'LIST' };

interface PageState {
  /** Path of the page. */
  path: string;
  screenType?: string;
  page?: PageResponse;
  errorType?: string;
  isLoading: boolean;
  isOnline: boolean;
  /** The ledger can be searched and filtered, which only its own layout offers. */
  hasLedgerFilter: boolean;
}

const ownLayouts: readonly (string | undefined)[] = [
  'WebView',
  'TabView',
  'Search',
  'TABS_SLOT',
  'Recharge',
  'BillsHistory',
  'AmountInput',
  'TxnDetailV3',
] satisfies PageLayoutName[];

const pageTypes: readonly (string | undefined)[] = [
  'SPLIT_BOTTOM_SHEET_VIEW',
  'ANIMATED_MULTI_WIDGET_PAGE',
] satisfies PageLayoutName[];

export function chooseLayout(state: PageState): LayoutChoice {
  const { path, screenType, page, errorType, isLoading, isOnline, hasLedgerFilter } = state;
  if (screenType === ScreenType.BottomSheet) {
    const content = page ? 'PAGE' : isLoading ? 'LOADER' : errorType ? 'ERROR' : 'NOTHING';
    return { kind: 'SHEET', content, errorType };
  }
  if (errorType) {
    return { kind: 'ERROR', errorType };
  }
  if (!page) {
    if (screenType !== ScreenType.WebView) {
      return { kind: 'NOTHING' };
    }
    return isOnline
      ? { kind: 'OWN', name: 'WebView' }
      : { kind: 'ERROR', errorType: 'NO_INTERNET' };
  }
  if (path === ledgerPageUrl && hasLedgerFilter) {
    return { kind: 'OWN', name: 'LEDGER' };
  }
  if (ownLayouts.includes(screenType)) {
    return { kind: 'OWN', name: screenType as PageLayoutName };
  }
  if (hasScanner(page)) {
    return { kind: 'OWN', name: 'CAMERA' };
  }
  const pageType = page.pageData?.layoutParams?.pageType;
  return pageTypes.includes(pageType)
    ? { kind: 'OWN', name: pageType as PageLayoutName }
    : { kind: 'LIST' };
}

/** The camera fills the page, header included. */
export function hasScanner(page?: PageResponse): boolean {
  return listOf(page?.slots).some(({ widget }) => widget?.type === 'QRCODE_SCANNER_WIDGET');
}
