import '@shopify/flash-list/jestSetup';
import { NavigationContainer } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Profiler } from 'react';
import { Provider } from 'react-redux';
import '@/app/features';
import { store } from '@/app/store';
import { phone } from '@/native/simulated/phone';
import { navigationRef } from '@/navigation/navigationRef';
import type { SearchWidgetData } from '@/network/wire/search';
import { ContactSearchPage } from './ContactSearchPage';

const Stack = createStackNavigator();
const onDraw = jest.fn();

const data: SearchWidgetData = {
  dataProviders: [{ type: 'LOCAL', sectionLabel: 'Contacts', searchAction: { type: 'PAY' } }],
  topContent: [],
  topContentHeight: 160,
};

async function open() {
  phone.modules.Permissions.change({ results: { 'android.permission.READ_CONTACTS': 'granted' } });
  const Page = () => (
    <Profiler id="page" onRender={onDraw}>
      <ContactSearchPage widgetData={data} />
    </Profiler>
  );
  await render(
    <Provider store={store}>
      <NavigationContainer ref={navigationRef}>
        <Stack.Navigator screenOptions={{ animation: 'none' }}>
          <Stack.Screen name="search" component={Page} />
        </Stack.Navigator>
      </NavigationContainer>
    </Provider>,
  );
  await act(() => new Promise((resolve) => setTimeout(resolve, 50)));
}

test('a scroll draws nothing again', async () => {
  await open();
  const list = screen.container.queryAll(({ type }) => type === 'RCTScrollView')[0]!;
  expect(screen.getByText('Ravi Menon')).toBeTruthy();
  onDraw.mockClear();
  await fireEvent.scroll(list, { nativeEvent: { contentOffset: { x: 0, y: 40 } } });
  await act(() => new Promise((resolve) => setTimeout(resolve, 300)));
  expect(onDraw).not.toHaveBeenCalled();
});
