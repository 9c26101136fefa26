import { NavigationContext } from '@react-navigation/native';
import { use, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { canGoBack, goBack, navigate } from '@/navigation/navigationService';
import { Routes } from '@/navigation/Routes';
import type { RechargeCardsSearchWidgetData, RechargeFilterState } from '@/network/wire/recharge';
import { listOf } from '@/platform/json';
import { isIOS } from '@/platform/system/platform';
import { useOneAtATime } from '@/serverPages/actions/useTapAction';
import { watchAccess } from '@/session/session';
import { reportPicker } from './pickerEvents';
import { filtersIn, filterTitles } from './pickerState';
import { RechargeDetailsBottomSheet } from './PlanDetailsSheet';
import type { ChangePicker } from './usePicker';

/**
 * The code of forms is loaded by the first tap, not with the page. The React Compiler skips hooks
 * with an `import()` inside, and all plans would then be drawn again for each letter that is typed.
 */
const loadFilterSheet = () => import('@/serverPages/forms/filter/FilterSheet');

/** Opens the sheets with the filters and with the details of a plan. */
export function usePickerSheets(
  { data, style, filters: form, rechargeAction }: RechargeCardsSearchWidgetData,
  change: ChangePicker,
) {
  const navigation = use(NavigationContext);
  const openAlone = useOneAtATime();

  async function openFilterSheet(applied: RechargeFilterState): Promise<void> {
    const mayOpen = watchAccess();
    const { RenderFilterForm } = await loadFilterSheet();
    if (form?.data && mayOpen() && navigation?.isFocused() !== false) {
      openSheet(
        <View style={styles.filters}>
          <RenderFilterForm
            filterWidgetData={form.data}
            filterFormInitData={applied}
            dataId="plan-filters"
            onFilterApply={(chosen) => {
              const filters = filtersIn(chosen);
              reportPicker('RECHARGE_PLAN_FILTER_APPLY_CLICKED', {
                selectedFilters: filterTitles({ filters }),
              });
              change({ filters });
            }}
            onClearAll={() => {
              reportPicker('RECHARGE_PLAN_CLEAR_ALL_CLICKED');
              change({ filters: {} });
            }}
          />
        </View>,
      );
    }
  }

  return {
    openFilters: (applied: RechargeFilterState) => {
      reportPicker('RECHARGE_PLAN_SELECTION_FILTER_BOTTOM_SHEET');
      openAlone(() => openFilterSheet(applied));
    },
    openDetails: (planId: string | number) => {
      const plan = listOf(data?.rechargePlanCards).find((each) => each.rechargePlanId === planId);
      if (plan) {
        openSheet(
          <RechargeDetailsBottomSheet
            rechargePlanData={plan}
            rechargeStyles={style}
            rechargeAction={rechargeAction}
          />,
        );
      }
    },
  };
}

const openSheet = (children: ReactNode) =>
  navigate(Routes.BottomSheet, {
    url: '',
    requestContext: { visible: true, onClose: () => canGoBack() && goBack(), children },
  });

const styles = StyleSheet.create({
  // A sheet reaches the lower edge of the screen. On an iPhone, that would cut off the buttons.
  filters: { paddingBottom: isIOS ? 28 : 0 },
});
