import type { ComponentType } from 'react';
import { ScreenType } from '@/navigation/Routes';
import type { PageResponse } from '@/network/wire/page';
import { loadAhead } from '@/platform/ui/lazyView';
import { ledgerPageUrl } from './fetch/transactionAddress';
import { hasScanner } from './list/pageListLayout';

/** The props of each page layout. */
export interface PageLayoutProps {
  page: PageResponse;
  /** The address of the page, with its query. */
  url: string;
  /** Whether to show that this page is being fetched. */
  isLoading: boolean;
  onRefresh: () => void;
  /** When the app received the page on screen, in epoch milliseconds. */
  updatedAt?: number;
  /** When the app requested its newest answer for this page, in epoch milliseconds. */
  askedAt?: number;
}

// The screen types and page types that have a special layout. The layout has the same name.
const screenTypes = [
  'WebView',
  'TabView',
  'Search',
  'TABS_SLOT',
  'Recharge',
  'BillsHistory',
  'AmountInput',
  'TxnDetailV3',
] as const;
const pageTypes = ['SPLIT_BOTTOM_SHEET_VIEW', 'ANIMATED_MULTI_WIDGET_PAGE'] as const;

/** The special layouts. All other pages are a plain list of slots. */
export type PageLayoutName =
  | (typeof screenTypes)[number]
  | (typeof pageTypes)[number]
  | 'LEDGER'
  | 'CAMERA';

const layouts = new Map<PageLayoutName, ComponentType<PageLayoutProps>>();

/**
 * Registers a special layout. Pages whose layout isn't registered are drawn as a plain list. The
 * first layout that is registered for a name stays.
 */
export function registerPageLayout(
  name: PageLayoutName,
  layout: ComponentType<PageLayoutProps>,
): void {
  if (!layouts.has(name)) {
    layouts.set(name, layout);
  }
}

export function findPageLayout(name: PageLayoutName): ComponentType<PageLayoutProps> | undefined {
  return layouts.get(name);
}

/**
 * Loads the code of a screen type's layout while the page is still being fetched. The type is known
 * before the page arrives.
 */
export function loadScreenLayout(screenType?: string): void {
  loadAhead(layouts.get(screenType as PageLayoutName));
}

/** How a page is drawn. "OWN" means a special layout, and "LIST" the plain list of slots. */
export type LayoutChoice =
  | { kind: 'SHEET'; content: 'PAGE' | 'LOADER' | 'ERROR' | 'NOTHING'; errorType?: string }
  | { kind: 'ERROR'; errorType: string }
  | { kind: 'NOTHING' }
  | { kind: 'OWN'; name: PageLayoutName }
  | { kind: 'LIST' };

interface PageState {
  /** The path of the page, without its query. */
  path: string;
  screenType?: string;
  page?: PageResponse;
  errorType?: string;
  isLoading: boolean;
  isOnline: boolean;
  /** Whether users may search and filter the ledger. Only its special layout offers that. */
  hasLedgerFilter: boolean;
}

export function chooseLayout(state: PageState): LayoutChoice {
  const { path, screenType, page, errorType, isLoading, isOnline, hasLedgerFilter } = state;
  if (screenType === ScreenType.BottomSheet) {
    const content = page ? 'PAGE' : isLoading ? 'LOADER' : errorType ? 'ERROR' : 'NOTHING';
    return { kind: 'SHEET', content, errorType };
  }
  // A web page isn't fetched from the backend. If there is a page or an error, it belongs to the
  // page that this screen showed before.
  if (screenType === ScreenType.WebView) {
    return isOnline
      ? { kind: 'OWN', name: 'WebView' }
      : { kind: 'ERROR', errorType: 'NO_INTERNET' };
  }
  if (errorType) {
    return { kind: 'ERROR', errorType };
  }
  if (!page) {
    return { kind: 'NOTHING' };
  }
  if (path === ledgerPageUrl && hasLedgerFilter) {
    return { kind: 'OWN', name: 'LEDGER' };
  }
  const ofScreen = screenTypes.find((type) => type === screenType);
  if (ofScreen) {
    return { kind: 'OWN', name: ofScreen };
  }
  if (hasScanner(page)) {
    return { kind: 'OWN', name: 'CAMERA' };
  }
  const ofPage = pageTypes.find((type) => type === page.pageData?.layoutParams?.pageType);
  return ofPage ? { kind: 'OWN', name: ofPage } : { kind: 'LIST' };
}
