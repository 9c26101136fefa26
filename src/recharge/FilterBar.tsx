import { Pressable, ScrollView, StyleSheet, View, type ScrollViewProps } from 'react-native';
import { TesselImageComponent } from '@/designsystem/image/ImageComponent';
import { keepFocus } from '@/designsystem/layout/keepFocus';
import { ChoiceArea } from '@/designsystem/options/ChoiceArea';
import { TesselRichTextView } from '@/designsystem/text/RichTextView';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import { FontWeight, TypographyVariant } from '@/designsystem/tokens/typography';
import type { ImageValue } from '@/network/wire/value';
import { IMAGE_ASSETS } from '@/platform/assets/imageAssets';
import { FilterPill } from './FilterPill';

interface ButtonProps {
  isInUse: boolean;
  onPress: () => void;
}

/** Opens the filters. A dot says that some are applied. */
export const FilterButton = ({ isInUse, onPress }: ButtonProps) => (
  <View {...keepFocus}>
    <Pressable
      role="button"
      aria-label={isInUse ? 'Filter, in use' : 'Filter'}
      style={({ pressed }) => [styles.button, pressed && styles.pressed]}
      onPress={onPress}
    >
      <View aria-hidden>
        <TesselImageComponent value={filterIcon} />
      </View>
    </Pressable>
    {isInUse && <View style={styles.dot} />}
  </View>
);

interface PillsProps {
  titles: readonly string[];
  onRemove: (title: string) => void;
}

export const FilterPills = ({ titles, onRemove }: PillsProps) => (
  <View {...keepFocus} style={styles.pills}>
    <Row>
      {titles.map((title, index) => (
        <FilterPill key={`${title}-${index}`} text={title} onCancel={onRemove} />
      ))}
    </Row>
  </View>
);

interface CategoriesProps {
  names: readonly string[];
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

const Row = (props: Pick<ScrollViewProps, 'role' | 'children'>) => (
  <ScrollView
    {...props}
    horizontal
    keyboardShouldPersistTaps="handled"
    showsHorizontalScrollIndicator={false}
    contentContainerStyle={styles.row}
  />
);

const filterIcon: ImageValue = {
  type: 'ImageValue',
  requireSource: IMAGE_ASSETS.FILTER_DEFAULT_ICON,
  alternateText: 'filter icon',
  width: 24,
  height: 24,
};

const { normalizeVertical } = tesselDimension;
const size = normalizeVertical(56);

const styles = StyleSheet.create({
  button: {
    width: size,
    height: size,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: 8,
    borderColor: tesselPalette.color_gray_300,
    backgroundColor: tesselPalette.white,
  },
  pressed: { opacity: 0.7 },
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
