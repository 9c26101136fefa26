import { PaymentSource } from '@/db/columns';
import { canGoBack, goBack } from '@/navigation/navigationService';
import type { Action } from '@/network/wire/action';
import { ActionTypes } from '@/network/wire/actionTypes';
import { newId } from '@/platform/chance';
import { errorText } from '@/platform/json';
import { clientAction } from '@/serverPages/actions/errorScreens/errorScreenActions';
import type { FilterFormData } from '@/serverPages/forms/filter/filterRules';
import { checkIfMigrationIsComplete } from '../ledgerState';
import { TransactionRepository } from '../TransactionRepository';
import { reportSearch } from './historySearch';

/**
 * Returns an action that opens the filter form in a sheet. The sheet keeps these callbacks while
 * the page renders again, so they must not depend on the state of one render. If the form can't be
 * created, this reports the reason and returns undefined.
 */
export async function getFilterFormAction(
  onClearAll: () => void,
  onFilterApply: (chosen: FilterFormData) => void,
  filterFormInitData: FilterFormData,
  source?: string,
  dataId?: string,
): Promise<Action | undefined> {
  try {
    // The code of forms is loaded with the first tap, so that the page doesn't have to wait for it.
    const [{ RenderFilterForm }, forms] = await Promise.all([
      import('@/serverPages/forms/filter/FilterSheet'),
      import('./filterForms'),
    ]);
    const isComplete = await checkIfMigrationIsComplete();
    const form =
      source === PaymentSource.BILLS
        ? forms.getRechargeFilterWidgetData()
        : forms.getTxnFilterWidgetData(await TransactionRepository.getUniquePaymentMethod());
    const children = (
      <RenderFilterForm
        filterWidgetData={form}
        filterFormInitData={forms.chosenInForm(form, filterFormInitData)}
        dataId={dataId}
        onFilterApply={onFilterApply}
        onClearAll={onClearAll}
      />
    );
    return clientAction(ActionTypes.NAVIGATION, {
      url: '/client/filter',
      screenType: 'BottomSheet',
      tracking: {
        pgid: 'kvtra-dynam-1t003',
        pgiid: newId(),
        loginStatus: 'login:orbana',
        pn: 'SelectPaymentMethod',
      },
      params: {
        filterBottomSheetProps: {
          visible: true,
          showSyncProgressState: !isComplete,
          onClose: () => canGoBack() && goBack(),
          children,
        },
      },
    });
  } catch (error) {
    const bankMethods = JSON.stringify(filterFormInitData);
    reportSearch('FAILED_TO_GET_FILTER_FORM_ACTION', { msg: errorText(error), bankMethods });
    return undefined;
  }
}
