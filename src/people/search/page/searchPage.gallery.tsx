/*
 * Lists sample states of the search bar and the search page for the gallery. `bar` and `search`
 * build an entry from one record, which is both stored in the entry and drawn, so the two can't
 * differ.
 */
import { View } from 'react-native';
import type { GalleryEntry } from '@/gallery/GalleryEntry';
import type { SearchWidgetData } from '@/network/wire/search';
import { staticImage } from '@/platform/assets/staticImage';
import { SearchPageWidget } from './SearchPageWidget';
import { SearchWidget } from './SearchWidget';

const searchBar: SearchWidgetData['searchBar'] = {
  value: {
    searchIcon: { source: staticImage('app/search.png'), width: 20, height: 20 },
    searchHint: { text: 'Bank or UPI ID' },
    borderColor: '#4D43FE',
    backgroundColor: '#FFFFFF',
  },
};

const banks = ['Axis Bank', 'Kotak Bank'].map((text) => ({
  type: 'PrimitiveCard',
  title: { value: { text } },
}));

const bar = (name: string, record: SearchWidgetData): GalleryEntry => ({
  name,
  record,
  draw: () => <SearchWidget widgetData={record} />,
});

const search = (name: string, record: SearchWidgetData): GalleryEntry => ({
  name,
  record,
  // The page takes its height from its parent through `flex: 1`, so the sample gives it a fixed
  // one.
  draw: () => (
    <View style={{ height: 400 }}>
      <SearchPageWidget widgetData={record} />
    </View>
  ),
});

/**
 * In the last entry the handles appear once an "@" is typed. It has no providers, so no text finds
 * a card there.
 */
export const gallery: GalleryEntry[] = [
  bar('Opens a search', { searchBar }),
  bar('Without a look of its own', {}),
  search('Search in a list', {
    searchBar,
    dataProviders: [{ type: 'PRE_FETCHED', searchValues: banks }],
  }),
  search('Search with handles', {
    suggestions: {
      type: 'VPA_HANDLE',
      suggestionsComponents: ['@kavora', '@okbizaxis'].map((title) => ({
        value: { title, actualTitle: title, buttonViewType: 'OUTLINE' },
      })),
    },
  }),
];
