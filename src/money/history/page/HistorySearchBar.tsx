import { StyleSheet, View } from 'react-native';
import { FilterButton, FilterPill } from '@/designsystem/search/FilterParts';
import { SearchBar } from '@/designsystem/search/SearchBar';
import { tesselPalette } from '@/designsystem/tokens/colors';
import type { ImageValue } from '@/network/wire/value';
import { IMAGE_ASSETS } from '@/platform/assets/imageAssets';
import { staticImage } from '@/platform/assets/staticImage';
import type { HistorySearch } from './useHistorySearch';

interface Props {
  search: HistorySearch;
  /** Whether there are payments to filter. */
  canFilter: boolean;
}

/** The text field and the filters above the history. */
export function HistorySearchBar({ search, canFilter }: Props) {
  const { text, setText, pills, removePill } = search;
  const isInUse = pills.length > 0;
  return (
    <View style={styles.top}>
      <View style={styles.row}>
        <SearchBar
          searchIcon={searchImageValue}
          placeholder={searchPlaceHolder}
          autoFocus={false}
          autoCorrect={false}
          value={text}
          onChangeText={setText}
          handleInputCancel={() => setText('')}
          containerStyle={styles.bar}
          inputStyle={styles.text}
        />
        <FilterButton
          isInUse={isInUse}
          isDisabled={!canFilter}
          icon={filterIcon(canFilter, isInUse)}
          style={isInUse && styles.filterInUse}
          onPress={search.openFilters}
        />
      </View>
      {isInUse ? (
        <View style={styles.pills}>
          {pills.map((label) => (
            <FilterPill
              key={label}
              text={label}
              crossSize={16}
              style={styles.pill}
              onCancel={removePill}
            />
          ))}
        </View>
      ) : null}
    </View>
  );
}

function filterIcon(canFilter: boolean, isInUse: boolean) {
  const { FILTER_DISABLED_ICON, BLUE_FILTER_ICON, FILTER_DEFAULT_ICON } = IMAGE_ASSETS;
  return canFilter ? (isInUse ? BLUE_FILTER_ICON : FILTER_DEFAULT_ICON) : FILTER_DISABLED_ICON;
}

const searchPlaceHolder = 'Search by name or number';
const searchImageValue: ImageValue = {
  type: 'ImageValue',
  source: staticImage('app/search.png'),
  alternateText: 'search icon',
  height: 20,
  width: 20,
};

const styles = StyleSheet.create({
  top: { paddingHorizontal: 24 },
  row: { flexDirection: 'row', gap: 8, paddingBottom: 10 },
  bar: { flex: 1, height: 56, borderRadius: 8, backgroundColor: tesselPalette.white },
  text: { fontSize: 16, lineHeight: 18 },
  filterInUse: { backgroundColor: tesselPalette.color_secondary_500 },
  pills: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 8 },
  pill: {
    maxWidth: '100%',
    marginBottom: 8,
    borderWidth: 1,
    borderColor: tesselPalette.color_secondary_200,
  },
});
