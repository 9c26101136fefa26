/*
 * Shows recharge plans under a search field and narrows them by category, text or filters. The
 * choices live in one picker state, and each render derives the matching plans from it, so the
 * list, the pills and the empty message can't disagree. A second path moves the header: focus or
 * text folds it away, and each new picker state sends the list back to its top. Both movements go
 * through one motion object, which also follows the list's scroll offset, so the order in which
 * they reach it matters.
 */
import { NavigationContext, useRoute, type RouteProp } from '@react-navigation/native';
import { use, useEffect, useEffectEvent, useLayoutEffect, useMemo, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { keepFocus } from '@/designsystem/layout/keepFocus';
import { SearchBar } from '@/designsystem/search/SearchBar';
import { EmptyComponent } from '@/designsystem/search/SearchStates';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import type { PageData } from '@/network/wire/page';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import type { RechargeCardsSearchWidgetData } from '@/network/wire/recharge';
import { listOf, textOf } from '@/platform/json';
import { PageBoundary, usePageStatusBar } from '@/serverPages/pages/list/MultiWidgetPage';
import type { PageLayoutProps } from '@/serverPages/pages/pageLayouts';
import { Categories, FilterPills, PlanFilterButton } from './FilterBar';
import { createHeaderMotion } from './headerMotion';
import { reportPicker } from './pickerEvents';
import { PickerHeader, usePickerSizes } from './PickerHeader';
import { filterTitles, matchingPlans, visiblePlans, withoutTitle } from './pickerState';
import { PlanList, type PlanScroller } from './PlanList';
import { usePicker, useTypingReport } from './usePicker';
import { usePickerSheets } from './usePickerSheets';

/** The page on which users choose a recharge plan for a phone. */
export function RechargeCardsSearchWidget({ page }: Pick<PageLayoutProps, 'page'>) {
  const { params = {} } = useRoute<RouteProp<{ page?: Partial<PageRouteParams> }>>();
  usePageStatusBar(false, params.screenType);
  const [slot] = listOf(page.slots);
  // Only the first slot is read. The cast checks nothing at run time, so lists and texts inside
  // the data still go through listOf and textOf before use.
  const widgetData = slot?.widget?.data as RechargeCardsSearchWidgetData | undefined;
  return widgetData ? (
    <PageBoundary page={page} params={params}>
      <RechargeCardsSearchComponent widgetData={widgetData} pageData={page.pageData} />
    </PageBoundary>
  ) : null;
}

interface Props {
  widgetData: RechargeCardsSearchWidgetData;
  pageData?: PageData;
}

/**
 * Kept apart from the outer component so that its hooks run only when there is widget data.
 */
function RechargeCardsSearchComponent({ widgetData, pageData = {} }: Props) {
  const { data, filters, searchBar } = widgetData;
  const { searchHint, searchIcon } = searchBar?.value ?? {};
  const [state, change] = usePicker(data);
  const { searchInput, category } = state;
  const reportTyping = useTypingReport();
  const sheets = usePickerSheets(widgetData, change);
  const navigation = use(NavigationContext);

  // These plans still include ones that are no longer sold. visiblePlans takes those out just
  // before the list is rendered.
  const plans = matchingPlans(state, data);
  const isEmpty = plans.length === 0;
  // Reported after each render for as long as nothing is found.
  useEffect(() => {
    if (isEmpty) {
      reportPicker('RECHARGE_PLAN_SELECTION_NO_PLANS_FOUND', { searchInput });
    }
  });

  const sizes = usePickerSizes(pageData);
  // The motion holds the scroll offset and remembers whether the header is folded, so it must
  // outlive a render. A new header height creates a new one, which starts unfolded. The fold
  // effect below depends on the motion and therefore folds the new one again if needed.
  const motion = useMemo(() => createHeaderMotion(sizes.header), [sizes.header]);
  const [isFocused, setFocused] = useState(false);
  // Any text counts here, even one of only spaces, whereas isSearching trims the text first.
  // Typing a space therefore keeps the header folded while the plans of a category are listed.
  const isFolded = isFocused || searchInput !== '';
  const scroller = useRef<PlanScroller>(null);

  // The offset has to be read before the list jumps, because the motion starts the header's return
  // from it. While the empty message replaces the list there is no scroller, and 0 is passed,
  // which moves the header without an animation.
  function returnToTop(): void {
    motion.returnToTop(scroller.current?.getAbsoluteLastScrollOffset() ?? 0);
    scroller.current?.scrollToTop({ animated: false });
  }
  const showOtherPlans = useEffectEvent(returnToTop);
  // Runs for each new picker state, whether the text, the category or the filters changed. As an
  // effect event, it uses the latest motion without depending on it, so a new header height alone
  // doesn't scroll the list to its top.
  useLayoutEffect(() => showOtherPlans(), [state]);
  // This effect has to run after the one above, so that a returning header appears above the first
  // plan.
  useLayoutEffect(() => motion.fold(isFolded), [motion, isFolded]);

  const setText = (text: string) => {
    reportTyping(text);
    change({ searchInput: text });
  };
  // With filters, their pills take the place of the categories. With only a search text neither is
  // shown, since a search covers all categories.
  const titles = filterTitles(state);
  return (
    <PickerHeader pageData={pageData} sizes={sizes} motion={motion} isFolded={isFolded}>
      <View style={styles.search}>
        <SearchBar
          searchIcon={searchIcon}
          containerStyle={styles.bar}
          placeholder={textOf(searchHint?.text) || 'Search by amount or validity'}
          placeholderTextColor={tesselPalette.color_gray_400}
          autoFocus={false}
          autoCorrect={false}
          value={searchInput}
          onChangeText={setText}
          handleInputCancel={() => setText('')}
          onFocus={() => {
            reportPicker('RECHARGE_PLAN_SEARCH_CLICKED');
            setFocused(true);
          }}
          onBlur={() => {
            // The motion is still folded when returnToTop runs below, because the state set here
            // takes effect with the next render. So returnToTop only resets the offset, and the
            // fold effect then brings the header back if no text is left.
            setFocused(false);
            // A sheet that opens takes the focus too. The plans below it stay where they are.
            if (navigation?.isFocused() !== false) {
              returnToTop();
            }
          }}
        />
        {filters?.data && (
          <PlanFilterButton
            isInUse={titles.length > 0}
            onPress={() => sheets.openFilters(state.filters)}
          />
        )}
      </View>
      {titles.length > 0 ? (
        <FilterPills
          titles={titles}
          onRemove={(title) => change({ filters: withoutTitle(state.filters, title) })}
        />
      ) : searchInput === '' ? (
        <Categories
          names={listOf(data?.rechargeCategories)}
          selected={category}
          onSelect={(name) => name && change({ category: name })}
        />
      ) : null}
      <View {...keepFocus} style={styles.plans}>
        {isEmpty ? (
          <EmptyComponent title="No results found" />
        ) : (
          <PlanList
            plans={visiblePlans(state, plans)}
            widgetData={widgetData}
            onDetailsClick={sheets.openDetails}
            scroller={scroller}
            scrollOffset={motion.scrollY}
            hiddenHeight={sizes.header}
            hasFilters={titles.length > 0}
          />
        )}
      </View>
    </PickerHeader>
  );
}

const { normalizeVertical } = tesselDimension;

const styles = StyleSheet.create({
  // The margin leaves room for the dot on the filter button.
  search: { flexDirection: 'row', gap: 8, marginTop: 4 },
  bar: {
    flex: 1,
    height: normalizeVertical(56),
    borderRadius: 8,
    backgroundColor: tesselPalette.white,
  },
  plans: { flex: 1 },
});
