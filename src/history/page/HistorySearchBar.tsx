import { Image, Pressable, StyleSheet, View } from 'react-native';
import { SearchBar } from '@/designsystem/search/SearchBar';
import { TextView } from '@/designsystem/text/TextView';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { FontWeight } from '@/designsystem/tokens/typography';
import type { ImageValue } from '@/network/wire/value';
import { IMAGE_ASSETS } from '@/platform/assets/imageAssets';
import { staticImage } from '@/platform/assets/staticImage';
import type { HistorySearch } from './useHistorySearch';

interface Props {
  search: HistorySearch;
  /** There are payments to filter. */
  canFilter: boolean;
}

/** The top of the history: what the user looks for. */
export function HistorySearchBar({ search, canFilter }: Props) {
  const { text, setText, pills, removePill } = search;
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
          isInUse={pills.length > 0}
          isDisabled={!canFilter}
          onPress={search.openFilters}
        />
      </View>
      {pills.length > 0 ? (
        <View style={styles.pills}>
          {pills.map((label) => (
            <Pill key={label} label={label} onPress={() => removePill(label)} />
          ))}
        </View>
      ) : null}
    </View>
  );
}

interface FilterButtonProps {
  isInUse: boolean;
  isDisabled: boolean;
  onPress: () => void;
}

function FilterButton({ isInUse, isDisabled, onPress }: FilterButtonProps) {
  const icon = isDisabled
    ? IMAGE_ASSETS.FILTER_DISABLED_ICON
    : isInUse
      ? IMAGE_ASSETS.BLUE_FILTER_ICON
      : IMAGE_ASSETS.FILTER_DEFAULT_ICON;
  return (
    <Pressable
      role="button"
      aria-label={isInUse ? 'Filter, in use' : 'Filter'}
      disabled={isDisabled}
      style={({ pressed }) => [styles.button, isInUse && styles.inUse, pressed && styles.pressed]}
      onPress={onPress}
    >
      <Image source={icon} style={styles.buttonIcon} />
    </Pressable>
  );
}

function Pill({ label, onPress }: { label: string; onPress: () => void }) {
  return (
    <Pressable
      role="button"
      aria-label={`Remove the filter ${label}`}
      style={({ pressed }) => [styles.pill, pressed && styles.pressed]}
      onPress={onPress}
    >
      <TextView weight={FontWeight.Semi} style={styles.pillText}>
        {label}
      </TextView>
      <Image source={IMAGE_ASSETS.FILTER_REMOVE_ICON} style={styles.pillIcon} />
    </Pressable>
  );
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
  button: {
    width: 56,
    height: 56,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: 8,
    borderColor: tesselPalette.color_gray_300,
    backgroundColor: tesselPalette.white,
  },
  buttonIcon: { width: 24, height: 24 },
  inUse: { backgroundColor: tesselPalette.color_secondary_500 },
  pressed: { opacity: 0.7 },
  pills: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 8 },
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    maxWidth: '100%',
    marginBottom: 8,
    padding: 8,
    borderWidth: 1,
    borderRadius: 8,
    borderColor: tesselPalette.color_secondary_200,
    backgroundColor: tesselPalette.color_secondary_500,
  },
  pillText: { flexShrink: 1, fontSize: 14, lineHeight: 18, color: tesselPalette.white },
  pillIcon: { width: 16, height: 16 },
});
