/*
 * Draws a row of buttons that complete the typed address. The handles are filtered again on each
 * render from the text that the parent holds. A press hands the completed text back through
 * `setSearchInput`, so the parent treats it like typed text.
 */
import { useEffect, useRef } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import { TesselButton } from '@/designsystem/button/TesselButton';
import { keepFocus } from '@/designsystem/layout/keepFocus';
import type { SearchSuggestions } from '@/network/wire/search';
import type { ButtonValue } from '@/network/wire/value';
import { matchingHandles, withHandle } from './cardSearch';

interface Props {
  searchSuggestions?: SearchSuggestions;
  /** The text typed so far. */
  searchInput: string;
  setSearchInput: (text: string) => void;
  /** The number of results below the suggestions. */
  resultSize: number;
}

/** Suggests endings for the UPI address that is being typed, once it has an "@". */
export function SearchSuggestion({
  searchSuggestions,
  searchInput,
  setSearchInput,
  resultSize,
}: Props) {
  // Null while no handle matches, as the list isn't drawn then.
  const row = useRef<FlatList<ButtonValue>>(null);
  const handles = matchingHandles(searchSuggestions, searchInput);

  useEffect(() => {
    // Another text can leave fewer handles. Without this, the row could stay scrolled past the
    // first of them.
    row.current?.scrollToOffset({ offset: 0, animated: false });
  }, [searchInput]);

  // Without handles the wrapper is left out too, so its margin doesn't push the results down.
  return handles.length > 0 ? (
    <View {...keepFocus} style={resultSize > 0 && styles.apart}>
      <FlatList
        ref={row}
        horizontal={searchSuggestions?.orientation !== 'PORTRAIT'}
        data={handles}
        keyExtractor={(_, index) => `${index}`}
        renderItem={({ item }) => (
          <TesselButton
            value={{ ...item, type: item.type ?? 'RichButtonValue' }}
            isDisabled={item.disabled}
            onClick={() => setSearchInput(withHandle(searchInput, item))}
          />
        )}
        initialNumToRender={20}
        maxToRenderPerBatch={20}
        windowSize={5}
        keyboardShouldPersistTaps="handled"
        showsHorizontalScrollIndicator={false}
        contentContainerStyle={styles.chips}
        style={styles.row}
      />
    </View>
  ) : null;
}

const styles = StyleSheet.create({
  row: { flexGrow: 0 },
  chips: { gap: 8, marginTop: 12 },
  apart: { marginBottom: 24 },
});
