import { render } from '@testing-library/react-native';
import type { WebViewProps } from 'react-native-webview';
import { phone } from '@/native/simulated/phone';
import { FILM_SERVICE_ORIGIN } from '@/platform/settings/buildSettings';
import { VideoWidget } from './VideoWidget';

const mockDrawn: WebViewProps[] = [];
jest.mock('react-native-webview', () => ({
  WebView: (props: WebViewProps) => {
    mockDrawn.push(props);
    return null;
  },
}));

test('each valid id gets one player, and links in it open outside the app', async () => {
  const ids = ['dQ_w-9', '', '..', 'A1?autoplay=1', '../redirect/x', 'B2', 'B2'];
  const renderableComponents = ids.map((videoId) => ({ value: { video: { videoId } } }));
  await render(
    <VideoWidget widgetData={{ renderableComponents: [...renderableComponents, {}] }} />,
  );
  expect(mockDrawn.map(({ source }) => source)).toMatchObject(
    ['dQ_w-9', 'B2'].map((id) => ({ uri: `${FILM_SERVICE_ORIGIN}/embed/${id}` })),
  );

  const targetUrl = `${FILM_SERVICE_ORIGIN}/watch`;
  mockDrawn[0]?.onOpenWindow?.({ nativeEvent: { targetUrl } } as never);
  expect(phone.calls('SystemLauncher')).toMatchObject([{ call: 'openUrl', args: [targetUrl] }]);
});
