import type { PageLayoutProps } from '@/pages/pageLayouts';

/** A search over the whole screen: of its page, or of the bar that has opened it. */
export function SearchPage(_props: Partial<PageLayoutProps>) {
  return null;
}
