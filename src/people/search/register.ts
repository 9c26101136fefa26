/*
 * Registers the lazily loaded search page layout and, for two search widget types, a default view
 * and an 'EXPANDED' one; it exports nothing and works by being imported.
 */
import { lazyView } from '@/platform/ui/lazyView';
import { registerPageLayout } from '@/serverPages/pages/pageLayouts';
import { registerWidgetView } from '@/serverPages/pages/widgetViews';

registerPageLayout(
  'Search',
  lazyView(async () => (await import('./page/SearchPage')).SearchPage),
);

const SearchBar = lazyView(async () => (await import('./page/SearchWidget')).SearchWidget);
const Search = lazyView(async () => (await import('./page/SearchWidgetMapper')).SearchWidgetMapper);
for (const type of ['SEARCH_WIDGET', 'SEARCH_WIDGET_WITH_HEADER']) {
  registerWidgetView(type, SearchBar);
  registerWidgetView(type, Search, 'EXPANDED');
}
