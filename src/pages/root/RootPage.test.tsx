import { NavigationContainer } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { act, render } from '@testing-library/react-native';
import { Text } from 'react-native';
import { Provider } from 'react-redux';
import { store } from '@/app/store';
import { ContentComponentProvider } from '@/designsystem/layout/contentSlot';
import { navigationRef } from '@/navigation/navigationRef';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import type { WidgetProps } from '@/network/wire/widget';
import { FirebaseRemoteConfigProvider } from '@/platform/remoteConfig/FirebaseRemoteConfigProvider';
import { drawnViews } from '@/testing/drawnViews';
import { writePage } from '../cache/pageCache';
import { registerWidgetView } from '../widgetViews';
import { headerOptions, useHeaderSetting, pageAtHand } from './pageHeader';
import { RootPage } from './RootPage';

registerWidgetView('TEST', ({ widgetData }: WidgetProps<{ text: string }>) => (
  <Text>{widgetData.text}</Text>
));
const widget = (text: string) => ({ type: 'TEST', data: { text } });

/** The server gives the same ids to the parts of every receipt. */
const keepReceipt = (id: string) =>
  writePage(
    '/receipt',
    {
      pageData: {
        pageTTL: 60_000,
        hardTTL: 60_000,
        pageHash: 'bar',
        navigationBar: widget(`Receipt ${id}`),
      },
      slots: [{ slotType: 'WIDGET', elementId: 'a', dataId: 'a', widget: widget(`Paid to ${id}`) }],
    },
    `id=${id}`,
  );

const Stack = createStackNavigator<{ home: PageRouteParams }>();

function Screens() {
  const setting = useHeaderSetting();
  return (
    <Stack.Navigator
      screenOptions={({ route: { params } }) => ({
        ...headerOptions(params, pageAtHand(params), setting),
        animation: 'none',
      })}
    >
      <Stack.Screen name="home" component={RootPage} initialParams={{ url: '/receipt?id=A' }} />
    </Stack.Navigator>
  );
}

test('a screen that comes to show another receipt keeps nothing of the first', async () => {
  await keepReceipt('A');
  await render(
    <Provider store={store}>
      <FirebaseRemoteConfigProvider>
        <ContentComponentProvider>
          <NavigationContainer ref={navigationRef}>
            <Screens />
          </NavigationContainer>
        </ContentComponentProvider>
      </FirebaseRemoteConfigProvider>
    </Provider>,
  );
  const texts = () => new Set(drawnViews('Text').map(({ children }) => children));
  expect(texts()).toEqual(new Set(['Receipt A', 'Paid to A']));
  await keepReceipt('B');
  await act(async () => navigationRef.setParams({ url: '/receipt?id=B' } as never));
  expect(texts()).toEqual(new Set(['Receipt B', 'Paid to B']));
});
