/*
 * Shows the filters in the gallery with made-up data, inside the page that also serves as their
 * sheet. The sample covers both input types, disabled options, a long title and lists that need
 * scrolling. `FilterSheet` plays the part of the host: it keeps the applied filters and switches
 * between the form and a text of the result.
 */
import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { View } from 'react-native';
import { TesselButton } from '@/designsystem/button/TesselButton';
import { TextView } from '@/designsystem/text/TextView';
import type { GalleryEntry } from '@/gallery/GalleryEntry';
import type { FormWidgetData } from '@/network/wire/form';
import { FilterBottomSheetPage } from '@/serverPages/pages/SheetScreens';
import type { FilterFormData } from './filterRules';
import { FilterView } from './FilterView';

const button = (title: string, buttonViewType: 'OUTLINE' | 'SOLID') => ({
  value: { title, buttonViewType, style: { flex: 1, flexDirection: 'row' as const } },
});

type Option = [id: string, title: string, disabled?: true];

/**
 * Without an `inputType`, as for the date range, the category relies on the default that the
 * filters choose.
 */
const category = (name: string, label: string, options: Option[], inputType?: string) => ({
  value: {
    formFieldType: 'DROPDOWN' as const,
    inputType,
    name,
    label,
    options: options.map(([id, title, disabled]) => ({ id, title, disabled })),
  },
});

/**
 * Ten options don't fit into the columns' height of 200, so this list scrolls. The generated ones
 * run from `more0`, titled "Account 1", to `more5`, titled "Account 6".
 */
const methods: Option[] = [
  ['savings', 'Savings account of the Mahalaxmi Cooperative Bank, Pune'],
  ['card', 'Card'],
  ['lite', 'UPI Lite'],
  ['closed', 'Closed account', true],
  ...Array.from({ length: 6 }, (_, index): Option => [`more${index}`, `Account ${index + 1}`]),
];
const states: Option[] = [
  ['success', 'Success'],
  ['pending', 'Pending'],
  ['failed', 'Failed'],
];
const types: Option[] = [
  ['paid', 'Paid'],
  ['received', 'Received'],
  ['cashback', 'Cashback', true],
];
const periods: Option[] = [
  ['month', 'Last 1 month'],
  ['year', 'Last 1 year'],
];

const filters: FormWidgetData = {
  formId: 'filters',
  renderableComponents: [
    category('method', 'Method', methods, 'CHECKBOX'),
    category('status', 'Status', states, 'CHECKBOX'),
    category('type', 'Type', types, 'RADIO'),
    category('dateRange', 'Date Range', periods),
    // These don't all fit into the sheet, so that it scrolls.
    ...Array.from({ length: 6 }, (_, index) =>
      category(`tag${index}`, `Tag ${index + 1}`, [[`tag${index}`, `Has tag ${index + 1}`]]),
    ),
  ],
  clearAllButton: button('Clear All', 'OUTLINE'),
  applyButton: button('Apply', 'SOLID'),
};

/** Opens the filters like a list does. After "Apply", the chosen filters are shown instead. */
function FilterSheet() {
  const { goBack } = useNavigation();
  // Kept outside `FilterView`, whose own state is lost when it is replaced by the result.
  const [applied, setApplied] = useState<FilterFormData>();
  const [isOpen, setOpen] = useState(true);
  // Switching removes `FilterView` from the tree, so "Filter again" mounts a new one. That is
  // needed because it reads `initFormState` only once, when it mounts.
  const children = isOpen ? (
    <>
      <TextView variant="heading6" weight="bold" style={{ marginBottom: 24 }}>
        Filter by
      </TextView>
      <FilterView
        filterWidgetData={filters}
        initFormState={applied}
        onApply={(formData) => {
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
  // The page takes its content from the route's parameters, so they are built by hand here instead
  // of by navigating.
  const filterBottomSheetProps = { onClose: goBack, children };
  return (
    <FilterBottomSheetPage route={{ params: { requestParams: { filterBottomSheetProps } } }} />
  );
}

/**
 * `draw` returns an element rather than calling `FilterSheet`, so that the hooks belong to that
 * component.
 */
export const gallery: GalleryEntry[] = [
  { name: 'Filters in a sheet', record: filters, ownScreen: true, draw: () => <FilterSheet /> },
];
