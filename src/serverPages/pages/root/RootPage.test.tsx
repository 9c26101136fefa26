import { NavigationContainer, StackActions } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { act, fireEvent, render, renderHook, screen, waitFor } from '@testing-library/react-native';
import { Text } from 'react-native';
import { Provider } from 'react-redux';
import { store } from '@/app/store';
import { ContentComponentProvider } from '@/designsystem/layout/contentSlot';
import { phone } from '@/native/simulated/phone';
import { useHardwareBackKey } from '@/navigation/backKey';
import { navigationRef } from '@/navigation/navigationRef';
import type { Slot } from '@/network/wire/page';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import type { WidgetProps } from '@/network/wire/widget';
import { FirebaseRemoteConfigProvider } from '@/platform/remoteConfig/FirebaseRemoteConfigProvider';
import { registerActionCase } from '@/serverPages/actions/actionCases';
import { Navigationbar } from '@/serverPages/widgets/Navigationbar';
import { drawnViews } from '@/testing/drawnViews';
import { writePage } from '../cache/pageCache';
import { registerPageLayout } from '../pageLayouts';
import { registerPlaceholderPage } from '../placeholders/placeholderPages';
import { registerWidgetView } from '../widgetViews';
import { HeaderBackButton, headerOptions, useHeaderSetting, pageAtHand } from './pageHeader';
import { RootPage } from './RootPage';

registerWidgetView('TEST', ({ widgetData }: WidgetProps<{ text: string }>) => (
  <Text>{widgetData.text}</Text>
));
const widget = (text: string) => ({ type: 'TEST', data: { text } });

/** The server may give the slots of different pages the same ids, as here. */
const slotsOf = (text: string, dataId = 'a'): Slot[] => [
  { slotType: 'WIDGET', elementId: 'a', dataId, widget: widget(text) },
];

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
      slots: slotsOf(`Paid to ${id}`),
    },
    `id=${id}`,
  );

const Stack = createStackNavigator<{ home: PageRouteParams }>();

function Screens(initialParams: PageRouteParams) {
  const setting = useHeaderSetting();
  return (
    <Stack.Navigator
      screenOptions={({ route: { params } }) => ({
        ...(params.isBottomBar
          ? { headerShown: false }
          : headerOptions(params, pageAtHand(params), setting)),
        animation: 'none',
      })}
    >
      <Stack.Screen name="home" component={RootPage} initialParams={initialParams} />
    </Stack.Navigator>
  );
}

const open = (url: string, isBottomBar?: boolean) =>
  render(
    <Provider store={store}>
      <FirebaseRemoteConfigProvider>
        <ContentComponentProvider>
          <NavigationContainer ref={navigationRef}>
            <Screens url={url} isBottomBar={isBottomBar} />
          </NavigationContainer>
        </ContentComponentProvider>
      </FirebaseRemoteConfigProvider>
    </Provider>,
  );
const texts = () => new Set(drawnViews('Text').map(({ children }) => children));

test('when a screen changes to another receipt, nothing of the first one stays', async () => {
  await keepReceipt('A');
  await open('/receipt?id=A');
  expect(texts()).toEqual(new Set(['Receipt A', 'Paid to A']));
  await keepReceipt('B');
  await act(async () => navigationRef.setParams({ url: '/receipt?id=B' } as never));
  expect(texts()).toEqual(new Set(['Receipt B', 'Paid to B']));
});

test('a tab whose page is in the cache shows the header of that page', async () => {
  await keepReceipt('A');
  await open('/receipt?id=A', true);
  expect(texts()).toEqual(new Set(['Receipt A', 'Paid to A']));
});

test('a tab whose page can’t be drawn gets no header, which would stay above its next page', async () => {
  jest.spyOn(console, 'error').mockReturnValue();
  const unreadable = { ...widget('Broken'), viewType: { toString: null } as never };
  const pageData = { pageTTL: 60_000, hardTTL: 60_000 };
  await writePage('/homepage', { pageData, slots: [{ slotType: 'WIDGET', widget: unreadable }] });
  await open('/homepage', true);
  expect(texts()).toContain('Retry');
  expect(navigationRef.getCurrentOptions()).toMatchObject({ headerShown: false });
});

test('a page that is covered by another one isn’t drawn again', async () => {
  const Layout = jest.fn(() => null);
  registerPageLayout('ANIMATED_MULTI_WIDGET_PAGE', Layout);
  const layoutParams = { pageType: 'ANIMATED_MULTI_WIDGET_PAGE' };
  const pageData = { pageTTL: 60_000, hardTTL: 60_000, layoutParams };
  await writePage('/offers', { pageData, slots: slotsOf('Offers') }, '');
  await keepReceipt('A');
  await open('/offers');
  Layout.mockClear();
  await act(async () =>
    navigationRef.dispatch(StackActions.push('home', { url: '/receipt?id=A' })),
  );
  expect(texts()).toContain('Paid to A');
  expect(Layout).not.toHaveBeenCalled();
});

test('a double tap on the back arrow closes one page, also if the next one has its own bar', async () => {
  jest.useFakeTimers();
  const goBack = jest.fn();
  registerActionCase('SYNC_DATA_REQUEST', goBack);
  const closeButton = { value: { image: {} }, action: { type: 'SYNC_DATA_REQUEST' } };
  await render(
    <>
      <HeaderBackButton onPress={goBack} />
      <Navigationbar widgetData={{ closeButton }} />
    </>,
  );
  const press = (index: number) =>
    fireEvent.press(screen.getAllByRole('button', { name: 'Back' })[index]!);
  await press(0);
  await press(1);
  expect(goBack).toHaveBeenCalledTimes(1);
  await act(() => jest.advanceTimersByTimeAsync(400));
  await press(1);
  await press(0);
  expect(goBack).toHaveBeenCalledTimes(2);
  jest.useRealTimers();
});

test('several presses of the back key run the page’s own action once until it has ended', async () => {
  const { promise, resolve } = Promise.withResolvers<void>();
  const run = jest.fn(() => promise);
  registerActionCase('NONE', run);
  const hardwareBackAction = { type: 'NONE' };
  const pageData = { pageTTL: 60_000, hardTTL: 60_000, hardwareBackAction };
  await writePage('/quiz', { pageData, slots: slotsOf('Quiz') }, '');
  await open('/quiz');
  await renderHook(useHardwareBackKey);
  const press = () => act(() => phone.pressBack());
  await press();
  await press();
  expect(run).toHaveBeenCalledTimes(1);
  await act(async () => resolve());
  await press();
  expect(run).toHaveBeenCalledTimes(2);
});

test('an amount page shows a placeholder until its answer comes', async () => {
  const RESPONSE = { slots: slotsOf('Placeholder', 'b') };
  registerPlaceholderPage('/txn/amt', async () => ({ 'REQUEST-ID': 'MOCK', RESPONSE }));
  let answer: (response: Response) => void = () => undefined;
  globalThis.fetch = () =>
    new Promise((resolve) => {
      answer = resolve;
    });
  await open('/txn/amt?pa=a@b');
  await waitFor(() => screen.getByText('Placeholder'));
  await act(async () => answer(Response.json({ RESPONSE: { slots: slotsOf('Pay a@b') } })));
  await waitFor(() => screen.getByText('Pay a@b'));
  expect(screen.queryByText('Placeholder')).toBeNull();
});
