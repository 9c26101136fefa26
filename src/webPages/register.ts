import { registerActionCases } from '@/actions/actionCases';
import { registerPageLayout } from '@/pages/pageLayouts';
import { lazyView } from '@/platform/ui/lazyView';

registerPageLayout(
  'WebView',
  lazyView(async () => (await import('./WebviewWidget')).WebviewWidget),
);

registerActionCases(
  [
    'CX__OPEN_WEB_VIEW',
    'CLIENT_INVOKE_WEBVIEW_INJECTED_PARAMS',
    'CLIENT_INVOKE_AXIS_FOR_SET_UPI_PIN',
  ],
  async () => (await import('./webPageCases')).webPageCases,
);
