import { render } from '@testing-library/react-native';
import type { WebViewProps } from 'react-native-webview';
import { FILM_SERVICE_ORIGIN } from '@/platform/settings/buildSettings';
import { VideoWidget } from './VideoWidget';

const mockDrawn: WebViewProps['source'][] = [];
jest.mock('react-native-webview', () => ({
  WebView: ({ source }: WebViewProps) => {
    mockDrawn.push(source);
    return null;
  },
}));

test('each id opens one player, and no other page', async () => {
  const ids = ['dQ_w-9', '', '..', 'A1?autoplay=1', '../redirect/x', 'B2', 'B2'];
  const renderableComponents = ids.map((videoId) => ({ value: { video: { videoId } } }));
  await render(
    <VideoWidget widgetData={{ renderableComponents: [...renderableComponents, {}] }} />,
  );
  expect(mockDrawn).toMatchObject(
    ['dQ_w-9', 'B2'].map((id) => ({ uri: `${FILM_SERVICE_ORIGIN}/embed/${id}` })),
  );
});
