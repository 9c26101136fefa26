import { NavigationContext } from '@react-navigation/native';
import { useContext } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { tesselTypoGraphy } from '@/designsystem/tokens/typography';
import { canGoBack, goBack } from '@/navigation/navigationService';
import type { FormWidgetData } from '@/network/wire/form';
import { isAndroid } from '@/platform/system/platform';
import type { FilterFormData } from './filterRules';
import { FilterView } from './FilterView';

interface FilterFormProps {
  filterWidgetData: FormWidgetData;
  /** The filters that were applied last. */
  filterFormInitData?: FilterFormData;
  dataId?: string;
  onFilterApply: (chosen: FilterFormData) => void;
  onClearAll: () => void;
}

/** The content of a sheet with the filters for a list. Both buttons close the sheet. */
export function RenderFilterForm({
  filterWidgetData,
  filterFormInitData,
  dataId,
  onFilterApply,
  onClearAll,
}: FilterFormProps) {
  const navigation = useContext(NavigationContext);

  /** Ignores a second tap while the sheet slides out, which would close the page below. */
  function finish(change: () => void): void {
    if (navigation?.isFocused() === false) {
      return;
    }
    change();
    if (canGoBack()) {
      goBack();
    }
  }

  return (
    <>
      <Text role="heading" allowFontScaling={false} style={styles.heading}>
        Filter by
      </Text>
      <View>
        <FilterView
          dataId={dataId}
          initFormState={filterFormInitData}
          filterWidgetData={filterWidgetData}
          onApply={(chosen) => finish(() => onFilterApply(chosen))}
          onClearAll={() => finish(onClearAll)}
        />
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  heading: {
    ...tesselTypoGraphy.heading5.bold,
    marginBottom: isAndroid ? 24 : 0,
    lineHeight: 28,
    color: tesselPalette.color_secondary_500,
  },
});
