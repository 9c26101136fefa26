/*
 * Gallery entries for the plan picker: its category tabs and filter pills on their own, and the
 * whole page with made-up responses. The small components keep their choices in local state, so
 * they react to presses without the picker's own state.
 */
import { useState } from 'react';
import { View } from 'react-native';
import type { GalleryEntry } from '@/gallery/GalleryEntry';
import type { PageResponse } from '@/network/wire/page';
import type { RechargeCardsSearchWidgetData, RechargePlanCard } from '@/network/wire/recharge';
import { Categories, FilterPills, PlanFilterButton } from './FilterBar';
import { RechargeCardsSearchWidget } from './RechargeCardsSearchWidget';

const names = ['Popular', 'Data', 'For those who travel abroad', 'Roaming'];

function ChosenCategory() {
  const [selected, setSelected] = useState('Data');
  return <Categories names={names} selected={selected} onSelect={setSelected} />;
}

function AppliedFilters() {
  // Removing pills shortens this list until the filter button no longer counts as in use. Pressing
  // the button replaces whatever is left with a single title.
  const [titles, setTitles] = useState(['₹100 to ₹299', '28 days', 'Longer than 84 days']);
  return (
    <View>
      <View style={{ alignItems: 'flex-end' }}>
        <PlanFilterButton isInUse={titles.length > 0} onPress={() => setTitles(['Up to 7 days'])} />
      </View>
      <FilterPills
        titles={titles}
        onRemove={(title) => setTitles(titles.filter((each) => each !== title))}
      />
    </View>
  );
}

/**
 * The price doubles as the id and picks the category by its remainder: 100 % 4 = 0 gives the first
 * name, 101 the second. The 24 plans from 100 to 123 thus put six in each category.
 */
const plan = (price: number): RechargePlanCard => ({
  rechargePlanId: price,
  rechargeActionTitle: 'Recharge',
  categories: [{ categoryName: names[price % names.length] }],
  rechargePlanDetail: {
    amountDetail: { value: price, valueText: String(price) },
    validityDetail: { value: 28, valueText: '28 days', label: 'Validity' },
    description: 'Calls without limit',
  },
});

const pageOf = (data: RechargeCardsSearchWidgetData): PageResponse => ({
  slots: [{ widget: { type: 'RECHARGE_CARD_SEARCH_WIDGET', data } }],
});

/**
 * The second page has a widget with empty data, so the search field and the empty message still
 * appear.
 */
const pages: Readonly<Record<string, PageResponse>> = {
  'Plans without a header or filters': pageOf({
    data: {
      rechargePlanCards: Array.from({ length: 24 }, (_, index) => plan(100 + index)),
      rechargeCategories: names,
    },
  }),
  'A page without plans': pageOf({}),
};

export const gallery: GalleryEntry[] = [
  { name: 'Categories of plans', draw: () => <ChosenCategory /> },
  { name: 'Filters of plans', draw: () => <AppliedFilters /> },
  ...Object.entries(pages).map(([name, page]) => ({
    name,
    record: page,
    ownScreen: true,
    draw: () => <RechargeCardsSearchWidget page={page} />,
  })),
];
