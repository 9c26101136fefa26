/*
 * Draws the search bar of the history for the gallery: plain, without the filter option, and with
 * several pills, one of them long.
 */
import type { GalleryEntry } from '@/gallery/GalleryEntry';
import { HistorySearchBar } from './HistorySearchBar';
import { useHistorySearch } from './useHistorySearch';

interface Props {
  pills?: readonly string[];
  canFilter?: boolean;
}

function Search({ pills = [], canFilter = true }: Props) {
  // The given pills must come after the spread, or the hook's own, empty at first, would replace
  // them.
  return <HistorySearchBar search={{ ...useHistorySearch(), pills }} canFilter={canFilter} />;
}

export const gallery: GalleryEntry[] = [
  { name: 'Search in the history', draw: () => <Search /> },
  { name: 'Search in an empty history', draw: () => <Search canFilter={false} /> },
  {
    name: 'Search with filters',
    draw: () => (
      <Search pills={['Jalgaon Peoples Co-operative Bank Limited CC 1001', 'Failed', 'Paid']} />
    ),
  },
];
