import { NavigationContainer } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { act, render, screen } from '@testing-library/react-native';
import { useEffect } from 'react';
import { Text } from 'react-native';
import { Provider } from 'react-redux';
import { store } from '@/app/store';
import { phone } from '@/native/simulated/phone';
import type { PageResponse } from '@/network/wire/page';
import type { WidgetProps } from '@/network/wire/widget';
import { drawnViews } from '@/testing/drawnViews';
import { registerWidgetView } from '../widgetViews';
import { AnimatedMultiWidgetPage } from './AnimatedMultiWidgetPage';
import { useAnimatedContentControl } from './pageContexts';

registerWidgetView('TEST', ({ widgetData: { text } }: WidgetProps<{ text: string }>) => (
  <Text>{text}</Text>
));
registerWidgetView('QRCODE_SCANNER_WIDGET_V2', function Scanner() {
  const { setComponent, setProps } = useAnimatedContentControl();
  useEffect(() => {
    setProps({ children: 'pill' });
    return setComponent(Text);
  }, [setComponent, setProps]);
  return <Text>scanner</Text>;
});

const Stack = createStackNavigator();
const widget = (text: string) => ({ type: 'TEST', data: { text } });

async function show(page: PageResponse) {
  const Page = () => (
    <AnimatedMultiWidgetPage page={page} url="/homepage" isLoading={false} onRefresh={jest.fn()} />
  );
  await render(
    <Provider store={store}>
      <NavigationContainer>
        <Stack.Navigator screenOptions={{ headerShown: false }}>
          <Stack.Screen name="page" component={Page} />
        </Stack.Navigator>
      </NavigationContainer>
    </Provider>,
  );
  await act(() => new Promise((resolve) => setTimeout(resolve, 20)));
}

test('the navigation bar is above the list, and a widget can draw a view over both', async () => {
  await phone.reset();
  await show({
    pageData: { navigationBar: widget('bar'), footer: widget('footer') },
    slots: [
      { elementId: 'a', dataId: 'a', widget: widget('first') },
      { elementId: 'tabs', slotType: 'TABS_SLOT', tabs: [{ slots: [{ widget: widget('tab') }] }] },
      { elementId: 's', dataId: 's', widget: { type: 'QRCODE_SCANNER_WIDGET_V2', data: {} } },
    ],
  });
  expect(drawnViews('Text').map(({ children }) => children)).toEqual([
    'bar',
    'first',
    'scanner',
    'footer',
    'pill',
  ]);
  expect(phone.calls('SystemBarModule', 'setStatusBarTheme').at(-1)?.args).toEqual([true]);
});

test('if a widget can’t be drawn, the page shows an error in place of its body', async () => {
  jest.spyOn(console, 'error').mockImplementation();
  registerWidgetView('BROKEN', () => {
    throw new Error('This widget cannot be drawn');
  });
  await show({ slots: [{ widget: { type: 'BROKEN', data: {} } }] });
  expect(await screen.findByText('Something went wrong')).toBeTruthy();
});
