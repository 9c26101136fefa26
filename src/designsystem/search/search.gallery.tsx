/*
 * Lists sample states of the search bar and of the views that stand in for results, each as a name
 * and a function that draws it. A small wrapper keeps the text for the bar, which has no text
 * state itself.
 */
import { useState } from 'react';
import type { GalleryEntry } from '@/gallery/GalleryEntry';
import { staticImage } from '@/platform/assets/staticImage';
import { SearchBar } from './SearchBar';
import { EmptyComponent, NO_RESULT_FOUND, NoResult, SearchLoading } from './SearchStates';

/**
 * `type` is added where the bar is drawn. In this object, TypeScript would widen it to `string`.
 */
const searchIcon = { source: staticImage('app/search.png'), width: 20, height: 20 };

function Search({ start, isLoading }: { start: string; isLoading?: boolean }) {
  // `start` is just the first text. Typing and the cross change this state, and a later `start` is
  // ignored.
  const [text, setText] = useState(start);
  return (
    <SearchBar
      searchIcon={{ type: 'ImageValue', ...searchIcon }}
      containerStyle={{ height: 56, borderRadius: 8 }}
      placeholder="Search by name or number"
      autoFocus={false}
      isLoading={isLoading}
      value={text}
      onChangeText={setText}
      handleInputCancel={() => setText('')}
    />
  );
}

export const gallery: GalleryEntry[] = [
  { name: 'Search bar', draw: () => <Search start="" /> },
  { name: 'With a text', draw: () => <Search start="Meera" /> },
  { name: 'While it searches', draw: () => <Search start="Meera" isLoading /> },
  { name: 'Nothing typed yet', draw: () => <EmptyComponent title="Enter a UPI ID" /> },
  { name: 'Search under way', draw: () => <SearchLoading /> },
  { name: 'Nothing found', draw: () => <NoResult title={NO_RESULT_FOUND} /> },
];
