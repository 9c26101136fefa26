/*
 * Opens the whole page inside a real store and navigator, then checks which events reach analytics
 * and that incomplete data doesn't break the page. It uses real timers, so the tests wait for the
 * navigator and for the pause after typing.
 */
import '@shopify/flash-list/jestSetup';
import { NavigationContainer } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import '@/app/features';
import { store } from '@/app/store';
import type { PageResponse } from '@/network/wire/page';
import type { RechargePlanCard } from '@/network/wire/recharge';
import { EventManager } from '@/platform/analytics/EventManager';
import { RechargeCardsSearchWidget } from './RechargeCardsSearchWidget';

const Stack = createStackNavigator();

const plan = (price: number, category: string): RechargePlanCard => ({
  rechargePlanId: price,
  categories: [{ categoryName: category }],
  rechargePlanDetail: { amountDetail: { value: price, valueText: String(price) } },
});

/**
 * Without an argument the widget has no data and the page renders nothing. An empty object is
 * enough for the search field to appear.
 */
const pageOf = (data?: object): PageResponse => ({
  slots: [{ widget: { type: 'RECHARGE_CARD_SEARCH_WIDGET', data } }],
});

async function open(page: PageResponse) {
  await render(
    <Provider store={store}>
      <NavigationContainer>
        <Stack.Navigator screenOptions={{ animation: 'none' }}>
          <Stack.Screen name="plans">
            {() => <RechargeCardsSearchWidget page={page} />}
          </Stack.Screen>
        </Stack.Navigator>
      </NavigationContainer>
    </Provider>,
  );
  // The navigator takes a few frames to open the page.
  await wait(50);
}

/**
 * Waiting inside act lets React apply the updates that timers cause meanwhile.
 */
const wait = (milliseconds: number) =>
  act(() => new Promise((resolve) => setTimeout(resolve, milliseconds)));

test('each chosen category is reported, and a search text once the user pauses', async () => {
  const report = jest.spyOn(EventManager, 'triggerGenericClientEvent').mockReturnValue();
  // Splicing empties the recorded calls, so each use returns only the events since the last one.
  const told = () =>
    report.mock.calls.splice(0).map(([{ eventName, params }, sinks]) => [eventName, params, sinks]);
  const rechargePlanCards = [plan(10, 'A'), plan(25, 'B')];
  await open(pageOf({ data: { rechargePlanCards, rechargeCategories: ['A', 'B'] } }));
  const category = (name: string) => ['Recharge_Plan_CategoryClicked', { category: name }, ['ALL']];
  // The first category is reported on opening, before the user presses anything.
  expect(told()).toEqual([category('A')]);
  await fireEvent.press(screen.getByRole('tab', { name: 'B' }));
  expect(told()).toEqual([category('B')]);

  const field = screen.getByPlaceholderText('Search by amount or validity');
  await fireEvent(field, 'focus');
  await fireEvent.changeText(field, '2');
  await fireEvent.changeText(field, '25');
  // Neither typed text is reported yet, only the focus on the field.
  expect(told()).toEqual([['Recharge_Plan_Search_Clicked', undefined, ['ALL']]]);
  await wait(1100);
  // The two quick changes give a single report, with the last text.
  expect(told()).toEqual([
    ['Recharge_Plan_SearchboxTyped_wd_it', { searchText: '25' }, ['MoEngage']],
  ]);

  await fireEvent.changeText(field, '25x');
  expect(screen.getByText('No results found')).toBeTruthy();
  // Checks only that the event is among the calls, because it is sent after each render while
  // nothing is found, and the number of renders may vary.
  expect(told()).toContainEqual([
    'Recharge_Plan_Selection_NoPlansFound_pg_ld',
    { searchInput: '25x' },
    ['ALL'],
  ]);
  await fireEvent.changeText(field, '');
  // Clearing the text returns to the first category, not to B, which was chosen before the search.
  // That change is reported like a press.
  expect(told()).toEqual([category('A')]);
});

test.each([
  ['no data for its widget', pageOf(), false],
  ['no plans, categories or filters', pageOf({}), true],
  [
    'values of the wrong type',
    pageOf({ data: { rechargePlanCards: 5, rechargeCategories: {} } }),
    true,
  ],
])('a page with %s opens without an error', async (_, page, hasSearch) => {
  await open(page);
  expect(screen.queryAllByText('No results found')).toHaveLength(hasSearch ? 1 : 0);
  // None of these pages has filter data, so the filter button is missing from all of them.
  expect(screen.queryByRole('button', { name: 'Filter' })).toBeNull();
});
