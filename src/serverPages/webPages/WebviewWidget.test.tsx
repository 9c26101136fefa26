/*
 * Mounts the widget in a working navigator, with the native web view replaced by a stub that draws
 * nothing and keeps its latest props. The test plays the phone's part by calling those props: it
 * posts messages, ends the web process and asks whether links may load. It then looks at what
 * reached the callback, the action handler and the navigator. The steps share one mounted page and
 * its call counts, so their order matters.
 */
import { NavigationContainer } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { act, render } from '@testing-library/react-native';
import type { WebViewProps } from 'react-native-webview';
import { phone } from '@/native/simulated/phone';
import { navigationRef } from '@/navigation/navigationRef';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import { WEB_ORIGIN } from '@/platform/settings/buildSettings';
import { WebviewWidget } from './WebviewWidget';

/**
 * The prefix `mock` is required: Jest refuses a mock factory that uses other outside variables.
 */
let mockDrawn: WebViewProps;
let mockViews = 0;
const mockRun = jest.fn();
let mockIsCalling = false;

jest.mock('react-native-webview', () => {
  const { useState } = jest.requireActual<typeof import('react')>('react');
  return {
    WebView: (props: WebViewProps) => {
      // A state initializer runs once for each mounted view, so this counts new views and not
      // renders.
      useState(() => (mockViews += 1));
      mockDrawn = props;
      return null;
    },
  };
});
jest.mock('@/serverPages/actions/useActionHandler', () => ({
  // `isCalling` reads the variable when it is called, so the test can change the answer without
  // another render.
  useActionHandler: () => ({ handler: mockRun, isCalling: () => mockIsCalling }),
}));

const Stack = createStackNavigator<{ home: PageRouteParams }>();
const WebPage = ({ route }: { route: { params: PageRouteParams } }) => (
  <WebviewWidget url={route.params.url} />
);

test('on a phone, the web view follows the rules for links, messages and screenshots', async () => {
  // The navigator warns that parameters contain functions. They would only get lost if the open
  // pages were stored.
  jest.spyOn(console, 'warn').mockImplementation();
  const onScreenCloseCallback = jest.fn();
  const url = 'https://bank.example/pin';
  const params = { url, onScreenCloseCallback, screenParams: { preventScreenCapture: true } };
  const { unmount } = await render(
    <NavigationContainer ref={navigationRef}>
      <Stack.Navigator>
        <Stack.Screen name="home" component={WebPage} initialParams={params} />
      </Stack.Navigator>
    </NavigationContainer>,
  );
  expect(mockDrawn.source).toEqual({ uri: url });
  expect(phone.modules.ScreenCapture.state.isPrevented).toBe(true);

  const post = (address: string) =>
    mockDrawn.onMessage?.({
      nativeEvent: { url: address, data: '{"type":"KV__CLOSE_WEBVIEW"}' },
    } as never);
  // The foreign origin is ignored. The origin of the opened page may close the screen, and the
  // app's own web origin also reaches the action handler. That makes two closes and one run.
  ['https://other.example', 'https://bank.example', WEB_ORIGIN].forEach(post);
  expect(onScreenCloseCallback.mock.calls).toEqual([[{}], [{}]]);
  expect(mockRun.mock.calls).toEqual([[{ type: 'KV__CLOSE_WEBVIEW' }]]);
  // While the call of a message is running, the page can't repeat it.
  mockIsCalling = true;
  post(WEB_ORIGIN);
  expect(mockRun).toHaveBeenCalledTimes(1);

  const views = mockViews;
  // Ending the process removes the view. As the page is in front, a new one is mounted at once
  // with the same address, so the count rises by exactly one.
  await act(async () => mockDrawn.onContentProcessDidTerminate?.({} as never));
  expect([mockViews, mockDrawn.source]).toEqual([views + 1, { uri: url }]);

  // A foreign link loads in the view, and so does an address of the app inside a frame. The same
  // address without `isTopFrame` counts as the page itself: the view refuses it, and the app opens
  // `/help` as a page of its own.
  const loads = (request: object) => mockDrawn.onShouldStartLoadWithRequest?.(request as never);
  expect(loads({ url: 'https://other.example' })).toBe(true);
  expect(loads({ url: `${WEB_ORIGIN}/help`, isTopFrame: false })).toBe(true);
  // On Android, the request doesn't say which frame it comes from.
  await act(async () => expect(loads({ url: `${WEB_ORIGIN}/help` })).toBe(false));
  expect(navigationRef.getCurrentRoute()?.params).toMatchObject({ url: '/help' });

  // The block on screenshots must end with the page, or it would stay on for the rest of the app.
  await unmount();
  expect(phone.modules.ScreenCapture.state.isPrevented).toBe(false);
});
