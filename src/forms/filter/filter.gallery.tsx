/*
 * Shows the filter form in its bottom sheet for the gallery, with sample data in place of a
 * server's answer. Applying swaps the form for the data it gave, and opening it again passes that
 * data back in, so the whole round trip can be tried by hand. Closing the sheet and clearing all
 * filters both leave the screen.
 */
import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { View } from 'react-native';
import { TesselButton } from '@/designsystem/button/TesselButton';
import { TextView } from '@/designsystem/text/TextView';
import type { GalleryEntry } from '@/gallery/GalleryEntry';
import type { FormWidgetData } from '@/network/wire/form';
import { FilterBottomSheetPage } from '@/pages/SheetScreens';
import type { FilterFormData } from './filterRules';
import { FilterView } from './FilterView';

/**
 * With flex: 1 on each, the two buttons share the width of their row equally. The const assertion
 * keeps 'row' from widening to string, which the style's type would refuse.
 */
const button = (title: string, buttonViewType: 'OUTLINE' | 'SOLID') => ({
  value: { title, buttonViewType, style: { flex: 1, flexDirection: 'row' as const } },
});

/**
 * The groups differ on purpose: the first has ten options, one of them with a long title and one
 * disabled, the next ones are short, and the last names no input type. The generated options count
 * from zero in their ids and from one in their titles, so 'more0' is 'Account 1'.
 */
const filters: FormWidgetData = {
  formId: 'filters',
  renderableComponents: [
    {
      value: {
        formFieldType: 'DROPDOWN',
        inputType: 'CHECKBOX',
        name: 'method',
        label: 'Method',
        options: [
          { id: 'savings', title: 'Savings account of the Mahalaxmi Cooperative Bank, Pune' },
          { id: 'card', title: 'Card' },
          { id: 'lite', title: 'UPI Lite' },
          { id: 'closed', title: 'Closed account', disabled: true },
          ...Array.from({ length: 6 }, (_, index) => ({
            id: `more${index}`,
            title: `Account ${index + 1}`,
          })),
        ],
      },
    },
    {
      value: {
        formFieldType: 'DROPDOWN',
        inputType: 'CHECKBOX',
        name: 'status',
        label: 'Status',
        options: [
          { id: 'success', title: 'Success' },
          { id: 'pending', title: 'Pending' },
          { id: 'failed', title: 'Failed' },
        ],
      },
    },
    {
      value: {
        formFieldType: 'DROPDOWN',
        inputType: 'RADIO',
        name: 'type',
        label: 'Type',
        options: [
          { id: 'paid', title: 'Paid' },
          { id: 'received', title: 'Received' },
          { id: 'cashback', title: 'Cashback', disabled: true },
        ],
      },
    },
    {
      value: {
        formFieldType: 'DROPDOWN',
        name: 'dateRange',
        label: 'Date Range',
        options: [
          { id: 'month', title: 'Last 1 month' },
          { id: 'year', title: 'Last 1 year' },
        ],
      },
    },
  ],
  clearAllButton: button('Clear All', 'OUTLINE'),
  applyButton: button('Apply', 'SOLID'),
};

/** The filters as a list opens them; what they give stands in their place until they open again. */
function FilterSheet() {
  const { goBack } = useNavigation();
  // Undefined until the first apply, so the form first opens without an initial state.
  const [applied, setApplied] = useState<FilterFormData>();
  const [isOpen, setOpen] = useState(true);
  // The form is unmounted while the result is shown. Opening it again mounts a new one, which has
  // only initFormState to restore the earlier choice from.
  const children = isOpen ? (
    <>
      <TextView variant="heading6" weight="bold" style={{ marginBottom: 24 }}>
        Filter by
      </TextView>
      <FilterView
        filterWidgetData={filters}
        initFormState={applied}
        onApply={(formData) => {
          // React batches both updates into one render, so the result appears together with the
          // data it prints.
          setApplied(formData);
          setOpen(false);
        }}
        onClearAll={goBack}
      />
    </>
  ) : (
    <View style={{ gap: 16 }}>
      <TextView variant="body2">{JSON.stringify(applied)}</TextView>
      <TesselButton
        value={{ title: 'Filter again', buttonViewType: 'OUTLINE' }}
        onClick={() => setOpen(true)}
      />
    </View>
  );
  // The page is drawn directly and not navigated to, so its props are wrapped below in the route
  // params where it looks for them.
  const filterBottomSheetProps = { onClose: goBack, children };
  return (
    <FilterBottomSheetPage route={{ params: { requestParams: { filterBottomSheetProps } } }} />
  );
}

/**
 * The entry draws an element of FilterSheet instead of calling it, which gives its hooks a
 * component of their own.
 */
export const gallery: GalleryEntry[] = [
  { name: 'Filters in a sheet', record: filters, ownScreen: true, draw: () => <FilterSheet /> },
];
