import type { DropdownFieldValue, FormWidgetData } from '@/network/wire/form';
import type { RangeFilterOption } from '@/network/wire/recharge';

/** The filters by which users can narrow the list of plans. */
export const planFilters: FormWidgetData = {
  formId: 'plans',
  renderableComponents: [
    field('Amount', [
      below('Below ₹100', 99),
      between('₹100 to ₹299', 100, 299),
      between('₹300 to ₹599', 300, 599),
      above('₹600 and more', 600),
    ]),
    field('Validity', [
      below('Up to 7 days', 7),
      between('28 days', 28, 28),
      between('56 to 84 days', 56, 84),
      above('Longer than 84 days', 85),
    ]),
    field('Data', [
      below('Less than 1.5 GB', 1.49),
      between('1.5 to 2 GB', 1.5, 2),
      above('More than 2 GB', 2.01),
    ]),
    field('Talktime', [below('Up to ₹100', 100), above('More than ₹100', 100.01)]),
  ].map((value) => ({ value })),
  applyButton: {
    value: { title: 'Apply', buttonViewType: 'SOLID', style: { flex: 1, flexDirection: 'row' } },
  },
  clearAllButton: {
    value: {
      title: 'Clear all',
      buttonViewType: 'OUTLINE',
      style: { flex: 1, flexDirection: 'row' },
    },
  },
};

function field(name: string, ranges: readonly RangeFilterOption[]): DropdownFieldValue {
  const options = ranges.map((range, index) => ({
    id: `${name.charAt(0).toLowerCase()}${index + 1}`,
    ...range,
  }));
  return { formFieldType: 'DROPDOWN', name, label: name, inputType: 'CHECKBOX', options };
}

function between(title: string, minRange?: number, maxRange?: number): RangeFilterOption {
  return { title, minRange, maxRange };
}

function below(title: string, maxRange: number): RangeFilterOption {
  return { title, maxRange };
}

function above(title: string, minRange: number): RangeFilterOption {
  return { title, minRange };
}
