import { NavigationContainer, useIsFocused } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { Text } from 'react-native';
import { Provider } from 'react-redux';
import { store } from '@/app/store';
import { ContentComponentProvider } from '@/designsystem/layout/contentSlot';
import type { PageFetchRequest, PageResponse } from '@/network/wire/page';
import type { TabViewData, WidgetProps } from '@/network/wire/widget';
import { registerWidgetView } from '../widgetViews';
import { TabViewPage } from './TabViewPage';

registerWidgetView('TEST', ({ widgetData }: WidgetProps<{ text: string }>) => (
  <Text>{`${widgetData.text} ${useIsFocused() ? 'in front' : 'aside'}`}</Text>
));

const asked: PageFetchRequest[] = [];

beforeEach(() => {
  asked.length = 0;
  globalThis.fetch = async (_, init) => {
    const request = JSON.parse(init?.body as string) as PageFetchRequest;
    asked.push(request);
    const widget = { type: 'TEST', data: { text: request.pageUri } };
    const RESPONSE: PageResponse = {
      pageData: { pageTTL: 60_000, hardTTL: 60_000 },
      slots: [{ slotType: 'WIDGET', elementId: 'a', dataId: request.pageUri, widget }],
    };
    return new Response(JSON.stringify({ RESPONSE }), { status: 200 });
  };
});

const Stack = createStackNavigator();

async function show(titles: readonly string[]) {
  const app = (names: readonly string[]) => {
    const data: TabViewData = {
      renderableComponents: names.map((name) => ({
        value: { displayText: name },
        action: {
          type: 'NAVIGATION',
          url: name && `/${name}`,
          params: { requestContext: { name } },
        },
      })),
    };
    const page = { slots: [{ widget: { type: 'TABS', data } }] };
    return (
      <Provider store={store}>
        <ContentComponentProvider>
          <NavigationContainer>
            <Stack.Navigator screenOptions={{ animation: 'none' }}>
              <Stack.Screen name="page">
                {() => <TabViewPage page={page} url="" isLoading={false} onRefresh={jest.fn()} />}
              </Stack.Screen>
            </Stack.Navigator>
          </NavigationContainer>
        </ContentComponentProvider>
      </Provider>
    );
  };
  const { rerender } = await render(app(titles));
  return (names: readonly string[]) => rerender(app(names));
}

const tabs = () => screen.getAllByRole('tab');
const selected = () => screen.getByRole('tab', { selected: true });

async function dragTo(x: number) {
  const strip = selected().parent!;
  await fireEvent(strip, 'scrollBeginDrag', { nativeEvent: { contentOffset: { x: 0, y: 0 } } });
  await fireEvent(strip, 'momentumScrollEnd', { nativeEvent: { contentOffset: { x, y: 0 } } });
}

test('scrolling the strip to a title shows its page, and the other pages lose the focus', async () => {
  const update = await show(['one', 'two', '', 'four', 'five']);
  await screen.findByText('/one in front');
  await waitFor(() => expect(asked).toHaveLength(4));
  expect(asked[1]).toMatchObject({ pageUri: '/two', requestContext: { name: 'two' } });
  expect(screen.getByText('/two aside', { includeHiddenElements: true })).not.toBeVisible();
  expect(tabs()[2]).toHaveTextContent('Tab 3');

  for (const tab of tabs()) {
    await fireEvent(tab.parent!, 'layout', { nativeEvent: { layout: { width: 100, height: 36 } } });
  }
  await dragTo(290);
  expect(selected()).toHaveTextContent('four');
  expect(screen.getByText('/four in front')).toBeTruthy();

  await update(['one', 'two']);
  expect(selected()).toHaveTextContent('one');
  expect(screen.getByText('/one in front')).toBeTruthy();
  // The cached pages are still fresh.
  expect(asked).toHaveLength(4);
});
