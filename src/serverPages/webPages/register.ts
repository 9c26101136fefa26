/*
 * Ties the web view's layout name and three action names to dynamic imports, so importing this
 * module doesn't load the screen or the cases themselves.
 */
import { lazyView } from '@/platform/ui/lazyView';
import { registerActionCases } from '@/serverPages/actions/actionCases';
import { registerPageLayout } from '@/serverPages/pages/pageLayouts';

registerPageLayout(
  'WebView',
  lazyView(async () => (await import('./WebviewWidget')).WebviewWidget),
);

// These names repeat the keys of `webPageCases`, which isn't loaded yet at this point, so a new
// case needs an entry in both places.
registerActionCases(
  [
    'CX__OPEN_WEB_VIEW',
    'CLIENT_INVOKE_WEBVIEW_INJECTED_PARAMS',
    'CLIENT_INVOKE_AXIS_FOR_SET_UPI_PIN',
  ],
  async () => (await import('./webPageCases')).webPageCases,
);
