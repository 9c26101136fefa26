/*
 * Draws a filter button, a row of removable pills and a row of category tabs. The components keep
 * no state: what is applied or selected comes in through props, and a tap goes back to the parent
 * through a callback. Both rows scroll sideways through the shared `Row`.
 */
import { ScrollView, StyleSheet, View, type ScrollViewProps } from 'react-native';
import { keepFocus } from '@/designsystem/layout/keepFocus';
import { ChoiceArea } from '@/designsystem/options/ChoiceArea';
import { FilterButton, FilterPill } from '@/designsystem/search/FilterParts';
import { TesselRichTextView } from '@/designsystem/text/RichTextView';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import { FontWeight, TypographyVariant } from '@/designsystem/tokens/typography';
import { IMAGE_ASSETS } from '@/platform/assets/imageAssets';

interface ButtonProps {
  /**
   * Reaches `FilterButton` as well as the dot, since all props are spread into it.
   */
  isInUse: boolean;
  onPress: () => void;
}

/** Opens the filters. A dot shows that some are applied. */
export const PlanFilterButton = (props: ButtonProps) => (
  <View {...keepFocus}>
    <FilterButton {...props} icon={IMAGE_ASSETS.FILTER_DEFAULT_ICON} style={styles.button} />
    {props.isInUse && <View style={styles.dot} />}
  </View>
);

interface PillsProps {
  titles: readonly string[];
  onRemove: (title: string) => void;
}

/**
 * The key joins title and index, so two equal titles still get different keys, such as `5G-0` and
 * `5G-1`.
 */
export const FilterPills = ({ titles, onRemove }: PillsProps) => (
  <View {...keepFocus} style={styles.pills}>
    <Row>
      {titles.map((title, index) => (
        <FilterPill key={`${title}-${index}`} text={title} crossSize={20} onCancel={onRemove} />
      ))}
    </Row>
  </View>
);

interface CategoriesProps {
  /**
   * These have to be unique, since a name is the key of its tab and is also what `selected` is
   * compared with.
   */
  names: readonly string[];
  /**
   * If this matches none of the names, no tab is marked.
   */
  selected: string;
  onSelect: (name: string) => void;
}

export const Categories = ({ names, selected, onSelect }: CategoriesProps) => (
  <View {...keepFocus} style={styles.categories}>
    <Row role="tablist">
      {names.map((name) => {
        const isSelected = name === selected;
        return (
          <ChoiceArea
            key={name}
            role="tab"
            isChecked={isSelected}
            style={[styles.category, isSelected && styles.selected]}
            onPress={() => onSelect(name)}
          >
            <TesselRichTextView
              richTextValue={{ text: name }}
              variant={TypographyVariant.Subtitle1}
              weight={isSelected ? FontWeight.Semi : FontWeight.Medium}
              style={[styles.name, isSelected && styles.selectedName]}
            />
          </ChoiceArea>
        );
      })}
    </Row>
  </View>
);

/**
 * With `handled`, a tap on a pill or tab works while the keyboard is open, instead of only closing
 * it.
 */
const Row = (props: Pick<ScrollViewProps, 'role' | 'children'>) => (
  <ScrollView
    {...props}
    horizontal
    keyboardShouldPersistTaps="handled"
    showsHorizontalScrollIndicator={false}
    contentContainerStyle={styles.row}
  />
);

const { normalizeVertical } = tesselDimension;
/**
 * Serves as width and height alike, so the button stays square on all screens.
 */
const size = normalizeVertical(56);

/**
 * The dot hangs over the button's corner through its negative offsets, and it lets touches pass,
 * so that a tap on it still reaches the button.
 */
const styles = StyleSheet.create({
  button: { width: size, height: size },
  dot: {
    position: 'absolute',
    top: -4,
    right: -3,
    width: 12,
    height: 12,
    borderRadius: 6,
    backgroundColor: tesselPalette.color_pink_600,
    pointerEvents: 'none',
  },
  row: { gap: 8 },
  pills: { marginTop: normalizeVertical(12) },
  categories: {
    marginTop: normalizeVertical(12),
    borderBottomWidth: 1,
    borderBottomColor: tesselPalette.color_gray_300,
  },
  category: { paddingVertical: 8, paddingHorizontal: 8 },
  selected: { borderBottomWidth: 2, borderBottomColor: tesselPalette.black },
  name: { fontSize: 14, lineHeight: 18, color: tesselPalette.color_gray_500 },
  selectedName: { color: tesselPalette.color_gray_800 },
});
