import type { PageLayoutProps } from '../pageLayouts';

/** A strip of titles over a row of pages, each fetched by itself. */
export function TabViewPage(_props: PageLayoutProps) {
  return null;
}
