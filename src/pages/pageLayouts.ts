import type { ComponentType } from 'react';
import type { PageResponse } from '@/network/wire/page';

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
}

/**
 * The layouts other than the plain list of slots: by screen type, by page type, and three that the
 * page itself asks for.
 */
export type PageLayoutName =
  | 'WebView'
  | 'TabView'
  | 'Search'
  | 'TABS_SLOT'
  | 'Recharge'
  | 'BillsHistory'
  | 'AmountInput'
  | 'TxnDetailV3'
  | 'LEDGER'
  | 'CAMERA'
  | 'SPLIT_BOTTOM_SHEET_VIEW'
  | 'ANIMATED_MULTI_WIDGET_PAGE';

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
