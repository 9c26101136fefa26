import type { ComponentType } from 'react';
import { ScreenType } from '@/navigation/Routes';
import type { PageResponse } from '@/network/wire/page';
import { loadAhead } from '@/platform/ui/lazyView';
import { ledgerPageUrl } from './fetch/transactionAddress';
import { hasScanner } from './list/pageListLayout';

/** What the layout of a page receives. */
export interface PageLayoutProps {
  page: PageResponse;
  /** Address of the page, with its query. */
  url: string;
  /** A fetch of this page is under way. */
  isLoading: boolean;
  onRefresh: () => void;
  /** Epoch milliseconds of the copy on screen. */
  updatedAt?: number;
  /** When the newest answer for this page was asked for, in epoch milliseconds. */
  askedAt?: number;
}

/** Screen types and page types that have a layout of their own, named like them. */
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

/** The layouts other than the plain list of slots. */
export type PageLayoutName =
  | (typeof screenTypes)[number]
  | (typeof pageTypes)[number]
  | 'LEDGER'
  | 'CAMERA';

const layouts = new Map<PageLayoutName, ComponentType<PageLayoutProps>>();

/** A feature brings the layout of its pages; until then they are drawn as plain lists. */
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

/** A screen's type names its layout before the page is there: their code and the page come together. */
export function loadScreenLayout(screenType?: string): void {
  loadAhead(layouts.get(screenType as PageLayoutName));
}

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

export function chooseLayout(state: PageState): LayoutChoice {
  const { path, screenType, page, errorType, isLoading, isOnline, hasLedgerFilter } = state;
  if (screenType === ScreenType.BottomSheet) {
    const content = page ? 'PAGE' : isLoading ? 'LOADER' : errorType ? 'ERROR' : 'NOTHING';
    return { kind: 'SHEET', content, errorType };
  }
  // Whatever the screen has fetched belongs to the page that it showed before.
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
