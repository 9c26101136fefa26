/*
 * Tests the whole contact search page in a stack navigator with the app's store. `open` grants
 * access to the simulated phone's contacts, draws the page and waits until it has settled. It also
 * hands out the page's state setter as `refresh`, so that a test can pass in new data, and a
 * profiler reports each render to `onDraw`.
 */
import '@shopify/flash-list/jestSetup';
import { NavigationContainer } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Profiler, useState } from 'react';
import { StyleSheet, type ViewStyle } from 'react-native';
import { Provider } from 'react-redux';
import '@/app/features';
import { store } from '@/app/store';
import { phone } from '@/native/simulated/phone';
import { navigationRef } from '@/navigation/navigationRef';
import type { SearchWidgetData } from '@/network/wire/search';
import { actuatedNormalizeVertical } from '@/platform/system/windowSize';
import { ContactSearchPage } from './ContactSearchPage';

const Stack = createStackNavigator();
const onDraw = jest.fn();

const data: SearchWidgetData = {
  dataProviders: [{ type: 'LOCAL', sectionLabel: 'Contacts', searchAction: { type: 'PAY' } }],
  topContent: [],
  topContentHeight: 160,
};

/**
 * This is assigned while the page renders, so it can only be called after `open`.
 */
let refresh: (fresh: SearchWidgetData) => void;

async function open() {
  // Access is granted before the render, so that the page already has it when it mounts.
  phone.modules.Permissions.change({ results: { 'android.permission.READ_CONTACTS': 'granted' } });
  const Page = () => {
    const [widgetData, setWidgetData] = useState(data);
    refresh = setWidgetData;
    return (
      <Profiler id="page" onRender={onDraw}>
        <ContactSearchPage widgetData={widgetData} />
      </Profiler>
    );
  };
  await render(
    <Provider store={store}>
      <NavigationContainer ref={navigationRef}>
        <Stack.Navigator screenOptions={{ animation: 'none' }}>
          <Stack.Screen name="search" component={Page} />
        </Stack.Navigator>
      </NavigationContainer>
    </Provider>,
  );
  await settle();
}

const settle = () => act(() => new Promise((resolve) => setTimeout(resolve, 300)));

test('scrolling the list renders nothing again', async () => {
  await open();
  const list = screen.container.queryAll(({ type }) => type === 'RCTScrollView')[0]!;
  expect(screen.getByText('Ravi Menon')).toBeTruthy();
  // Forgets the renders from opening the page, so that only those caused by scrolling would count.
  onDraw.mockClear();
  await fireEvent.scroll(list, { nativeEvent: { contentOffset: { x: 0, y: 40 } } });
  await settle();
  expect(onDraw).not.toHaveBeenCalled();
});

test('when the page changes the height of the header, the typed text stays', async () => {
  await open();
  const field = screen.getByPlaceholderText('Search');
  await fireEvent.changeText(field, 'ravi');
  // Climbs from the field to the nearest view whose style sets `top`. If there is none, the result
  // is 0.
  const topOfSearch = () => {
    const topOf = (view: typeof field) => StyleSheet.flatten(view.props.style as ViewStyle)?.top;
    let view: typeof field | null = field;
    while (view && topOf(view) === undefined) {
      view = view.parent;
    }
    return Number(view && topOf(view));
  };
  const before = topOfSearch();
  await act(async () => refresh({ ...data, topContentHeight: 80 }));
  // The header shrinks from 160 to 80, so the search must move up by the scaled value of 80. A
  // precision of 0 allows a difference of less than 0.5.
  expect(before - topOfSearch()).toBeCloseTo(actuatedNormalizeVertical(80), 0);
  expect(field.props.value).toBe('ravi');
});

test('two taps on a contact run one action, and a loader covers the list meanwhile', async () => {
  // While this promise is pending, the first action is still running, so the second press must be
  // ignored and the loader must stay.
  const answer = Promise.withResolvers<Response>();
  const ask = jest.spyOn(globalThis, 'fetch').mockReturnValue(answer.promise);
  await open();
  const ravi = screen.getByRole('button', { name: /^Ravi Menon/ });
  await fireEvent.press(ravi);
  await fireEvent.press(ravi);
  await settle();
  expect(ask).toHaveBeenCalledTimes(1);
  expect(screen.getByLabelText('Loading')).toBeTruthy();
  answer.resolve(new Response('{}'));
  await settle();
  expect(screen.queryByLabelText('Loading')).toBeNull();
});
